/*
 * Shows today's shift plan in a card: three figures, then the people who work, then those who are
 * off. Working people pass through byShift, which puts those at work now first; people off keep
 * the order in which they arrive. Both kinds of row share Place for the line with position and
 * branch.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, inOneLine } from '@/api/formatters';
import type { PlannedPerson, StaffDay, WorkingPerson } from '@/api/records/operations';
import { colors, layout, space, type } from '@/ui/theme';
import { Card, SplitRow, StatTile, ToneChip } from '../../core/biz';
import { byShift, shiftHours } from './staffRules';

interface PlanSectionProps {
  /**
   * Null is ruled out here, so whoever renders the section checks first that the day has a plan.
   */
  plan: NonNullable<StaffDay['plan']>;
  withBranch: boolean;
}

export function PlanSection({ plan, withBranch }: PlanSectionProps) {
  // The tiles show the counts that come with the plan, while the lists decide which blocks appear.
  // The text for a missing plan needs both lists to be empty, so a day on which everybody is off
  // still shows its names.
  const { working, off, working_count, on_now_count, off_count } = plan;
  return (
    <Card title="Bugünün vardiyası">
      <View style={styles.tiles}>
        <StatTile label="Çalışan" value={formatNumber(working_count)} />
        <StatTile label="Şu an" value={formatNumber(on_now_count)} tone={on_now_count > 0 ? 'good' : undefined} />
        <StatTile label="İzinli" value={formatNumber(off_count)} />
      </View>
      {working.length === 0 && off.length === 0 && <Text style={type.small}>Bugün için vardiya planı yok.</Text>}
      {working.length > 0 && (
        <View>
          {byShift(working).map((person, index) => (
            // The same person may stand here twice, with two shifts.
            <WorkingRow key={index} person={person} withBranch={withBranch} />
          ))}
        </View>
      )}
      {off.length > 0 && (
        <View>
          <Text style={type.label}>İZİNLİ</Text>
          {off.map((person, index) => (
            <OffRow key={index} person={person} withBranch={withBranch} ruled={index > 0} />
          ))}
        </View>
      )}
    </Card>
  );
}

/** What somebody does, and where. */
function Place({ person: { position, branch }, withBranch }: { person: PlannedPerson; withBranch: boolean }) {
  // Without withBranch the second part is false instead of a name, so only the position is left.
  const place = inOneLine(position, withBranch && branch?.name);
  // Null instead of an empty Text, which would still take up the height of a line.
  return place === '' ? null : <Text style={type.small}>{place}</Text>;
}

/**
 * The hours are drawn in a fainter colour unless the person is at work now, so they agree with the
 * green dot and its words below. A shift without a beginning shows a dash in place of hours.
 */
function WorkingRow({ person, withBranch }: { person: WorkingPerson; withBranch: boolean }) {
  return (
    <SplitRow
      ruled
      right={<Text style={[type.number, !person.on_now && styles.later]}>{shiftHours(person)}</Text>}
      under={
        <>
          <Place person={person} withBranch={withBranch} />
          {person.on_now && (
            <View style={styles.now}>
              <View style={styles.dot} />
              <Text style={styles.nowText}>Şimdi çalışıyor</Text>
            </View>
          )}
        </>
      }
    >
      <Text style={type.bodyStrong}>{person.name}</Text>
    </SplitRow>
  );
}

/**
 * The caller passes ruled as false for the first row, which stands right under its heading, and
 * true from the second on. Working rows are ruled from the first.
 */
const OffRow = ({ person, withBranch, ruled }: { person: PlannedPerson; withBranch: boolean; ruled: boolean }) => (
  <SplitRow
    ruled={ruled}
    right={<ToneChip label="İzinli" tone="muted" />}
    under={<Place person={person} withBranch={withBranch} />}
  >
    <Text style={type.bodyStrong}>{person.name}</Text>
  </SplitRow>
);

/**
 * The tiles may wrap, so three of them still fit on a narrow screen or with large letters.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  later: { color: colors.textSubtle },
  now: { ...layout.row, gap: 6 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: colors.success },
  nowText: { ...type.small, color: colors.success, fontWeight: '600' },
});
