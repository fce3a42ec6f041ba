/*
 * Draws one stock movement as a row: a tinted icon, the label with an optional note and a
 * user-and-time line, then the signed quantity above the balance. The movement's direction picks
 * one entry of a fixed table, so icon, tint, sign and amount colour change together. The unit
 * comes from the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatQty, formatRelative, inOneLine } from '@/api/formatters';
import type { StockMovement } from '@/api/records/operations';
import { useNow } from '@/services/useNow';
import { ArrowDownLeft, ArrowUpRight, ClipboardCheck } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';

/**
 * The sign is kept here because the row prints the absolute quantity: −3 going out reads "−3",
 * with no second minus from the number.
 */
const LOOKS = {
  in: { Icon: ArrowDownLeft, tone: colors.success, sign: '+', amount: colors.success },
  out: { Icon: ArrowUpRight, tone: colors.danger, sign: '−', amount: colors.danger },
  count: { Icon: ClipboardCheck, tone: colors.textMuted, sign: '', amount: colors.text },
} as const;

export function MovementRow({ m, unit }: { m: StockMovement; unit: string | null }) {
  // A movement without a direction takes the look of a count: muted icon, no sign.
  const { Icon, tone, sign, amount } = LOOKS[m.direction ?? 'count'];
  const since = useNow(() => formatRelative(m.at));
  return (
    <View style={styles.row}>
      <View style={[styles.icon, { backgroundColor: alpha(tone, 0.14) }]}>
        <Icon size={18} color={tone} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {m.label}
        </Text>
        {m.note ? (
          <Text numberOfLines={2} style={type.small}>
            {m.note}
          </Text>
        ) : null}
        <Text style={type.caption}>{inOneLine(m.user, since)}</Text>
      </View>
      <View style={styles.figures}>
        <Text style={[type.number, { color: amount }]}>
          {sign}
          {formatQty(Math.abs(m.quantity), unit)}
        </Text>
        <Text style={type.caption}>Bakiye {formatQty(m.balance, unit)}</Text>
      </View>
    </View>
  );
}

/**
 * When the texts and figures do not fit side by side the row wraps, and the automatic left margin
 * keeps the figures at the right edge.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, flexWrap: 'wrap', gap: space.md, paddingVertical: space.md },
  icon: { ...layout.centred, width: 36, height: 36, borderRadius: radius.sm },
  texts: { flex: 1, flexBasis: 130, gap: 2 },
  figures: { marginLeft: 'auto', alignItems: 'flex-end', gap: 2 },
});
