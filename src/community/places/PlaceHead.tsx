/*
 * Draws what stands above a place's posts: map, title with figures, actions, a card for its
 * business page, the places inside it and the tab switch. `PlaceHead` keeps no state: it hands the
 * same record down, leaves out sections the record has nothing for, and reports a tab change to
 * the caller. Composing a post goes through the preset place kept in `placeKit`, while directions
 * and the menu share one message for an address that does not open.
 */
import { type Href, router } from 'expo-router';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { inOneLine, trUpper } from '@/api/formatters';
import type { CommunityPlace, InnerPlace, PlacePage } from '@/api/records/community';
import { openAddress } from '@/platform/links';
import { sideways } from '@/platform/rowEnds';
import { openWebPage } from '@/services/openWebPage';
import { shareText } from '@/services/shareText';
import { toast } from '@/services/toastStore';
import { useAccent } from '@/ui/accent';
import { ChevronRight, Link, Navigation, Plus, UtensilsCrossed } from '@/ui/icons';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Button, IconButton, PlainButton, Segments } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { compactCount } from '../core/communityFigures';
import { useCommunityConfig } from '../core/communityQueries';
import { CommunityRoutes } from '../core/communityRoutes';
import { webLink } from '../core/post/postActions';
import { PlaceBadge } from './PlaceBadge';
import { MireloMark, VerifiedPlace } from './PlaceMarks';
import { placeAddress, setPresetPlace } from './placeKit';
import { StaticMap } from './StaticMap';

export type PlaceTab = 'popular' | 'recent';

const TABS: [PlaceTab, string][] = [
  ['popular', 'Popüler'],
  ['recent', 'Yeni'],
];

interface PlaceHeadProps {
  id: number;
  place: CommunityPlace;
  tab: PlaceTab;
  onTab: (tab: PlaceTab) => void;
}

/** What stands above a place's posts. */
export function PlaceHead({ id, place, tab, onTab }: PlaceHeadProps) {
  // The default turns a missing `inside` into an empty list. Its length is compared below because
  // a bare `0` would be rendered as text outside a `Text`.
  const { page, inside = [] } = place;
  return (
    <View style={styles.head}>
      <PlaceMap place={place} />
      <Title place={place} />
      <Actions id={id} place={place} />
      {page && <BusinessCard page={page} />}
      {inside.length > 0 && <PlacesInside name={place.name} places={inside} />}
      <Segments items={TABS} value={tab} onChange={onTab} style={styles.inset} />
    </View>
  );
}

const MAP_HEIGHT = 190;

function zoomOf({ group, area }: CommunityPlace): number {
  // The city test comes first, so a city gets 11 even when `area` is set. Each zoom step doubles
  // the scale: a single spot at 16 is drawn four times as large as an area at 14.
  if (group === 'city') return 11;
  return area ? 14 : 16;
}

function PlaceMap({ place }: { place: CommunityPlace }) {
  const { width } = useColumn();
  // Undefined until the config has loaded; `StaticMap` then uses its own tiles and attribution.
  // The hooks stand before the early return, since React needs the same hooks on each render.
  const map = useCommunityConfig().data?.map;
  const { lat, lng, icon, area, page } = place;
  // Tests the type and not the truth of the coordinates, as 0 is a valid latitude or longitude.
  if (typeof lat !== 'number' || typeof lng !== 'number') return null;
  return (
    <StaticMap
      {...{ lat, lng, icon, area, width }}
      height={MAP_HEIGHT}
      zoom={zoomOf(place)}
      mirelo={Boolean(page)}
      tiles={map?.tiles}
      attribution={map?.attribution}
    />
  );
}

function Title({ place }: { place: CommunityPlace }) {
  const { name, icon, kind_label, page, posts_count, people_count } = place;
  // `placeAddress` drops repeats and the place's own name: Gümbet with district and city Bodrum
  // gives just "Bodrum". When nothing is left at all, the line is not drawn.
  const details = inOneLine(kind_label, placeAddress(place));
  return (
    <View style={[styles.row, styles.inset]}>
      <PlaceBadge icon={icon} mirelo={Boolean(page)} size={56} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text role="heading" numberOfLines={2} style={[type.title, styles.shrink]}>
            {name}
          </Text>
          {page?.verified && <VerifiedPlace size={18} />}
        </View>
        {details !== '' && (
          <Text numberOfLines={1} style={type.small}>
            {details}
          </Text>
        )}
        <Text style={type.small}>
          <Text style={styles.count}>{compactCount(posts_count)}</Text> gönderi ·{' '}
          <Text style={styles.count}>{compactCount(people_count)}</Text> kişi paylaştı
        </Text>
      </View>
    </View>
  );
}

const notOpened = () => toast.error('Açılamadı', 'Bağlantı açılamadı.');

const openPage = async (address: string | null | undefined) => {
  if (!(await openWebPage(address))) notOpened();
};

/** Directions may also go to the phone's own map app. */
async function openMaps(address: string | undefined): Promise<void> {
  // Only a `geo:` address, in either case, goes to `openAddress`, where failure comes as a
  // rejection. Web addresses and a missing one go to `openPage`, where it comes as a falsy result.
  // The `!` holds because the empty fallback cannot match the pattern.
  if (!/^geo:/i.test(address ?? '')) return openPage(address);
  await openAddress(address!).catch(notOpened);
}

/** Room for the button's words. */
const POST_HERE = 150;

function Actions({ id, place }: { id: number; place: CommunityPlace }) {
  const accent = useAccent();
  // The main button's basis grows with the system text size: 150 becomes 195 at a scale of 1.3.
  // When the row gets too narrow for that, it wraps instead of squeezing the words.
  const { fontScale } = useWindowDimensions();
  const postHere = () => {
    // Must be set before the push, so that the composer finds it on opening. The `ref` is built
    // from the id (12 gives `place:12`), and the precision is the whole place.
    setPresetPlace({ place: { ...place, ref: `place:${id}`, section: 'known' }, precision: 'place' });
    router.push(CommunityRoutes.compose as Href);
  };
  const share = () => shareText(`${place.name} · Mirelo Topluluk\n${webLink(CommunityRoutes.place(id))}`);
  return (
    <View style={[styles.row, styles.wrapped, styles.inset]}>
      <Button
        title="Burada paylaş"
        icon={<Plus size={18} color={textOn(accent)} />}
        onPress={postHere}
        style={[styles.fill, { flexBasis: POST_HERE * fontScale }]}
      />
      <IconButton label="Yol tarifi" size={52} onPress={() => void openMaps(place.maps_url)} style={styles.square}>
        <Navigation size={20} color={colors.text} />
      </IconButton>
      <IconButton label="Paylaş" size={52} onPress={() => void share().catch(() => {})} style={styles.square}>
        <Link size={20} color={colors.text} />
      </IconButton>
    </View>
  );
}

function BusinessCard({ page }: { page: PlacePage }) {
  // An empty `menu_url` counts as no menu. The ternary below gives null for it, where `&&` would
  // hand the empty string itself to the `View`.
  const { name, slug, sector_label, followers_count, menu_url } = page;
  return (
    <View style={[styles.business, styles.inset]}>
      <PlainButton
        onPress={() => router.push(CommunityRoutes.page(slug) as Href)}
        aria-label={`${name} işletme sayfası`}
        style={styles.card}
        fade={0.75}
      >
        <MireloMark size={36} />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={type.bodyStrong}>
            {name} Mirelo’da
          </Text>
          <Text style={type.small}>{inOneLine(sector_label, `${compactCount(followers_count)} takipçi`)}</Text>
        </View>
        <ChevronRight size={20} color={colors.textMuted} />
      </PlainButton>
      {menu_url ? (
        <Button
          title="Menüye bak"
          variant="secondary"
          icon={<UtensilsCrossed size={18} color={colors.text} />}
          onPress={() => void openPage(menu_url)}
        />
      ) : null}
    </View>
  );
}

/**
 * A place without an id has no page to open, so its chip is shown but disabled. The chips are
 * keyed by `ref`, which must therefore be unique within the list.
 */
const PlacesInside = ({ name, places }: { name: string; places: readonly InnerPlace[] }) => (
  <View style={styles.inside}>
    <Text role="heading" style={[type.label, styles.inset]}>
      {trUpper(`${name}’da popüler yerler`)}
    </Text>
    <ScrollView {...sideways} contentContainerStyle={styles.chips}>
      {places.map(({ ref, id, name: inner, icon, posts_count }) => (
        <PlainButton
          key={ref}
          disabled={!id}
          onPress={() => id && router.push(CommunityRoutes.place(id) as Href)}
          aria-label={inner}
          style={styles.chip}
          fade={0.75}
        >
          <PlaceBadge icon={icon} size={32} />
          <View style={styles.shrink}>
            <Text numberOfLines={1} style={[type.bodyStrong, styles.chipName]}>
              {inner}
            </Text>
            <Text style={type.caption}>{compactCount(posts_count)} gönderi</Text>
          </View>
        </PlainButton>
      ))}
    </ScrollView>
  </View>
);

/**
 * The sections take `inset` one by one instead of the head having a padding, which lets the map
 * and the strip of chips run the full width.
 */
const styles = StyleSheet.create({
  // The list's own space above the first post.
  head: { gap: 14, marginTop: -14, marginBottom: space.lg },
  inset: { marginHorizontal: space.lg },
  row: { ...layout.row, gap: 12 },
  texts: { flex: 1, gap: 2 },
  nameLine: { ...layout.row, gap: 6 },
  shrink: { flexShrink: 1 },
  fill: { flexGrow: 1 },
  wrapped: { flexWrap: 'wrap' },
  count: { color: colors.text, fontWeight: '700' },
  square: { borderRadius: radius.md, backgroundColor: colors.surface2 },
  business: { gap: 10 },
  card: { ...layout.row, ...layout.card, gap: 12, padding: 12, borderRadius: radius.md },
  inside: { gap: 8 },
  chips: { gap: 8, paddingHorizontal: space.lg },
  chip: { ...layout.row, gap: 10, padding: 10, borderRadius: radius.md, backgroundColor: colors.surface2 },
  chipName: { maxWidth: 170 },
});
