/*
 * Lays out the screen of a running group call: title and status, a shared screen if there is one,
 * the tiles and the buttons. `GroupLayout` builds the list of tiles once and takes both the stage
 * and the sizes from it, so that picture and measurements agree. `Head` and `Status` read the
 * store themselves and need nothing but the title from above.
 */
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatClock } from '@/api/formatters';
import { useSession } from '@/api/sessionStore';
import { hasRTC, RTCView } from '@/platform/webrtc';
import { safeBack } from '@/services/backNavigation';
import { useTime } from '@/services/useNow';
import { ChevronDown, WifiOff } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { groupBusy, useGroupCall } from '../../core/groupCallStore';
import { GroupControls } from './GroupControls';
import { GroupTile } from './GroupTile';
import { stageOf, type Tile, tileSizes, tilesOf } from './tileRules';

/** The call as its participants see it. */
export function GroupLayout({ title }: { title: string }) {
  const call = useGroupCall();
  const me = useSession((session) => session.me);
  const { top, bottom } = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  // The own tile comes first and is there even without peers, so the count is at least 1 and
  // `tileSizes` never divides by zero rows.
  const tiles = tilesOf(call, me);
  // Outside a voice room `videoUrl` is a camera picture, which `stageOf` would pick just as
  // readily, hence the test of `space`. With `undefined` the stage takes no height.
  const shared = call.space && hasRTC ? stageOf(tiles) : undefined;
  // Whoever shares a screen keeps a tile in the grid too, so the full count goes in.
  const sizes = tileSizes({ width, height, insets: top + bottom }, tiles.length, shared !== undefined);
  // The own tile has the fixed key 'me', because its id is 0 until the session is known and a
  // changing key would mount it anew. Only the own picture from the front camera is mirrored.
  return (
    <View style={[layout.fill, { paddingTop: top + 6, paddingBottom: bottom + 12 }]}>
      <Head title={title} />
      {shared && <Stage tile={shared} height={sizes.stage} />}
      <ScrollView contentContainerStyle={styles.grid}>
        {tiles.map((tile) => (
          <GroupTile
            key={tile.isMe ? 'me' : tile.id}
            tile={tile}
            size={sizes.tile}
            isRoom={call.space}
            mirror={tile.isMe && call.facing === 'user'}
          />
        ))}
      </ScrollView>
      {/* After the call's end the buttons would change nothing. */}
      <View style={[styles.controls, !groupBusy(call.phase) && styles.over]}>
        <GroupControls />
      </View>
    </View>
  );
}

/**
 * The arrow calls `safeBack` and not `groupCalls.leave`: it asks for another screen, not for the
 * end of the call.
 */
function Head({ title }: { title: string }) {
  const netWarn = useGroupCall((call) => call.netWarn);
  return (
    <View style={styles.head}>
      <IconButton label="Küçült, sohbete dön" onPress={safeBack} size={44}>
        <ChevronDown size={26} color={colors.white} />
      </IconButton>
      <View style={layout.fill}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.title}>
          {title}
        </Text>
        <Status />
      </View>
      {netWarn && <WifiOff size={20} color="#fcd34d" aria-label="Bağlantı yok" />}
    </View>
  );
}

/** A component of its own, because it is drawn every second. */
function Status() {
  const { phase, peers, startedAt, endText, space } = useGroupCall();
  const now = useTime(groupBusy(phase));
  // Stands for every phase except 'ended' and 'active', which replace it below.
  let text = 'Bağlanıyor…';
  if (phase === 'ended') text = endText ?? (space ? 'Ses kanalı kapandı' : 'Grup araması sona erdi');
  if (phase === 'active') {
    // `peers` leaves out the user, hence the 1. The difference is in milliseconds: three peers and
    // 65,000 ms give 4 persons and `formatClock(65)`. Until `startedAt` is set, no time is shown.
    text = `${peers.length + 1} kişi · ${startedAt === null ? '' : formatClock((now - startedAt) / 1000)}`;
  }
  // The reason for an end may need three lines. The live region is off during the active phase,
  // since a screen reader would otherwise announce the clock at every tick.
  return (
    <Text
      numberOfLines={phase === 'ended' ? 3 : 1}
      accessibilityLiveRegion={phase === 'active' ? 'none' : 'polite'}
      style={styles.status}
    >
      {text}
    </Text>
  );
}

/**
 * Expects a tile with a picture, which `stageOf` ensures. 'contain' shows the whole screen, with
 * empty edges where the proportions differ, instead of cutting it off.
 */
function Stage({ tile, height }: { tile: Tile; height: number }) {
  return (
    <View style={[styles.stage, { height }]}>
      <RTCView streamURL={tile.videoUrl} objectFit="contain" style={StyleSheet.absoluteFill} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.tag}>
        {tile.isMe ? 'Ekranını paylaşıyorsun' : `${tile.name} ekranını paylaşıyor`}
      </Text>
    </View>
  );
}

/**
 * The 12 at the sides and the gap of 8 in `grid` have to equal `MARGIN` and `GAP` in `tileRules`.
 * On a window 412 wide, two tiles of 190 and the gap fill the 388 exactly, so a larger value here
 * would push the second tile into the next row.
 */
const styles = StyleSheet.create({
  head: { ...layout.row, gap: 6, minHeight: 52, paddingLeft: 6, paddingRight: 16 },
  title: { color: colors.white, fontSize: 17, fontWeight: '700' },
  status: { color: 'rgba(255,255,255,0.75)', fontSize: 13.5, fontVariant: ['tabular-nums'] },
  stage: { marginHorizontal: 12, marginTop: 6, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.black },
  tag: {
    position: 'absolute',
    top: 8,
    left: 8,
    maxWidth: '90%',
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: 8,
    overflow: 'hidden',
    color: colors.white,
    fontSize: 12.5,
    fontWeight: '600',
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  grid: {
    flexGrow: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    alignContent: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  controls: { paddingTop: 10, paddingHorizontal: 4 },
  over: { opacity: 0.4, pointerEvents: 'none' },
});
