/*
 * Shows the staff day of the selected branch: open tills, the plan and attendance. The screen
 * draws the header and the access gate, and `StaffToday` inside it makes a single query for all
 * three sections. Branch and tenant are part of the query key, so switching either loads its own
 * answer. Sections that the answer leaves out are not drawn.
 */
import { useQuery } from '@tanstack/react-query';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { formatDayLong } from '@/api/businessDays';
import { useSession } from '@/api/sessionStore';
import { layout, radius, space, type } from '@/ui/theme';
import { Header, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, ModuleGate, QueryError } from '../core/biz';
import { useBizBranch } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { AttendanceSection } from './today/AttendanceSection';
import { PlanSection } from './today/PlanSection';
import { TillSection } from './today/TillSection';

/**
 * Also limits the refetch on focus, which skips an answer that is still fresh: coming back after
 * 30 seconds keeps it, coming back after two minutes asks again.
 */
const STALE_MS = 60_000;

/** Who works today, and which tills are open. */
export default function Vardiya() {
  return (
    <View style={layout.screen}>
      <Header title="Vardiya" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.staff}>
        <StaffToday />
      </ModuleGate>
    </View>
  );
}

/**
 * Its query starts only when `ModuleGate` renders it, so without access nothing is requested from
 * here.
 */
function StaffToday() {
  const { bottom } = useSafeAreaInsets();
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const { data, error, refetch } = useQuery({
    queryKey: bizKeys.staffToday(branch, tenant),
    queryFn: () => getApi().staffToday(branch),
    staleTime: STALE_MS,
    // In the morning, the last answer would still show yesterday's staff at work.
    refetchOnWindowFocus: true,
  });
  const pull = usePullToRefresh(() => [refetch()]);

  // The error page appears only if there is no answer at all. A failed refresh leaves the earlier
  // answer in place.
  if (!data) return error ? <QueryError error={error} onRetry={() => void refetch()} /> : <StaffSkeleton />;

  const { date, now, till, plan, attendance } = data;
  // Taken from the answer and not from the branch store, so that it fits the rows being drawn. A
  // null branch makes the plan and attendance sections receive `withBranch` as true.
  const withBranch = data.branch === null;
  return (
    <ScrollView
      contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}
      refreshControl={<RefreshControl {...pull} />}
    >
      <View style={styles.day}>
        <Text style={styles.date}>{formatDayLong(date)}</Text>
        {now !== '' && <Text style={type.small}>{`Şu an ${now}`}</Text>}
      </View>
      {till && <TillSection tills={till} />}
      {plan && <PlanSection plan={plan} withBranch={withBranch} />}
      {attendance && <AttendanceSection attendance={attendance} withBranch={withBranch} />}
    </ScrollView>
  );
}

/**
 * Uses the same `content` style as the loaded page, so padding and gaps do not jump when the data
 * arrives. The heights double as React keys and must therefore differ from one another.
 */
const StaffSkeleton = () => (
  <View style={styles.content}>
    <Skeleton width="100%" height={20} />
    {[120, 220, 180].map((height) => (
      <Skeleton key={height} width="100%" height={height} radius={radius.lg} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  content: { gap: space.md, paddingHorizontal: space.lg, paddingTop: space.xs },
  day: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.md },
  date: { ...type.heading, flexGrow: 1 },
});
