import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import type { ListedRoom, SpaceHome } from '@/api/records/spaces';
import { useNow } from '@/services/useNow';
import { Hash, Lock, MessagesSquare } from '@/ui/icons';
import { useRemoteImage } from '@/ui/remoteImage';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { DotField } from '../core/DotField';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { formatLabel, hm, newLabel } from '../core/spaceRules';
import { countdownLabel, rowSubtitle, type TileColors, tileColors, tileLabel, tilesOf } from './roomTiles';

interface SectionProps {
  rooms: readonly ListedRoom[];
  roles: SpaceHome['roles'];
  onOpen: (room: ListedRoom) => void;
}

/** The rooms of one section. */
export function RoomTiles({ rooms, roles, onOpen }: SectionProps) {
  return tilesOf(rooms).map((tile) => {
    const { room } = tile;
    if (tile.kind === 'pair') {
      const { second } = tile;
      return (
        <View key={room.id} style={styles.pair}>
          <HalfTile room={room} onPress={() => onOpen(room)} />
          {second ? (
            <HalfTile room={second} onPress={() => onOpen(second)} />
          ) : (
            <View style={[styles.tile, layout.fill, styles.halfTile, styles.absent]} />
          )}
        </View>
      );
    }
    if (tile.kind === 'wide') return <WideTile key={room.id} room={room} onPress={() => onOpen(room)} />;
    return <RowTile key={room.id} room={room} roles={roles} onPress={() => onOpen(room)} />;
  });
}

interface TileProps {
  room: ListedRoom;
  onPress: () => void;
}

const frame = ({ main, tint }: TileColors, strength: number) => ({
  borderColor: rgba(main, strength),
  backgroundColor: tint,
});

function WideTile({ room, onPress }: TileProps) {
  const t = tileColors(room);
  const left = useNow((now) => countdownLabel(room, now));
  return (
    <PlainButton
      onPress={onPress}
      aria-label={tileLabel(room)}
      style={[styles.tile, styles.wide, frame(t, 0.35)]}
      fade={0.8}
    >
      <LinearGradient
        colors={[t.from, t.to]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.dots}>
        <DotField color={t.main} opacity={0.35} step={9} />
      </View>
      <View style={styles.line}>
        <Text style={[styles.format, { color: t.light }]}>{formatLabel(room.format)}</Text>
        <Text style={styles.timer}>{left}</Text>
      </View>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.wideName}>
          {room.name}
        </Text>
        {room.new_count ? <Text style={[styles.news, { color: t.light }]}>{newLabel(room.new_count)} yeni</Text> : null}
      </View>
    </PlainButton>
  );
}

function HalfTile({ room, onPress }: TileProps) {
  const t = tileColors(room);
  const { format, thumbs = [], next, name } = room;
  return (
    <PlainButton
      onPress={onPress}
      aria-label={tileLabel(room)}
      style={[styles.tile, layout.fill, styles.halfTile, frame(t, 0.35)]}
      fade={0.8}
    >
      <Text style={[styles.format, { color: t.light }]}>{formatLabel(format)}</Text>
      {format === 'gallery' ? (
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.thumbs}>
          {[0, 1, 2].map((i) => (
            <Thumb key={i} url={thumbs[i]?.url} color={thumbs[i]?.color || rgba(t.main, 0.18)} />
          ))}
        </View>
      ) : next ? (
        <View>
          <Text style={styles.nextTime}>{hm(next.at)}</Text>
          <Text numberOfLines={1} style={[styles.small, { color: t.light }]}>
            {next.title}
          </Text>
        </View>
      ) : (
        <Text style={[styles.small, styles.nothing]}>Yaklaşan bir şey yok</Text>
      )}
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </PlainButton>
  );
}

function Thumb({ url, color }: { url: string | undefined; color: string }) {
  const { source, onError } = useRemoteImage(url);
  return (
    <View style={[styles.thumb, { backgroundColor: color }]}>
      {source ? (
        <Image source={source} onError={onError} contentFit="cover" transition={150} style={StyleSheet.absoluteFill} />
      ) : null}
    </View>
  );
}

const BARS = [8, 16, 11, 14];

function RowIcon({ room: { format, role_only }, t }: { room: ListedRoom; t: TileColors }) {
  if (role_only) return <Lock size={19} color={t.light} />;
  if (format === 'topics') return <MessagesSquare size={19} color={t.light} />;
  if (format !== 'voice') return <Hash size={19} color={t.light} />;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.bars}>
      {BARS.map((height) => (
        <View key={height} style={[styles.level, { height, backgroundColor: t.main }]} />
      ))}
    </View>
  );
}

function RowTile({ room, roles, onPress }: TileProps & Pick<SectionProps, 'roles'>) {
  const t = tileColors(room);
  const subtitle = rowSubtitle(room, roles);
  return (
    <PlainButton
      onPress={onPress}
      aria-label={`${room.name}, ${subtitle}`}
      style={[styles.tile, styles.row, frame(t, 0.3)]}
      fade={0.8}
    >
      <View style={styles.rowIcon}>
        <RowIcon room={room} t={t} />
      </View>
      <View style={layout.fill}>
        <Text numberOfLines={1} style={styles.name}>
          {room.name}
        </Text>
        <Text numberOfLines={2} style={[styles.small, { color: t.light }]}>
          {subtitle}
        </Text>
      </View>
      {room.format === 'voice' && !room.role_only ? <Text style={styles.open}>Aç</Text> : null}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  tile: { borderWidth: 1, borderRadius: 16, overflow: 'hidden' },
  wide: { minHeight: 96, justifyContent: 'space-between', gap: 10, padding: 13 },
  dots: { position: 'absolute', top: 0, right: 0, width: 120, height: 60, pointerEvents: 'none' },
  // With large letters the second text moves to its own line.
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', columnGap: 10 },
  format: { fontSize: 12, lineHeight: 17, fontWeight: '600' },
  timer: { marginLeft: 'auto', flexShrink: 1, fontFamily: MONO, fontSize: 11.5, lineHeight: 16, color: '#fed7aa' },
  wideName: {
    flexGrow: 1,
    flexBasis: 150,
    fontSize: 19,
    lineHeight: 25,
    fontWeight: '700',
    color: colors.text,
  },
  news: { marginLeft: 'auto', fontSize: 12.5, lineHeight: 18, fontWeight: '600' },
  pair: { flexDirection: 'row', gap: 10 },
  halfTile: { minHeight: 120, justifyContent: 'space-between', gap: 8, padding: 12 },
  absent: { opacity: 0 },
  thumbs: { flexDirection: 'row', gap: 5 },
  thumb: { flex: 1, height: 40, borderRadius: 8, overflow: 'hidden' },
  nextTime: { fontFamily: MONO, fontSize: 20, lineHeight: 26, fontWeight: '600', color: colors.text },
  small: { fontSize: 12.5, lineHeight: 17 },
  nothing: { color: colors.textSubtle },
  name: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: colors.text },
  row: { ...layout.row, minHeight: 60, gap: 12, paddingHorizontal: 14, paddingVertical: 10 },
  rowIcon: { width: 24, alignItems: 'center' },
  bars: { ...layout.row, gap: 2.5 },
  level: { width: 3, borderRadius: 2 },
  open: { fontSize: 13.5, fontWeight: '600', color: '#bbf7d0' },
});
