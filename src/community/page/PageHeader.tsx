/*
 * Draws the head of a business page: cover, logo, counts, kind, bio and the follow and menu
 * buttons. Everything comes from the page object passed in; no copy of the follow state is kept
 * here. A tap on follow sends the change, and the server's answer replaces the cached page, from
 * which new props arrive. The constants for logo, ring and list gap tie the styles together, so
 * the logo overlaps the cover and the cover meets the top edge.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { inOneLine } from '@/api/formatters';
import type { CommunityPage } from '@/api/records/community';
import { putAnswer } from '@/api/serverCache';
import { openWebPage } from '@/services/openWebPage';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { BadgeCheck, QrCode, Store } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, gradients, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { compactCount } from '../core/communityFigures';
import { CK } from '../core/communityKeys';
import { canWrite, refresh, reportWriteError } from '../core/communityWrites';
import { imageSource } from '../core/imageSource';
import { Photo } from '../core/Photo';
import { PageLogo } from '../core/pageLogo';

/**
 * Half of it is also the overlap: the row with the logo starts 42 above the lower edge of the
 * cover.
 */
const LOGO = 84;
/**
 * Padding in the background colour that sets the logo off from the cover. An equal negative left
 * margin keeps the logo itself in line with the text below.
 */
const RING = 4;
/** What the list leaves free above its header. */
const LIST_TOP = 14;

interface PageHeaderProps {
  page: CommunityPage;
  width: number;
}

/** The business itself, above its announcements. */
export function PageHeader({ page, width }: PageHeaderProps) {
  const accent = useAccent();
  // The height of the cover below is a third of the width, rounded: 360 gives 120.
  const { name, logo, bio, posts_count, followers_count } = page;
  return (
    <View style={styles.head}>
      <Cover page={page} height={Math.round(width / 3)} />
      <View style={styles.content}>
        <View style={styles.top}>
          <View style={styles.logo}>
            <PageLogo logo={logo} name={name} size={LOGO} />
          </View>
          <Count count={posts_count} of="duyuru" />
          <Count count={followers_count} of="takipçi" />
        </View>
        <Text role="heading" style={type.title}>
          {name}
        </Text>
        <Kind page={page} />
        {bio ? <Text style={type.body}>{bio}</Text> : null}
        <Buttons page={page} />
        <Text role="heading" style={[type.label, styles.label, { color: accent }]}>
          DUYURULAR
        </Text>
      </View>
    </View>
  );
}

function Cover({ page, height }: { page: CommunityPage; height: number }) {
  const cover = imageSource(page.cover);
  // Without a usable cover, a gradient of the same height takes its place, so the overlapping logo
  // still has something to stand on.
  if (!cover)
    return (
      <LinearGradient
        colors={[alpha(gradients.brand[0], 0.4), alpha('#f59e0b', 0.2)]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={{ height }}
      />
    );
  return <Photo source={cover} label={`${page.name} kapak fotoğrafı`} style={[styles.cover, { height }]} />;
}

const Count = ({ count, of }: { count: number; of: string }) => (
  <View style={styles.count}>
    <Text style={type.heading}>{compactCount(count)}</Text>
    <Text style={type.caption}>{of}</Text>
  </View>
);

function Kind({ page: { verified, sector_label, city } }: { page: CommunityPage }) {
  // An empty string when there is nothing to show; the test below then leaves the text out,
  // together with its gap.
  const details = inOneLine(sector_label, city);
  // The tuple keeps icon, colour and wording in step; "as const" keeps the three types apart for
  // the destructuring.
  const [Icon, color, text] = verified
    ? ([BadgeCheck, colors.info, 'Doğrulanmış işletme'] as const)
    : ([Store, colors.textMuted, 'İşletme sayfası'] as const);
  return (
    <View style={styles.kind}>
      <View style={[styles.chip, verified && styles.verified]}>
        <Icon size={14} color={color} />
        <Text style={[styles.chipText, { color }]}>{text}</Text>
      </View>
      {details !== '' && <Text style={type.small}>{details}</Text>}
    </View>
  );
}

async function openMenu(address: string): Promise<void> {
  // A false result means that the page did not open, and the user is told so.
  if (!(await openWebPage(address))) toast.error('Açılamadı', 'Menü bağlantısı açılamadı.');
}

function Buttons({ page: { slug, following, menu_url } }: { page: CommunityPage }) {
  // Two halves need 130 + 10 + 130 = 270 of width to share a line and wrap below that. With large
  // letters each button takes a whole line. A lone half grows to fill the row.
  const shape = useLargeLetters() ? styles.wholeLine : styles.half;
  // The slug is part of the name, so changes to different pages are told apart. The wanted state,
  // not a bare "toggle", travels through send, done and failed, so each knows which way the tap
  // went.
  const change = useSoleChange(`follow page ${slug}`, {
    repeatable: true,
    send: (follow: boolean) => getApi().community.followPage(slug, follow),
    done(answer, follow) {
      // The answer is the whole page, so it replaces the cached one without a merge. The screen's
      // query uses the same key, which is how the button and the follower count change.
      putAnswer<CommunityPage>(CK.page(slug), () => answer);
      // Following changes which announcements belong in the feed.
      refresh(CK.feed);
      if (follow) toast.info('Takip ediyorsun', 'Yeni duyurular akışında görünür ve bildirim olarak gelir.');
    },
    failed(error, follow) {
      // A failed request may still have reached the server, so the page is refreshed rather than
      // assumed unchanged.
      refresh(CK.page(slug));
      return reportWriteError(error, follow ? 'Takip edilemedi' : 'Takip bırakılamadı');
    },
  });
  const toggleFollow = useSingleTap(() => {
    // The write check applies to following only: when the user already follows, the left side is
    // true and canWrite is not called, so leaving a page stays possible.
    if (following || canWrite()) change.run(!following);
  });
  return (
    <View style={styles.buttons}>
      <Button
        title={following ? 'Takip ediliyor' : 'Takip et'}
        variant={following ? 'secondary' : 'primary'}
        size="md"
        loading={change.busy}
        onPress={toggleFollow}
        style={shape}
      />
      {menu_url ? (
        <Button
          title="QR menü"
          variant="secondary"
          size="md"
          icon={<QrCode size={18} color={colors.text} />}
          onPress={() => void openMenu(menu_url)}
          style={shape}
        />
      ) : null}
    </View>
  );
}

/**
 * The negative top margin of the head cancels the 14 that the list leaves free, which puts the
 * cover right at the top. It has to change together with the list's padding.
 */
const styles = StyleSheet.create({
  head: { marginTop: -LIST_TOP },
  cover: { width: '100%', backgroundColor: colors.surface2 },
  content: { gap: 10, paddingHorizontal: space.lg },
  top: { flexDirection: 'row', alignItems: 'flex-end', gap: space.xl, marginTop: -LOGO / 2 },
  logo: { padding: RING, marginLeft: -RING, borderRadius: radius.pill, backgroundColor: colors.bg },
  count: { flexShrink: 1, alignItems: 'center' },
  kind: { ...layout.row, flexWrap: 'wrap', gap: 8 },
  chip: {
    ...layout.row,
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  verified: { backgroundColor: colors.infoSoft },
  chipText: { flexShrink: 1, fontSize: 12.5, fontWeight: '600' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  wholeLine: { flexBasis: '100%' },
  label: { marginTop: space.sm, marginBottom: 10 },
});
