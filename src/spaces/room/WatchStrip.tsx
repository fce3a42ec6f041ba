/*
 * Shows what a room is watching together and leads to the player's route. `openWatch` serves
 * joining and starting alike: room 42 becomes the id "-42", and `yeni` is added only when nothing
 * is running. Spreading `false` adds no keys, so when joining the parameter is absent rather than
 * empty. The strip passes `true`, as it is drawn for a watch that exists.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { RoomView } from '@/api/records/spaces';
import { Play } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';

/** Opens what is watched together in a room, or the choice of something to watch. */
export const openWatch = (rid: number, name: string, isRunning: boolean): void =>
  router.push({ pathname: '/izle/[id]', params: { id: String(-rid), ad: name, ...(!isRunning && { yeni: '1' }) } });

interface WatchStripProps {
  rid: number;
  name: string;
  /**
   * Null is ruled out by the type, so the caller has to check first; the strip takes `title` and
   * `viewers` out of it right away.
   */
  watch: NonNullable<RoomView['watch']>;
  t: RoomTheme;
}

/** What is being watched together in the room. */
export function WatchStrip({ rid, name, watch: { title, viewers }, t }: WatchStripProps) {
  // The whole strip is one button, and the word at its end is plain text without a handler of its
  // own.
  return (
    <PlainButton
      onPress={() => openWatch(rid, name, true)}
      aria-label={`Birlikte izleniyor: ${title}. Katıl`}
      style={[styles.strip, { backgroundColor: t.card }]}
      fade={0.85}
    >
      <View style={[styles.icon, { backgroundColor: rgba(t.main, 0.2) }]}>
        <Play size={15} color={t.light} fill={t.light} />
      </View>
      <View style={layout.fill}>
        <Text numberOfLines={1} style={[styles.title, { color: t.text }]}>
          {title}
        </Text>
        <Text style={[styles.below, { color: t.muted }]}>
          Birlikte izleniyor · <Text style={styles.number}>{viewers}</Text> kişi
        </Text>
      </View>
      <Text style={[styles.join, { color: t.light }]}>Katıl</Text>
    </PlainButton>
  );
}

/**
 * The icon is 34 high and so are the two lines of text, 18 + 16. With the padding that makes 50,
 * so `minHeight` decides the height until the font is enlarged.
 */
const styles = StyleSheet.create({
  strip: {
    ...layout.row,
    minHeight: 52,
    gap: 11,
    marginHorizontal: 12,
    marginTop: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 14,
  },
  icon: { ...layout.centred, width: 34, height: 34, borderRadius: 10 },
  title: { fontSize: 13.5, lineHeight: 18, fontWeight: '600' },
  below: { fontSize: 12, lineHeight: 16 },
  number: { fontFamily: MONO },
  join: { fontSize: 13, fontWeight: '600' },
});
