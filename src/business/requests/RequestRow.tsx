/*
 * Draws one material request as a pressable card: number and status on top, then branch and
 * requester, the preview with its item count, and a last line with deadline, discrepancy and age.
 * It keeps no data and fetches nothing; the whole card hands the request's id to the caller, which
 * decides where to go.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatDay } from '@/api/businessDays';
import { formatRelative, inOneLine } from '@/api/formatters';
import type { MaterialRequestSummary } from '@/api/records/operations';
import { useNow } from '@/services/useNow';
import { Flame } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { ToneChip, toneColor } from '../core/biz';

/**
 * Takes no props, so whoever renders it must first check that the request is urgent.
 */
export const UrgentChip = () => (
  <ToneChip label="ACİL" tone="rose" icon={<Flame size={12} color={toneColor('rose')} />} />
);

interface RequestRowProps {
  request: MaterialRequestSummary;
  onPress: (id: number) => void;
}

export function RequestRow({ request, onPress }: RequestRowProps) {
  const { id, number, status_label, tone, priority, branch, requested_by, preview, item_count } = request;
  const { needed_by, overdue, has_discrepancy, created_at } = request;
  // Computed once because it steers two things that must agree: the visible chip and the word
  // "acil" in the label for screen readers.
  const urgent = priority === 'urgent';
  // The text is built inside the callback, so the hook can work it out again later; a plain call
  // here would change only when the row renders anew.
  const since = useNow(() => formatRelative(created_at));
  return (
    <PlainButton
      aria-label={`Talep ${number}, ${status_label}${urgent ? ', acil' : ''}, ${branch.name}`}
      onPress={() => onPress(id)}
      style={styles.card}
      fade={0.8}
    >
      <View style={styles.line}>
        <Text style={type.bodyStrong}>{number}</Text>
        {urgent && <UrgentChip />}
        <View style={styles.end}>
          <ToneChip label={status_label} tone={tone} />
        </View>
      </View>
      <Text numberOfLines={2} style={type.small}>
        {inOneLine(branch.name, requested_by)}
      </Text>
      <Text style={type.body}>
        {preview}
        <Text style={type.caption}>{`  ·  ${item_count}\u00a0kalem`}</Text>
      </Text>
      <View style={styles.line}>
        {needed_by && (
          <Text style={[type.caption, overdue && styles.overdue]}>
            {overdue ? 'Gecikti · ' : 'İhtiyaç: '}
            {formatDay(needed_by)}
          </Text>
        )}
        {has_discrepancy && <ToneChip label="Fark var" tone="warn" />}
        <Text style={[type.caption, styles.end]}>{since}</Text>
      </View>
    </PlainButton>
  );
}

/**
 * The automatic left margin of "end" takes up the free width, which pushes the status chip and the
 * age to the right edge.
 */
const styles = StyleSheet.create({
  card: { ...layout.card, gap: 6, padding: space.md, borderRadius: radius.lg },
  line: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  end: { marginLeft: 'auto' },
  overdue: { color: colors.dangerText, fontWeight: '700' },
});
