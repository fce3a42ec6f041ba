/*
 * Shows three lists to pick something to watch from: platforms, free films, and what a
 * conversation has watched before. Platforms and films read the same cached catalogue, so once it
 * has loaded, going from one to the other needs no new request; the history is fetched per
 * conversation and not kept. The lists take the same steps: a wheel while the first answer is
 * under way, a line of text if there is nothing to show, and otherwise buttons that hand their url
 * to onChoose.
 */
import { useQuery } from '@tanstack/react-query';
import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { WatchPlatform } from '@/api/records/watch';
import { Globe } from '@/ui/icons';
import { colors, layout, radius, safeColor, textOn, type } from '@/ui/theme';
import { LoadingWheel, PlainButton } from '@/ui/uiKit';
import { providerLabel } from '../sources/mediaLinks';

type Choose = (url: string) => void;

/** Asked for once. Its cache ends with the session, so that no server shows another one's films. */
const useCatalog = () =>
  useQuery({
    queryKey: ['watch-catalog'],
    // The infinite staleTime keeps a loaded answer from being fetched again when a tab mounts, and
    // the infinite gcTime keeps it while no tab is mounted. With retry off, a failed request shows
    // at once instead of after several tries.
    queryFn: () => getApi().watchCatalog(),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

/**
 * Keyed by the group names that come with the platforms. A group without an entry here is shown
 * under its own name, so a new one needs no change.
 */
const GROUP_NAMES: Partial<Record<string, string>> = {
  Abonelik: 'Abonelik (herkes kendi hesabıyla)',
  Ara: 'Bulamadın mı?',
};

export function PlatformsTab({ onChoose }: { onChoose: Choose }) {
  const { data, isFetching } = useCatalog();
  // Holds only until the first answer. After a failure isFetching is false and data still
  // undefined, so the code goes on to the empty list and its text.
  if (!data && isFetching) return <LoadingWheel />;
  const platforms = data?.platforms ?? [];
  if (!platforms.length)
    return (
      <Text style={type.small}>Platform listesi yüklenemedi. Bağlantı sekmesinden adres yapıştırabilirsiniz.</Text>
    );
  // A Set keeps the order of insertion, so groups appear in the order in which the list first
  // names them, and platforms keep theirs within a group. Platforms of groups A, B, A give A with
  // two entries, then B with one.
  const groups = new Set(platforms.map(({ group }) => group));
  return [...groups].map((group) => (
    <View key={group} style={styles.group}>
      <Text role="heading" style={styles.heading}>
        {GROUP_NAMES[group] ?? group}
      </Text>
      <View style={styles.grid}>
        {platforms
          .filter((platform) => platform.group === group)
          .map((platform) => (
            <Platform key={platform.key} platform={platform} onChoose={onChoose} />
          ))}
      </View>
    </View>
  ));
}

/**
 * Spreading the name splits it by code points, so a first character that takes two UTF-16 units is
 * not cut in half. An empty name gives undefined and leaves the tile without a letter.
 */
function Platform({ platform: { name, url, color }, onChoose }: { platform: WatchPlatform; onChoose: Choose }) {
  // The same fill goes to the tile and to textOn, so the letter's colour is chosen for the
  // background that is really drawn, not for the value in the catalogue.
  const fill = safeColor(color);
  return (
    <PlainButton onPress={() => onChoose(url)} aria-label={name} style={[styles.cell, styles.platform]}>
      <View style={[styles.tile, { backgroundColor: fill }]}>
        <Text allowFontScaling={false} style={[styles.letter, { color: textOn(fill) }]}>
          {[...name][0]?.toUpperCase()}
        </Text>
      </View>
      <Text numberOfLines={1} style={type.small}>
        {name}
      </Text>
    </PlainButton>
  );
}

export function FilmsTab({ onChoose }: { onChoose: Choose }) {
  const { data, isFetching } = useCatalog();
  if (!data && isFetching) return <LoadingWheel />;
  const films = data?.free ?? [];
  if (!films.length) return <Text style={type.small}>Film listesi şu an alınamadı.</Text>;
  // The url is the key, so it has to be distinct within the list. A film without a thumb keeps its
  // place, as the poster's size comes from the style. A year of 0 or null is left out rather than
  // printed.
  return (
    <View style={styles.group}>
      <Text role="heading" style={styles.heading}>
        Ücretsiz ve yasal: telifi bitmiş klasikler (Internet Archive)
      </Text>
      <View style={styles.grid}>
        {films.map(({ url, title, thumb, year }) => (
          <PlainButton key={url} onPress={() => onChoose(url)} aria-label={title} style={styles.cell}>
            <Image
              accessibilityLabel=""
              source={thumb ? { uri: thumb } : null}
              contentFit="cover"
              transition={120}
              style={styles.poster}
            />
            <Text numberOfLines={2} style={styles.film}>
              {title}
            </Text>
            {year ? <Text style={type.caption}>{year}</Text> : null}
          </PlainButton>
        ))}
      </View>
    </View>
  );
}

export function HistoryTab({ conv, onChoose }: { conv: number; onChoose: Choose }) {
  const { data, isFetching } = useQuery({
    queryKey: ['watch-history', conv],
    // conv is part of the key, so one conversation's history does not show up in another. With
    // gcTime 0 the answer is dropped once the tab is gone, and the next opening asks anew, which
    // brings in what was watched meanwhile.
    queryFn: () => getApi().watchHistory(conv),
    gcTime: 0,
    retry: false,
  });
  if (!data && isFetching) return <LoadingWheel />;
  const items = data?.items ?? [];
  if (!items.length) return <Text style={type.small}>Bu sohbette henüz birlikte bir şey izlenmedi.</Text>;
  // Without a thumb a globe stands in a box of the same style, so the titles stay aligned.
  return items.map(({ url, title, thumb, provider, site }) => (
    <PlainButton key={url} onPress={() => onChoose(url)} aria-label={title} style={styles.row}>
      {thumb ? (
        <Image accessibilityLabel="" source={{ uri: thumb }} contentFit="cover" style={styles.thumb} />
      ) : (
        <View style={styles.thumb}>
          <Globe size={20} color={colors.textSubtle} />
        </View>
      )}
      <View style={layout.fill}>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {title}
        </Text>
        <Text numberOfLines={1} style={type.caption}>
          {providerLabel(provider, site)}
        </Text>
      </View>
    </PlainButton>
  ));
}

/**
 * Three cells of 33.33% fill a row. The space between them is padding inside each cell, because a
 * columnGap would push the third one onto the next line. A thumb's 96 × 54 is 16:9.
 */
const styles = StyleSheet.create({
  group: { gap: 10 },
  heading: { ...type.small, fontWeight: '700' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 14 },
  cell: { width: '33.33%', paddingHorizontal: 4, gap: 4 },
  platform: { alignItems: 'center' },
  tile: { ...layout.centred, width: 44, height: 44, borderRadius: radius.md },
  letter: { fontSize: 20, fontWeight: '800' },
  poster: { width: '100%', aspectRatio: 2 / 3, borderRadius: radius.sm, backgroundColor: colors.surface2 },
  film: { ...type.small, color: colors.text },
  row: { ...layout.row, gap: 12 },
  thumb: { ...layout.centred, width: 96, height: 54, borderRadius: radius.sm, backgroundColor: colors.surface2 },
});
