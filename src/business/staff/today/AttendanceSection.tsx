/*
 * Shows a day's attendance in a card: a chip for each state with its count, a warning for people
 * not yet marked, and a row for each record. The chips above and those in the rows get label and
 * tone from staffRules, so a state has the same tone in both places.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/api/formatters';
import type { AttendanceRecord, StaffDay } from '@/api/records/operations';
import { colors, space, type } from '@/ui/theme';
import { Card, SplitRow, ToneChip } from '../../core/biz';
import { attendanceCounts, hoursText, statusChip } from './staffRules';

interface AttendanceSectionProps {
  /**
   * The type leaves out null, so the caller has to deal with a day that has no attendance.
   */
  attendance: NonNullable<StaffDay['attendance']>;
  withBranch: boolean;
}

export function AttendanceSection({ attendance, withBranch }: AttendanceSectionProps) {
  // The text for an empty day needs both to be empty: with no records but three people unmarked,
  // only the warning appears, not the claim that there is nothing.
  const { items, unmarked } = attendance;
  // The numbers come from the summary and not from counting the items, which lend only their
  // labels. States with a count of 0 are already gone, so the list may be empty.
  const counts = attendanceCounts(attendance);
  return (
    <Card title="Puantaj">
      {counts.length > 0 && (
        <View style={styles.chips}>
          {counts.map(({ status, label, tone, count }) => (
            <ToneChip key={status} label={`${label} ${formatNumber(count)}`} tone={tone} />
          ))}
        </View>
      )}
      {unmarked > 0 && <Text style={styles.unmarked}>{`${formatNumber(unmarked)} kişi işaretlenmedi`}</Text>}
      {items.length === 0 && unmarked === 0 && <Text style={type.small}>Bugün puantaj kaydı yok.</Text>}
      {items.length > 0 && (
        <View>
          {items.map((item, index) => (
            <AttendanceRow key={index} item={item} withBranch={withBranch} />
          ))}
        </View>
      )}
    </Card>
  );
}

function AttendanceRow({ item, withBranch }: { item: AttendanceRecord; withBranch: boolean }) {
  // Branch and note may be missing. Their ternaries end in null because React Native accepts
  // strings only inside a Text, and an empty string passed on by && would be a bare one.
  const { name, branch, status, status_label, note } = item;
  // Empty when none of the three hours is above zero, and the line is then left out.
  const hours = hoursText(item);
  return (
    <SplitRow
      ruled
      right={<ToneChip {...statusChip(status, status_label)} />}
      under={
        <>
          {withBranch && branch?.name ? <Text style={type.small}>{branch.name}</Text> : null}
          {hours !== '' && <Text style={type.small}>{hours}</Text>}
          {note ? (
            <Text numberOfLines={2} style={styles.note}>
              {note}
            </Text>
          ) : null}
        </>
      }
    >
      <Text style={type.bodyStrong}>{name}</Text>
    </SplitRow>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  unmarked: { ...type.small, fontWeight: '600', color: colors.warning },
  note: { ...type.small, fontStyle: 'italic' },
});
