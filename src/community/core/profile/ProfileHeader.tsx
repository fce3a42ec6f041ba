/*
 * Builds everything above the tabs of a profile: cover, photos, counts, description, buttons,
 * follow requests and badges. The profile record feeds all of it except the number of requests,
 * which comes from the store of unread counts. Parts that have nothing to show are left out. Large
 * letters turn the row of photo and counts into a stack.
 */
import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { BadgeShowcase } from '@/account/core/BadgeShowcase';
import type { CommunityProfile } from '@/api/records/community';
import { linkHref } from '@/chat/engine/messages/richText';
import { openWebPage } from '@/services/openWebPage';
import { useAccent } from '@/ui/accent';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { Link, Users } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { CountBadge, PlainButton, Row } from '@/ui/uiKit';
import { compactCount } from '../communityFigures';
import { useCommunityMe } from '../communityQueries';
import { CommunityRoutes } from '../communityRoutes';
import { useCommunityUnread } from '../communityStores';
import { ProfileButtons } from './ProfileButtons';
import { ProfileCover } from './ProfileCover';
import { ProfilePhotos } from './ProfilePhotos';

interface ProfileHeaderProps {
  profile: CommunityProfile;
  asTab: boolean;
  /** The viewer may see posts, followers and whom the person follows. */
  isOpen: boolean;
}

/**
 * The content follows the cover and is pulled up over its lower edge, so it has to stay the later
 * sibling to be drawn on top.
 */
export function ProfileHeader({ profile, asTab, isOpen }: ProfileHeaderProps) {
  const { username, counts, is_self } = profile;
  const large = useLargeLetters();
  // Returns no handler for a closed profile, which makes `Count` a plain figure: the numbers still
  // show, but the lists behind them can't be opened.
  const people = (kind: 'takipciler' | 'takip') =>
    isOpen ? () => router.push(CommunityRoutes.people(kind, username) as Href) : undefined;
  return (
    <View>
      <ProfileCover profile={profile} asTab={asTab} />
      <View style={styles.content}>
        <View style={[styles.identity, large && styles.stacked]}>
          <View style={styles.ring}>
            <ProfilePhotos profile={profile} />
          </View>
          <View style={[styles.counts, large && styles.wholeLine]}>
            <Count n={counts.posts} label="gönderi" />
            <Count n={counts.followers} label="takipçi" onPress={people('takipciler')} />
            <Count n={counts.following} label="takip" onPress={people('takip')} />
          </View>
        </View>
        <About profile={profile} />
        <ProfileButtons profile={profile} />
        {is_self && <RequestsRow />}
        <Badges profile={profile} />
      </View>
    </View>
  );
}

interface CountProps {
  n: number;
  label: string;
  /**
   * Without it the count is disabled and loses its button role; the number of posts is used that
   * way.
   */
  onPress?: () => void;
}

/**
 * The eye gets the short form and screen readers the exact number: 12345 is drawn as "12,3 B" but
 * read out in full.
 */
function Count({ n, label, onPress }: CountProps) {
  return (
    <PlainButton
      disabled={!onPress}
      onPress={onPress}
      role={onPress ? 'button' : undefined}
      aria-label={`${n} ${label}`}
      hitSlop={4}
      style={styles.count}
      fade={0.7}
    >
      <Text style={styles.number}>{compactCount(n)}</Text>
      <Text style={type.small}>{label}</Text>
    </PlainButton>
  );
}

/** The name, what the person says about themselves, and how they and the viewer stand to each other. */
function About({ profile }: { profile: CommunityProfile }) {
  // `relation` may be missing, so both notes that depend on it check for it first. The note about
  // being followed is also kept off the viewer's own profile.
  const { name, bio, website, is_self, relation } = profile;
  const accent = useAccent();
  // The website is shown without its scheme and without one closing slash, but the tap opens the
  // address made from the full value. Empty texts give null, as a bare string can't stand directly
  // in a View.
  return (
    <View style={styles.about}>
      <Text role="heading" style={styles.name}>
        {name}
      </Text>
      {relation?.followed_by && !is_self && <Text style={styles.tag}>Seni takip ediyor</Text>}
      {bio ? (
        <Text selectable style={type.body}>
          {bio}
        </Text>
      ) : null}
      {website ? (
        <Pressable onPress={() => void openWebPage(linkHref(website))} hitSlop={8} role="link" style={styles.website}>
          <Link size={15} color={accent} />
          <Text numberOfLines={1} style={[styles.address, { color: accent }]}>
            {website.replace(/^https?:\/\//i, '').replace(/\/$/, '')}
          </Text>
        </Pressable>
      ) : null}
      {relation?.muted && <Text style={type.small}>Sessize aldın: gönderileri akışında görünmüyor.</Text>}
    </View>
  );
}

/** Leads to those who want to follow the user. */
function RequestsRow() {
  // Called for the query itself; its result isn't used here, and the number below is read from the
  // store.
  useCommunityMe();
  // The count that an answered request brings is newer than the own record.
  const count = useCommunityUnread(({ requests }) => requests);
  const accent = useAccent();
  // It has to follow the hooks, which must run in the same order on each render, also when there
  // are no requests.
  if (count <= 0) return null;
  return (
    <View style={styles.card}>
      <Row
        icon={<Users size={18} color={accent} />}
        title="Takip istekleri"
        right={<CountBadge n={count} />}
        onPress={() => router.push(CommunityRoutes.requests as Href)}
        last
      />
    </View>
  );
}

/**
 * Shows the owner the collection against the total of the catalogue, and other viewers a short row
 * of badges.
 */
function Badges({ profile: { id, is_self, badges, badge_collection } }: { profile: CommunityProfile }) {
  // The collection goes first, so an owner who has one sees it even with no badges yet. An owner
  // without a collection falls through to the row below.
  if (is_self && badge_collection)
    return <BadgeShowcase userId={id} items={badge_collection.items} total={badge_collection.catalog_total} />;
  // Leaves out the heading too, so it never stands over an empty row.
  if (!badges.length) return null;
  return (
    <View style={styles.badges}>
      <Text style={type.bodyStrong}>Rozetler</Text>
      <BadgeRow badges={badges} size={22} max={6} interactive />
    </View>
  );
}

/**
 * How far the content reaches up into the cover. In a row as tall as the ring, 64 of its 96 points
 * lie on the cover and 32 below.
 */
const PHOTO_RISE = 64;

/**
 * The counts are aligned to the bottom of the ring. When stacked they give up their flexible
 * width, stretch over the whole line and start at the left, with 20 points between them.
 */
const styles = StyleSheet.create({
  content: { marginTop: -PHOTO_RISE, paddingHorizontal: space.lg, paddingBottom: space.lg, gap: 14 },
  identity: { flexDirection: 'row', alignItems: 'flex-end', gap: 12 },
  // Large figures need the whole width.
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
  ring: {
    ...layout.centred,
    width: 96,
    height: 96,
    borderRadius: 34,
    backgroundImage: 'linear-gradient(135deg, #8b5cf6, #ec4899, #f59e0b)',
  },
  counts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around' },
  wholeLine: { flex: 0, alignSelf: 'stretch', justifyContent: 'flex-start', columnGap: 20 },
  count: { alignItems: 'center', minWidth: 56, paddingVertical: 4, borderRadius: radius.sm },
  number: { ...type.number, fontSize: 18, fontWeight: '700' },
  about: { gap: 6 },
  name: { ...type.title, color: colors.text },
  tag: {
    alignSelf: 'flex-start',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.xs,
    overflow: 'hidden',
    backgroundColor: colors.surface3,
    color: colors.textMuted,
    fontSize: 12,
    fontWeight: '600',
  },
  website: { ...layout.row, alignSelf: 'flex-start', maxWidth: '100%', gap: 6 },
  address: { flexShrink: 1, fontSize: 15, fontWeight: '600' },
  card: { ...layout.card, borderRadius: radius.md, overflow: 'hidden' },
  badges: { gap: 8 },
});
