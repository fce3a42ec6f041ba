import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { businessDay } from '@/api/businessDays';
import type { DashboardSummary, TodayReport } from '@/api/records/business';
import type { TableList } from '@/api/records/restaurant';
import { useSession } from '@/api/sessionStore';
import { waiterTablesKey } from '@/restaurant/core/waiterKeys';
import { type BizAccess, isForbidden } from '../../core/bizAccessRules';
import { useBizAccess, useBizBranch } from '../../core/bizHooks';
import { bizKeys } from '../../core/bizKeys';
import { salesQuery } from '../../core/salesQuery';
import { useBusinessDay } from '../../core/useBusinessDay';
import { type HomeSwitches, homeSwitches, type Standing } from './homeFacts';

/** As many as the screen of the shift notes asks for: both show the same cached list. */
const NOTE_DAYS = 7;

export function useHomeSwitches(): HomeSwitches {
  const me = useSession((session) => session.me);
  const tenant = useSession((session) => session.tenantOverride);
  return homeSwitches(me, tenant, useBizAccess());
}

/** Whose figures are shown. Every key holds both, so that an answer for another choice is never drawn. */
function useScope() {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  return { tenant, branch };
}

// The queries ----------------------------------------------------------------
// Each block of the home reads its own, so that a refresh redraws what has changed and nothing else.

export type Summary = Omit<DashboardSummary, 'generated_at'>;

/** What has failed is asked for again with the next refresh, not when another block begins to show it. */
const retryOnMount = false;

/** Nobody shows the time of the answer, which would make each one look new. */
const withoutTime = ({ generated_at: _, ...summary }: DashboardSummary): Summary => summary;

export function useSummary() {
  const { tenant, branch } = useScope();
  return useQuery({
    queryKey: bizKeys.summary(branch, tenant),
    queryFn: () => getApi().summary(branch),
    select: withoutTime,
    retryOnMount,
    enabled: useHomeSwitches().dashboard,
  });
}

export function useTodayReport<Read = TodayReport>(select?: (report: TodayReport) => Read) {
  const { tenant, branch } = useScope();
  return useQuery({
    queryKey: bizKeys.reportsToday(branch, tenant),
    queryFn: () => getApi().reportsToday(branch),
    select,
    retryOnMount,
    enabled: useHomeSwitches().reports,
  });
}

const dayOf = (report: TodayReport) => report.business_day;

export function useTodaySales() {
  const { tenant, branch } = useScope();
  // The phone's clock serves until the server has told its day.
  const phoneDay = businessDay(useBusinessDay());
  const day = useTodayReport(dayOf).data || phoneDay;
  return useQuery({
    ...salesQuery(branch, { from: day, to: day }, tenant),
    retryOnMount,
    enabled: useHomeSwitches().reports,
  });
}

/** A figure of the restaurant. After a failure it is asked for again with the next refresh, not before. */
function useExtra<Answer, Read = Answer>(
  right: keyof BizAccess,
  key: (tenant: number | null, branch: number | null) => readonly unknown[],
  read: (branch: number | null) => Promise<Answer>,
  select?: (answer: Answer) => Read,
) {
  const { tenant, branch } = useScope();
  const { dashboard } = useHomeSwitches();
  const may = useBizAccess()[right];
  return useQuery({
    queryKey: key(tenant, branch),
    queryFn: () => read(branch),
    select,
    retry: false,
    retryOnMount,
    enabled: dashboard && may,
  });
}

export const useTables = <Read = TableList>(select?: (list: TableList) => Read) =>
  useExtra('waiter', waiterTablesKey, (branch) => getApi().waiterTables(branch), select);

export const useRunout = () => useExtra('menu', bizKeys.menuRunout, (branch) => getApi().menuRunout(branch));

export const useShiftNotes = () =>
  useExtra('shiftNotes', bizKeys.shiftNotes, (branch) => getApi().shiftNotes(NOTE_DAYS, branch));

export const useKitchenForecast = () =>
  useExtra('kitchen', bizKeys.kitchenForecast, (branch) => getApi().kitchenForecast(branch));

// How they stand -------------------------------------------------------------

type Asked = Pick<UseQueryResult, 'isPending' | 'isEnabled' | 'isLoadingError' | 'errorUpdateCount' | 'error'>;

/** A first load that has failed counts as failed until it succeeds, also while it is tried again. */
export function standing({ isPending, isEnabled, isLoadingError, errorUpdateCount, error }: Asked): Standing {
  if (!isPending && !isLoadingError) return 'here';
  if (!isEnabled || isForbidden(error)) return 'off';
  return errorUpdateCount > 0 ? 'failed' : 'coming';
}
