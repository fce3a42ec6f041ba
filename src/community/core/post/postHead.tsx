/*
 * Draws the top of a post: face or logo, name, age, origin, place and the menu button. A post with
 * a page shows the page's name, logo and tick in place of the author's, and openAuthor follows the
 * same choice. The face and the name lead to the same profile, and a long press on a person's face
 * enlarges the photo. ReposterLine is separate; PostCard sets it above the head when the post
 * carries a reposter.
 */
import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CommunityPost, PostPlace } from '@/api/records/community';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { useNow } from '@/services/useNow';
import { Avatar } from '@/ui/avatars';
import { Ellipsis, MapPin, Repeat2 } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, space, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { openAvatar } from '../avatarViewer';
import { shortAgo } from '../communityFigures';
import { CommunityRoutes } from '../communityRoutes';
import { PageLogo } from '../pageLogo';
import { VerifiedTick } from '../userRows';
import { LONG_PRESS_MS } from './postButtons';
import { openAuthor } from './postCaption';
import { postOrigin } from './postRules';

/**
 * Shared by the logo and the avatar, so the texts begin at the same place for pages and people.
 */
const FACE = 40;

/** Who posted it, when and where. */
export function PostHead({ post, onMenu }: { post: CommunityPost; onMenu: () => void }) {
  const { author, page, place, created_at } = post;
  const name = page?.name ?? author.name;
  // When this is empty, its line is left out rather than drawn blank.
  const origin = postOrigin(post);
  // Large letters let the time wrap below the name, so it also loses its leading dot: " · 5 dk"
  // becomes "5 dk".
  const isLarge = useLargeLetters();
  const age = useNow(() => shortAgo(created_at));
  const openProfile = () => openAuthor(post);
  // Undefined for a page, which switches off the long press, the spoken hint and the menu props at
  // once. The viewer takes a list, here of one photo.
  const enlarge = page ? undefined : () => openAvatar({ photos: [author.avatar], name: author.name });
  // The face is hidden from screen readers and skipped by the Tab key, because the name does the
  // same. That is why the hint and the props from menuWithoutTouch sit on the name's button: those
  // users would not reach them on the face. The tick follows `page ?? author`, so a verified
  // author does not lend a tick to an unverified page.
  return (
    <View style={styles.head}>
      {/* Screen readers and keys have the name beside it. */}
      <Pressable
        onPress={openProfile}
        onLongPress={enlarge}
        delayLongPress={LONG_PRESS_MS}
        tabIndex={-1}
        aria-hidden
        importantForAccessibility="no-hide-descendants"
      >
        {page ? (
          <PageLogo logo={page.logo} name={page.name} size={FACE} />
        ) : (
          <Avatar uri={author.avatar} name={author.name} size={FACE} seed={author.id} />
        )}
      </Pressable>
      <View style={styles.texts}>
        <PlainButton
          onPress={openProfile}
          aria-label={`${name} profilini aç`}
          accessibilityHint={enlarge && 'Basılı tutunca fotoğraf büyür'}
          {...menuWithoutTouch(enlarge)}
        >
          <View style={[layout.row, isLarge && styles.broken]}>
            <Text numberOfLines={1} style={[type.bodyStrong, styles.name]}>
              {name}
            </Text>
            <Text style={styles.time}>{isLarge ? age : ` · ${age}`}</Text>
            {(page ?? author).verified && <VerifiedTick business={Boolean(page)} />}
          </View>
          {origin !== '' && (
            <Text numberOfLines={1} style={type.caption}>
              {origin}
            </Text>
          )}
        </PlainButton>
        {place && <PlaceLink place={place} />}
      </View>
      <IconButton label="Gönderi seçenekleri" onPress={onMenu}>
        <Ellipsis size={20} color={colors.textMuted} />
      </IconButton>
    </View>
  );
}

/**
 * The touch area grows only downwards, since the name's button lies right above and would lose
 * taps to it. The letter in the mark ignores the system's font scale because its box is fixed at
 * 14 by 14.
 */
const PlaceLink = ({ place: { id, label, mirelo } }: { place: PostPlace }) => (
  <Pressable
    onPress={() => router.push(CommunityRoutes.place(id) as Href)}
    hitSlop={{ bottom: 10 }}
    role="link"
    aria-label={`Konum: ${label}`}
    style={styles.place}
  >
    <MapPin size={12} color={colors.textSubtle} />
    <Text numberOfLines={1} style={[type.caption, styles.name]}>
      {label}
    </Text>
    {mirelo && (
      <View style={styles.mark}>
        <Text allowFontScaling={false} style={styles.markLetter}>
          M
        </Text>
      </View>
    )}
  </Pressable>
);

/** Tells who has reposted the post. */
export const ReposterLine = ({ by }: { by: { name: string; username: string } }) => (
  <PlainButton
    onPress={() => router.push(CommunityRoutes.user(by.username) as Href)}
    hitSlop={{ top: 10 }}
    aria-label={`${by.name} yeniden paylaştı. Profilini aç`}
    style={styles.reposter}
  >
    <Repeat2 size={14} color={colors.textSubtle} />
    <Text numberOfLines={1} style={[type.caption, styles.name]}>
      {`${by.name} yeniden paylaştı`}
    </Text>
  </PlainButton>
);

/**
 * `name` serves the poster, the place and the reposter. It may shrink, so a long one is cut with
 * an ellipsis on its single line while the time, tick or mark beside it stays in view. `texts`
 * takes all the width between the face and the menu button, which keeps that button at the edge
 * however short the name is.
 */
const styles = StyleSheet.create({
  head: { ...layout.row, gap: 10, paddingLeft: space.lg, paddingRight: 6, paddingBottom: 10 },
  texts: { flex: 1, gap: 1 },
  // Large letters would leave no room for the name beside the time.
  broken: { flexWrap: 'wrap', columnGap: 6 },
  name: { flexShrink: 1 },
  time: { ...type.small, color: colors.textSubtle },
  place: { ...layout.row, alignSelf: 'flex-start', maxWidth: '100%', gap: 4 },
  mark: { ...layout.centred, width: 14, height: 14, borderRadius: 4, backgroundColor: colors.brand },
  markLetter: { fontSize: 9, lineHeight: 12, fontWeight: '800', color: colors.onBrand },
  reposter: { ...layout.row, gap: 6, paddingHorizontal: space.lg, paddingBottom: 8 },
});
