import { ApiError } from '@/api/errors';
import type { BranchRef } from '@/api/records/business';
import type { Role } from '@/api/records/session';
import { invalid, notFound } from '../answering';
import type { DemoContext } from '../demoState';
import { FIRST_BRANCH } from '../personas';
import { branchRef, DEMO_BRANCHES, PERSONAS } from './people';

/** The checks that the operations share: who may ask, and for which branches. */

// Who may ask ----------------------------------------------------------------

const MANAGERS: readonly Role[] = ['super-admin', 'admin'];
export const TILL_ROLES: readonly Role[] = [...MANAGERS, 'cashier'];

export const isManager = ({ role }: DemoContext): boolean => MANAGERS.includes(role);

export function needTenant({ tenantMissing }: DemoContext): void {
  if (tenantMissing) throw invalid('Önce bir işletme seçin.', undefined, 'tenant_required');
}

export const forbidden = (): ApiError => new ApiError('Bu işlem için yetkiniz yok.', 403, 'forbidden');

export function needRole({ role }: DemoContext, roles: readonly Role[]): void {
  if (!roles.includes(role)) throw forbidden();
}

/** Whose name stands beside what is done now. */
export const actorOf = ({ name }: DemoContext): string => name ?? PERSONAS.me;

// Which branches -------------------------------------------------------------

type AskedBranch = number | null | undefined;

const everyBranch = DEMO_BRANCHES.map(({ id }) => id);

/** The only branch that the caller is bound to. */
const boundTo = ({ role, branchId }: DemoContext): number | null => (role === 'super-admin' ? null : branchId);

export function checkBranch(branch: AskedBranch, context: DemoContext): void {
  if (branch == null) return;
  const own = boundTo(context);
  if (!branchRef(branch) || (own !== null && own !== branch)) throw notFound('Aradığınız kayıt bulunamadı.');
}

/** For what exists in one branch at a time. */
export function singleBranch(branch: AskedBranch, context: DemoContext): BranchRef {
  checkBranch(branch, context);
  return branchRef(branch ?? context.branchId ?? FIRST_BRANCH.id)!;
}

/** The branches that an answer covers. */
export function branchesFor(branch: AskedBranch, context: DemoContext): number[] {
  if (branch != null) return [branch];
  const own = boundTo(context);
  return own === null ? everyBranch : [own];
}

// Pages ----------------------------------------------------------------------

/** The cursor is the number of entries before the page. */
export function pageOf<Entry>(
  entries: readonly Entry[],
  { cursor, limit }: { cursor?: string | null; limit?: number },
  usualLimit: number,
): { page: Entry[]; next_cursor: string | null } {
  const start = Number(cursor) || 0;
  const page = entries.slice(start, start + (limit ?? usualLimit));
  const end = start + page.length;
  return { page, next_cursor: end < entries.length ? String(end) : null };
}
