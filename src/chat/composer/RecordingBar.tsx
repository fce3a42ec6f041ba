import { StyleSheet, Text, View } from 'react-native';
import { formatClock } from '@/api/formatters';
import { SendHorizontal, Trash2 } from '@/ui/icons';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { SwappedButton } from './SwappedButton';

export const METER_BARS = 28;
/** With fewer levels, a fixed wave scaled by the loudness is shown. */
const LIVE_MIN = 4;
const LOUDNESS_AT_START = 0.15;
const QUIETEST = 0.08;

const REST = Array.from(
  { length: METER_BARS },
  (_, i) => 0.35 + 0.65 * Math.abs(Math.sin(1.7 * i) * Math.cos(0.6 * i)),
);

function meterHeights(recent: readonly number[]): number[] {
  const loudness = (level: number) => Math.max(QUIETEST, level / 255);
  if (recent.length >= LIVE_MIN) return recent.map((level) => 4 + 22 * loudness(level));
  const newest = recent.at(-1);
  const now = newest === undefined ? LOUDNESS_AT_START : loudness(newest);
  return REST.map((height) => 4 + 22 * height * now);
}

interface RecordingBarProps {
  ms: number;
  /** It has ended, and waits to be sent or thrown away. */
  held: boolean;
  /** The newest levels, oldest first. */
  recent: readonly number[];
  onCancel: () => void;
  onSend: () => void;
  accent: string;
}

export function RecordingBar({ ms, held, recent, onCancel, onSend, accent }: RecordingBarProps) {
  return (
    <View style={styles.bar}>
      <IconButton label="Kaydı sil" size={44} onPress={onCancel}>
        <Trash2 size={21} color={colors.danger} />
      </IconButton>
      <View style={styles.box}>
        <View style={styles.dot} />
        <Text style={styles.time}>{formatClock(ms / 1000)}</Text>
        {held ? (
          <Text numberOfLines={2} style={styles.held}>
            Kayıt durdu
          </Text>
        ) : (
          <View style={styles.meter}>
            {meterHeights(recent).map((height, i) => (
              <View key={i} style={[styles.level, { height, backgroundColor: accent }]} />
            ))}
          </View>
        )}
      </View>
      <SwappedButton label="Sesli mesajı gönder" tint={accent} onPress={onSend}>
        <SendHorizontal size={20} color={textOn(accent)} />
      </SwappedButton>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...layout.row, flex: 1, gap: 4 },
  box: {
    ...layout.row,
    flex: 1,
    gap: 9,
    height: 44,
    paddingHorizontal: 14,
    borderRadius: radius.xl,
    backgroundColor: colors.surface2,
  },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.danger },
  time: { ...type.number, minWidth: 34 },
  held: { ...type.small, flex: 1 },
  // On a narrow phone the oldest levels are cut off.
  meter: { ...layout.row, flex: 1, justifyContent: 'flex-end', gap: 3, overflow: 'hidden' },
  level: { width: 3, borderRadius: 2, opacity: 0.9 },
});
