/*
 * Draws one closing as a pressable row that pushes the route of its report, found by `id`. It
 * stacks three `Line`s: name and branch against the net, day against the number of receipts,
 * closing time and person against the cash chip. `Line` joins the texts at its left and holds its
 * children at the right, wrapping them below when space runs short.
 */
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, Text, type TextProps, useWindowDimensions, View } from 'react-native';
import { formatDayLong } from '@/api/businessDays';
import { formatMoney, formatNumber, formatTime, inOneLine } from '@/api/formatters';
import type { ZReport } from '@/api/records/business';
import { ChevronRight } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { ToneChip } from '../../core/biz';
import { ROUTES } from '../../core/bizRoutes';
import { cashChip } from './cashDifference';

/** One closing; it opens its report. */
export function ZRow({ report }: { report: ZReport }) {
  const { id, z_no, branch, business_day, net, receipts, closed_at, closed_by, cash_diff } = report;
  // A closing without a number is named plain "Z": the template then ends in a space, which `trim`
  // removes.
  const name = `Z ${z_no ?? ''}`.trim();
  const day = formatDayLong(business_day);
  const closing = formatTime(closed_at);
  // A difference of −4.5 gives the label "Açık −4,50 ₺" with the tone `bad`; null gives
  // "Sayılmadı".
  const cash = cashChip(cash_diff);
  return (
    <PlainButton
      aria-label={`${name}, ${branch?.name ?? ''}, ${day}, net ${formatMoney(net)}`}
      onPress={() => router.push(ROUTES.z(id))}
      style={styles.row}
      fade={0.7}
    >
      <View style={styles.lines}>
        <Line text={[name, branch?.name]} style={type.bodyStrong}>
          <Text style={styles.net}>{formatMoney(net)}</Text>
        </Line>
        <Line text={[day]} style={styles.day}>
          <Text style={type.small}>{`${formatNumber(receipts)} fiş`}</Text>
        </Line>
        <Line text={[closing && `Kapanış ${closing}`, closed_by]} style={type.caption}>
          <ToneChip label={cash.label} tone={cash.tone} />
        </Line>
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </PlainButton>
  );
}

/** Least width of a text beside what stands at its right. */
const TEXT_ROOM = 120;

interface LineProps {
  text: (string | null | undefined)[];
  style: TextProps['style'];
  children: ReactNode;
}

function Line({ text, style, children }: LineProps) {
  // The basis follows the reader's font size: at a scale of 1.5 the text claims 180 instead of
  // 120, so the right part wraps below sooner instead of squeezing enlarged words.
  const { fontScale } = useWindowDimensions();
  return (
    <View style={styles.line}>
      <Text numberOfLines={2} style={[style, styles.text, { flexBasis: TEXT_ROOM * fontScale }]}>
        {inOneLine(...text)}
      </Text>
      <View style={styles.end}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: space.sm,
    paddingVertical: space.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.borderStrong,
  },
  lines: { flex: 1, gap: 3 },
  line: { ...layout.row, flexWrap: 'wrap', columnGap: space.md },
  text: { flexGrow: 1 },
  end: { marginLeft: 'auto' },
  net: { ...type.number, fontWeight: '800' },
  day: { ...type.small, color: colors.textMuted },
});
