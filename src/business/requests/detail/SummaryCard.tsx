/*
 * Shows the head data of one request in a card: number and status on top, then lines for the
 * branches, the requester and, where they apply, the date needed and a delivery discrepancy. Notes
 * come last, in tinted boxes. InfoLine and Note only lay out what they are given; the choice of
 * what appears, and in which colour, is made in SummaryCard from the record alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatDayLong } from '@/api/businessDays';
import { formatRelative, inOneLine, trUpper } from '@/api/formatters';
import type { MaterialRequest } from '@/api/records/operations';
import { useNow } from '@/services/useNow';
import { ArrowRight, CalendarDays, Store, TriangleAlert, User } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Card, ToneChip } from '../../core/biz';
import { UrgentChip } from '../RequestRow';

/**
 * Label and colour of the status note, by status. A status that is not listed here falls back to
 * 'Durum notu' in the info colour, so a new status works without an entry.
 */
const STATUS_NOTES = new Map<string, [label: string, color: string]>([
  ['rejected', ['Ret nedeni', colors.danger]],
  ['cancelled', ['İptal notu', colors.textMuted]],
]);

/** Who asks whom, for when, and with which words. */
export function SummaryCard({ request }: { request: MaterialRequest }) {
  const { number, priority, status, status_label, tone, branch, supplier_branch, requested_by, created_at } = request;
  // The overdue mark sits inside the line for needed_by, so an overdue request without that date
  // shows no mark.
  const { needed_by, overdue, has_discrepancy, notes, status_note } = request;
  // Called before any conditional part, since a hook has to run in the same order on each render.
  const since = useNow(() => formatRelative(created_at));
  const [noteLabel, noteColor] = STATUS_NOTES.get(status) ?? ['Durum notu', colors.info];
  return (
    <Card>
      <View style={styles.row}>
        <Text style={type.title}>{number}</Text>
        {priority === 'urgent' && <UrgentChip />}
        <View style={styles.end}>
          <ToneChip label={status_label} tone={tone} />
        </View>
      </View>
      <InfoLine icon={<Store size={17} color={colors.textMuted} />}>
        <Text style={[type.bodyStrong, styles.shrink]}>{branch.name}</Text>
        <ArrowRight size={15} color={colors.textSubtle} />
        <Text style={[type.body, styles.shrink]}>{supplier_branch?.name ?? 'Depo'}</Text>
      </InfoLine>
      <InfoLine icon={<User size={17} color={colors.textMuted} />}>
        <Text style={[type.small, styles.shrink]}>{inOneLine(requested_by ?? 'Bilinmiyor', since)}</Text>
      </InfoLine>
      {needed_by && (
        <InfoLine icon={<CalendarDays size={17} color={overdue ? colors.danger : colors.textMuted} />}>
          <Text style={[type.small, styles.shrink, overdue && styles.overdue]}>
            İhtiyaç: {formatDayLong(needed_by)}
          </Text>
          {overdue && <ToneChip label="Gecikti" tone="bad" />}
        </InfoLine>
      )}
      {has_discrepancy && (
        <InfoLine icon={<TriangleAlert size={17} color={colors.warning} />}>
          <ToneChip label="Teslimatta fark var" tone="warn" />
        </InfoLine>
      )}
      {notes && <Note label="Not" text={notes} />}
      {status_note && <Note label={noteLabel} text={status_note} color={noteColor} />}
    </Card>
  );
}

/**
 * The children wrap within their own column, so a second line starts beside the icon and not
 * beneath it. Texts passed in need styles.shrink: React Native does not shrink them by default,
 * and a long branch name would run past the edge instead of breaking.
 */
const InfoLine = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <View style={styles.info}>
    <View style={styles.icon}>{icon}</View>
    <View style={styles.facts}>{children}</View>
  </View>
);

/**
 * With a colour, the heading takes it in full and the box a 12% tint, which wins over the
 * background of styles.note because it comes later in the array. Without one, as for the plain
 * note, both keep their defaults.
 */
const Note = ({ label, text, color }: { label: string; text: string; color?: string }) => (
  <View style={[styles.note, color ? { backgroundColor: alpha(color, 0.12) } : null]}>
    <Text style={[type.label, color ? { color } : null]}>{trUpper(label)}</Text>
    <Text style={type.body}>{text}</Text>
  </View>
);

/**
 * The automatic left margin of end pushes the status chip to the right edge, however many chips
 * stand before it.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  end: { marginLeft: 'auto' },
  info: { flexDirection: 'row', gap: space.sm },
  icon: { ...layout.centred, width: 20, height: 21 },
  facts: { ...layout.row, flex: 1, flexWrap: 'wrap', gap: 6 },
  shrink: { flexShrink: 1 },
  overdue: { color: colors.dangerText, fontWeight: '700' },
  note: { gap: 4, padding: space.md, borderRadius: radius.md, backgroundColor: colors.surface2 },
});
