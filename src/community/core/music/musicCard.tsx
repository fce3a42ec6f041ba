import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MusicTrack } from '@/api/records/community';
import { WebPage } from '@/platform/webPage';
import { isWebAddress, openWebPage } from '@/services/openWebPage';
import { Music, X } from '@/ui/icons';
import { Sheet } from '@/ui/Sheet';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, IconButton, PlainButton } from '@/ui/uiKit';
import { AddRow } from '../AddRow';
import { imageSource } from '../imageSource';

const GREEN = '#1DB954';
const SERVICE = 'Spotify';
const COVER = 44;
/**
 * The player's page gets this fixed height, and whatever it draws beyond the box is cut off.
 */
const PLAYER_HEIGHT = 152;

/** The song of a post. A tap opens its player. */
export function MusicCard({ music }: { music: MusicTrack }) {
  // The spoken label leaves out an empty artist, because `artist && …` then gives an empty string:
  // "Şarkı: Sessiz Gemi. Dinlemek için dokun".
  const { title, artist, url, embed } = music;
  // The sheet is built with its first opening: few songs of a long list are played.
  const [isOpen, setOpen] = useState<boolean>();
  // `isOpen` has three values. While it is undefined there is no sheet; the first tap makes it
  // true, and closing makes it false, not undefined. The sheet then stays mounted in its closed
  // state and only the page inside it is removed.
  return (
    <>
      <PlainButton
        onPress={() => (isWebAddress(embed) ? setOpen(true) : void openWebPage(url))}
        aria-label={`Şarkı: ${title}${artist && `, ${artist}`}. Dinlemek için dokun`}
        style={[styles.row, styles.card]}
        fade={0.8}
      >
        <MusicCover music={music} />
        <Names music={music} />
        <View style={styles.service}>
          <Text maxFontSizeMultiplier={1.3} style={styles.serviceName}>
            {SERVICE}
          </Text>
        </View>
      </PlainButton>
      {isOpen !== undefined && <Player music={music} isOpen={isOpen} onClose={() => setOpen(false)} />}
    </>
  );
}

/** The music service's own player. Closing it takes the page away, and the song stops. */
const Player = ({ music, isOpen, onClose }: { music: MusicTrack; isOpen: boolean; onClose: () => void }) => (
  <Sheet
    open={isOpen}
    onClose={onClose}
    title={music.title}
    right={
      <IconButton label="Kapat" onPress={onClose}>
        <X size={20} color={colors.textMuted} />
      </IconButton>
    }
    contentStyle={styles.player}
  >
    <View style={styles.page}>
      {isOpen && <WebPage silentUntilTap source={{ uri: `${music.embed}?utm_source=generator&theme=0` }} />}
    </View>
    <Button title="Spotify’da aç" variant="secondary" onPress={() => void openWebPage(music.url)} />
  </Sheet>
);

interface MusicChipProps {
  music: MusicTrack | null;
  onPick: () => void;
  onClear: () => void;
}

/** The song of a post that is being written. */
export function MusicChip({ music, onPick, onClear }: MusicChipProps) {
  // Without a song the whole row is one button for adding. With one, a tap on the names picks
  // again and the cross removes it; the cover belongs to neither button.
  if (!music) return <AddRow icon={Music} label="Şarkı ekle" onPress={onPick} />;
  return (
    <View style={[styles.row, styles.chosen]}>
      <MusicCover music={music} />
      <PlainButton onPress={onPick} aria-label={`Şarkı: ${music.title}. Değiştir`} style={layout.fill}>
        <Names music={music} />
      </PlainButton>
      <PlainButton onPress={onClear} hitSlop={10} aria-label="Şarkıyı kaldır" style={styles.clear}>
        <X size={18} color={colors.textMuted} />
      </PlainButton>
    </View>
  );
}

export function MusicCover({ music, size = COVER }: { music: MusicTrack; size?: number }) {
  const source = imageSource(music.cover);
  const square = { width: size, height: size };
  // `recyclingKey` makes expo-image drop the former picture when a list reuses this view for
  // another song. Without it the wrong cover could stay until the new one has loaded.
  if (source)
    return (
      <Image
        source={source}
        aria-hidden
        recyclingKey={source.uri}
        cachePolicy="memory-disk"
        contentFit="cover"
        style={[styles.cover, square]}
      />
    );
  // The same square as with a picture, so the names beside it do not shift when a song has no
  // cover.
  return (
    <View style={[styles.cover, square]}>
      <Music size={20} color={colors.textMuted} />
    </View>
  );
}

/**
 * The second line is not left blank: a song with the artist '' shows "Spotify" there. Long titles
 * and artists are cut to one line each.
 */
const Names = ({ music: { title, artist } }: { music: MusicTrack }) => (
  <View style={layout.fill}>
    <Text numberOfLines={1} style={type.bodyStrong}>
      {title}
    </Text>
    <Text numberOfLines={1} style={type.small}>
      {artist || SERVICE}
    </Text>
  </View>
);

/**
 * `row` spreads the shared styles first, so its own gap, padding and radius win over any set
 * there.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, ...layout.card, gap: 12, padding: 8, borderRadius: radius.md },
  card: { marginHorizontal: space.md, marginTop: space.sm },
  chosen: { borderColor: alpha(GREEN, 0.5) },
  cover: {
    ...layout.centred,
    borderRadius: radius.sm,
    backgroundColor: colors.surface3,
  },
  service: {
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    backgroundColor: alpha(GREEN, 0.18),
  },
  serviceName: { color: GREEN, fontSize: 11.5, fontWeight: '700' },
  clear: { padding: 6 },
  player: { paddingHorizontal: space.lg, gap: 12 },
  page: { height: PLAYER_HEIGHT, borderRadius: radius.md, overflow: 'hidden' },
});
