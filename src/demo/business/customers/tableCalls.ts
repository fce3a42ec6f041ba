/*
 * Keeps the guests' calls of the demo business in biz.calls and lets staff list and answer them.
 * No timer runs: a look through liveCalls first may add a call, then drops the expired ones, and
 * only then picks the caller's branches. Answering removes a call and ends in the same look. Both
 * exported operations check tenant and role before they touch the list.
 */
import type { TableCall, TableCallAnswer, TableCallList } from '@/api/records';
import type { DemoContext } from '../../demoState';
import { branchesFor, checkBranch, needRole, needTenant, TILL_ROLES } from '../callers';
import type { MockBiz } from '../MockBiz';
import { DEMO_BRANCHES } from '../people';

/**
 * The waiting time is left out because it depends on the moment of the look; liveCalls works it
 * out from created_at.
 */
export interface StoredCall extends Omit<TableCall, 'waiting_seconds'> {
  table: string;
}

const SPAWN_MS = 40_000;
const MOST_CALLS = 5;
const EXPIRE_MS = 15 * 60_000;

const TABLES = ['A1', 'A5', '4', '9', 'T2', 'Bahçe 3', '12'];

/**
 * Ids come from biz.callSeq, which must be set before this runs.
 */
export function seedCalls(biz: MockBiz): void {
  const [first, second] = DEMO_BRANCHES as [TableCall['branch'], TableCall['branch']];
  const call = (
    secondsAgo: number,
    branch: TableCall['branch'],
    table: string,
    label: string,
    type: 'waiter' | 'bill',
  ): StoredCall => ({
    id: biz.callSeq++,
    branch,
    table,
    label,
    type,
    payment: type === 'bill' ? 'card' : null,
    created_at: biz.timestamp(secondsAgo / 60),
  });
  biz.calls = [
    call(144, first, 'A3', 'Masa A3', 'waiter'),
    call(66, first, '7', 'Masa 7', 'bill'),
    call(24, second, 'B2', 'Bahçe B2', 'waiter'),
  ];
}

/** Guests call while somebody looks: one at a time, and never more than a few. */
function spawn(biz: MockBiz): void {
  // A full list leaves lastCallSpawn alone, so the next guest calls at the first look after a
  // place is free. However long nobody looked, one look adds one call at most.
  if (biz.now() - biz.lastCallSpawn <= SPAWN_MS || biz.calls.length >= MOST_CALLS) return;
  biz.lastCallSpawn = biz.now();
  const id = biz.callSeq++;
  const table = TABLES[id % TABLES.length]!;
  // Everything follows from the id: 94 gives table 9, a waiter and the second branch; odd ids go
  // to the first.
  const paying = id % 3 === 0;
  biz.calls.push({
    id,
    branch: DEMO_BRANCHES[(id + 1) % 2]!,
    table,
    label: table.startsWith('Bahçe') ? table : `Masa ${table}`,
    type: paying ? 'bill' : 'waiter',
    payment: paying ? 'cash' : null,
    created_at: biz.timestamp(),
  });
}

const age = (biz: MockBiz, call: StoredCall) => biz.now() - Date.parse(call.created_at);

/** The calls that wait now, oldest first. */
export function liveCalls(biz: MockBiz, context: DemoContext, branch: number | null | undefined): TableCall[] {
  spawn(biz);
  // This comes after spawn, so expired calls still count towards the limit during this look. It
  // clears the calls of all branches, not just the caller's.
  biz.calls = biz.calls.filter((call) => age(biz, call) < EXPIRE_MS);
  const branches = branchesFor(branch, context);
  return biz.calls
    .filter((call) => branches.includes(call.branch.id))
    .map((call) => ({ ...call, waiting_seconds: Math.round(age(biz, call) / 1000) }))
    .sort((a, b) => a.created_at.localeCompare(b.created_at));
}

export function tableCalls(biz: MockBiz, branch: number | null, context: DemoContext): TableCallList {
  needTenant(context);
  needRole(context, TILL_ROLES);
  checkBranch(branch, context);
  return { now: biz.timestamp(), enabled: true, calls: liveCalls(biz, context, branch) };
}

/** Somebody goes to the table, or has been there. */
export function tableCallAction(biz: MockBiz, id: number, context: DemoContext): TableCallAnswer {
  needTenant(context);
  needRole(context, TILL_ROLES);
  const answered = biz.calls.find((call) => call.id === id);
  // Without the call its branch is unknown, so there is no list to give; answering twice is no
  // error.
  if (!answered) return { ok: true, calls: [] };
  // The branch is known only once the call is found, and it must be checked before the removal.
  checkBranch(answered.branch.id, context);
  biz.calls = biz.calls.filter((call) => call !== answered);
  return { ok: true, calls: liveCalls(biz, context, answered.branch.id) };
}
