import { StyleSheet, Text, View } from 'react-native';
import { formatWaiting } from '@/api/formatters';
import type { TableCall } from '@/api/records/operations';
import { ToneChip } from '@/business/core/biz';
import { HandPlatter, Receipt } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { isTooLate, waitingColor } from './callRules';

interface CallRowProps {
  call: TableCall;
  /** Seconds. */
  waiting: number;
  showBranch: boolean;
  onAck(call: TableCall): void;
  onClose(call: TableCall): void;
}

export function CallRow({ call, waiting, showBranch, onAck, onClose }: CallRowProps) {
  const { label, type: kind, payment, branch } = call;
  const button = useLargeLetters() ? styles.wide : layout.fill;
  const paying = kind === 'bill';
  const time = formatWaiting(waiting);
  const [Icon, tint] = paying ? [Receipt, colors.brandText] : [HandPlatter, colors.info];
  return (
    <View style={[styles.card, isTooLate(waiting) && styles.late]}>
      <View style={styles.top}>
        <View style={[styles.icon, { backgroundColor: alpha(paying ? colors.brand : colors.info, 0.18) }]}>
          <Icon size={24} color={tint} />
        </View>
        <View style={styles.middle}>
          <Text numberOfLines={2} style={styles.label}>
            {label}
          </Text>
          <View style={styles.chips}>
            <ToneChip label={paying ? 'Hesap' : 'Garson'} tone={paying ? 'violet' : 'sky'} />
            {paying && payment && <ToneChip label={payment === 'card' ? 'Kart' : 'Nakit'} tone="zinc" />}
            {showBranch && <Text style={type.caption}>{branch.name}</Text>}
          </View>
        </View>
        <View accessible aria-label={`Bekleme süresi ${time}`} style={styles.waiting}>
          <Text style={[styles.time, { color: waitingColor(waiting) }]}>{time}</Text>
          <Text style={type.caption}>bekliyor</Text>
        </View>
      </View>
      <View style={styles.buttons}>
        <Button title="Geldim" style={button} onPress={() => onAck(call)} />
        <Button title="Kapat" variant="secondary" style={button} onPress={() => onClose(call)} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...layout.card, gap: space.md, padding: space.md, borderRadius: radius.lg },
  late: { borderColor: alpha(colors.danger, 0.45) },
  top: { ...layout.row, flexWrap: 'wrap', gap: space.md },
  icon: { ...layout.centred, width: 48, height: 48, borderRadius: radius.md },
  middle: { flexGrow: 1, flexBasis: 120, gap: 5 },
  label: type.title,
  chips: { ...layout.row, flexWrap: 'wrap', gap: 6 },
  waiting: { alignItems: 'flex-end', marginLeft: 'auto' },
  time: { ...type.heading, fontVariant: ['tabular-nums'] },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  wide: { flexBasis: '100%' },
});
