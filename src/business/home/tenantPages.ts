import { inOneLine, trUpper } from '@/api/formatters';
import type { PlatformTenant } from '@/api/records/business';

/** Number, short name and plan, as far as there are any. */
export const tenantMeta = ({ id, slug, plan }: PlatformTenant): string =>
  inOneLine(`#${id}`, slug, plan && trUpper(plan[0]!) + plan.slice(1));

/** What the server is asked for. People type a number as the list shows it, "#12"; the server knows it without "#". */
export const tenantTerm = (typed: string): string => typed.trim().replace(/^#(?=\d+$)/, '');

interface ListFacts {
  rows: number;
  total: number;
  loadsMore: boolean;
  failed: boolean;
  hasMore: boolean;
}

/** A shorter list is seen whole, so nobody has to be told that it has ended. */
const LONG_LIST = 10;

export function listEnd({ rows, total, loadsMore, failed, hasMore }: ListFacts): 'loading' | 'failed' | 'end' | null {
  if (loadsMore) return 'loading';
  if (!rows) return null;
  if (failed) return 'failed';
  return !hasMore && total > LONG_LIST ? 'end' : null;
}
