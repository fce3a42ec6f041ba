import { queryOptions } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { DateRange } from '@/api/businessDays';
import { bizKeys } from './bizKeys';

const STALE_MS = 60_000;

/** The sales of a range of business days. Whoever shows the same days shares one answer. */
export const salesQuery = (branch: number | null, { from, to }: DateRange, tenant: number | null) =>
  queryOptions({
    queryKey: bizKeys.salesReport(branch, from, to, tenant),
    queryFn: () => getApi().salesReport({ branch, from, to }),
    staleTime: STALE_MS,
  });
