import { trUpper } from '@/api/formatters';
import type { PlatformTenant, PlatformTenantPage } from '@/api/records/business';

/** A tenant that comes on two pages, because the list has moved meanwhile, is listed where it first came. */
export function tenantRows(pages: readonly PlatformTenantPage[]): PlatformTenant[] {
  const rows = new Map<number, PlatformTenant>();
  for (const tenant of pages.flatMap((page) => page.tenants)) if (!rows.has(tenant.id)) rows.set(tenant.id, tenant);
  return [...rows.values()];
}

/** Number, short name and plan, as far as there are any. */
export const tenantMeta = ({ id, slug, plan }: PlatformTenant): string =>
  [`#${id}`, slug, plan && trUpper(plan[0]!) + plan.slice(1)].filter(Boolean).join(' · ');

/** What is asked for: a number is typed as the list writes it, with its sign. */
export const tenantTerm = (typed: string): string => typed.trim().replace(/^#(?=\d+$)/, '');

interface ListFacts {
  rows: number;
  total: number;
  loadsMore: boolean;
  failed: boolean;
  hasMore: boolean;
}

/** A list that is seen whole needs no word about its end. */
const LONG_LIST = 10;

export function listEnd({ rows, total, loadsMore, failed, hasMore }: ListFacts): 'loading' | 'failed' | 'end' | null {
  if (loadsMore) return 'loading';
  if (!rows) return null;
  if (failed) return 'failed';
  return !hasMore && total > LONG_LIST ? 'end' : null;
}
