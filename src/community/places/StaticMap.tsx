/*
 * Draws a fixed map from image tiles, with a pin or a ring at its middle. `mapTiles` works out
 * which tiles are needed and where they lie, `tileAddress` gives their addresses, and both marks
 * are placed from the view's size alone, because the position is always laid in the centre.
 * Loading errors of the tiles go to one shared retry.
 */
import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { usePhotoRetry } from '@/ui/remoteImage';
import { colors, layout } from '@/ui/theme';
import { type MapView, mapTiles, TILE, tileAddress } from './mapTiles';
import { PlaceGlyph } from './PlaceBadge';

/**
 * Used when no attribution is given or it is empty. Tiles and attribution fall back separately, so
 * a template of one's own needs its attribution passed along with it.
 */
const ATTRIBUTION = '© OpenStreetMap katkıda bulunanlar';
const RING = 120;

interface StaticMapProps extends MapView {
  icon?: string | null;
  /** The place is a business on Mirelo. */
  mirelo?: boolean;
  /** A ring instead of the pin. */
  area?: boolean;
  /** Address template of the tiles. */
  tiles?: string | null;
  attribution?: string | null;
}

/** A small map of one place that does not move. */
export function StaticMap({ icon, mirelo = false, area = false, tiles, attribution, ...view }: StaticMapProps) {
  const { zoom, width, height } = view;
  // One key serves the whole map: when it changes, React mounts the view again and all nine tiles
  // are requested anew, not just the one that failed.
  const { key, onError } = usePhotoRetry();
  return (
    <View key={key} accessible role="img" aria-label="Konum haritası" style={[styles.map, { width, height }]}>
      {mapTiles(view).map((tile) => (
        <Image
          key={`${tile.x} ${tile.y}`}
          source={{ uri: tileAddress(tiles, zoom, tile) }}
          onError={onError}
          cachePolicy="disk"
          accessibilityLabel=""
          style={[styles.tile, { left: tile.left, top: tile.top }]}
        />
      ))}
      <View style={styles.veil} />
      {area ? (
        <View style={[styles.ring, { left: (width - RING) / 2, top: (height - RING) / 2 }]} />
      ) : (
        <View style={[styles.pin, { left: width / 2 - 20, top: height / 2 - 46 }]}>
          <View style={[styles.head, { backgroundColor: mirelo ? colors.brand2 : colors.brand }]}>
            <View style={styles.upright}>
              <PlaceGlyph icon={icon} size={19} color={colors.white} />
            </View>
          </View>
        </View>
      )}
      <Text maxFontSizeMultiplier={1.3} style={styles.attribution}>
        {attribution || ATTRIBUTION}
      </Text>
    </View>
  );
}

/**
 * Turning the head by -45 degrees brings its less rounded bottom left corner straight down as the
 * pin's tip; `upright` turns the glyph back. The tip lies about 14·√2 + 6 ≈ 25.8 below the head's
 * centre, so about 46 below the top of the pin. That is the 46 subtracted from half the height
 * above, and changing size or radius means changing it too.
 */
const styles = StyleSheet.create({
  map: { backgroundColor: '#15151c', overflow: 'hidden' },
  tile: { position: 'absolute', width: TILE, height: TILE },
  veil: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(14,10,26,0.45)' },
  ring: {
    position: 'absolute',
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: 2,
    borderColor: '#a855f7',
    backgroundColor: 'rgba(168,85,247,0.15)',
  },
  pin: { position: 'absolute', width: 40, height: 48 },
  head: {
    ...layout.centred,
    width: 40,
    height: 40,
    borderWidth: 3,
    borderColor: colors.white,
    borderRadius: 20,
    borderBottomLeftRadius: 6,
    transform: [{ rotate: '-45deg' }],
  },
  upright: { transform: [{ rotate: '45deg' }] },
  attribution: {
    position: 'absolute',
    right: 4,
    bottom: 3,
    paddingHorizontal: 4,
    borderRadius: 4,
    backgroundColor: 'rgba(10,10,14,0.7)',
    color: '#a1a1aa',
    fontSize: 9.5,
    overflow: 'hidden',
  },
});
