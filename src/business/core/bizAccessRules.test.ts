/*
 * Checks which business sections an account may open. Each row of a table pairs an account record,
 * built from permissions, module switches and overrides, with the flags that `bizAccess` should
 * turn on, and one test compares the two as sorted lists. A separate test covers the predicates
 * that tell server errors apart.
 */
import { ApiError } from '@/api/errors';
import type { Me, Modules, Permissions } from '@/api/records/session';
import { type BizAccess, bizAccess, isEndpointMissing, isForbidden, isTenantRequiredError } from './bizAccessRules';

/**
 * `changes` is spread last and replaces whole top-level fields, so a changed `account` must be
 * given in full.
 */
function me(permissions: Permissions, modules: Modules = {}, changes: Partial<Me> = {}): Me {
  return {
    user: {
      id: 1,
      name: 'Deniz Kaya',
      email: 'deniz@example.com',
      role: 'staff',
      role_label: 'Personel',
      branch_id: 3,
      platform_owner: false,
      two_factor: false,
    },
    tenant: { id: 5, name: 'Kafe', slug: 'kafe', logo: null, sector: 'cafe', plan: 'pro', brand: {} as never },
    branch: null,
    permissions,
    modules,
    features: {},
    chat: { unread: 0, requests: 0 },
    server_time: '2026-11-05T10:00:00Z',
    account: { type: 'business', email_verified: true, deletable: true, created_at: '2026-01-01T00:00:00Z' },
    ...changes,
  };
}

const owner = (permissions: Permissions) => {
  const record = me(permissions, {}, { tenant: null });
  return { ...record, user: { ...record.user, platform_owner: true }, account: undefined };
};

/**
 * Holds two grants so that its row proves they open nothing on a personal account.
 */
const personal = me(
  { reports: true, kio: true },
  {},
  { account: { type: 'personal', email_verified: true, deletable: true, created_at: '' } },
);

/**
 * Holds each permission that `bizAccess` asks for, so a flag missing from a row is down to a
 * switch or the tenant.
 */
const everything: Permissions = {
  reports: true,
  stock: true,
  stock_write: true,
  material_requests: true,
  material_requests_create: true,
  table_calls: true,
  staff_plan: true,
  attendance: true,
  campaigns: true,
  loyalty_lookup: true,
  kio: true,
  menu: true,
  waiter: true,
  kitchen: true,
  shift_notes: true,
  value_report: true,
  menu_import: true,
};

/**
 * The flags that depend on permissions; rows add `v11`, `needsTenant` and `inbox` themselves.
 */
const ALL =
  'reports stock stockWrite materialRequests mrCreate tableCalls staff campaigns loyaltyLookup kio menu waiter kitchen shiftNotes valueReport menuImport';

/**
 * `open` names the flags expected to be true, in any order. With `pos` off, `staff` survives
 * through `staff_plan` and `attendance`; with `shifts` and `employees` off, it survives through
 * `reports`. Grants for stock, material requests and kio do not make a server v11, since they are
 * not among `V11_KEYS`.
 */
const cases: [what: string, me: Me | null, open: string][] = [
  ['nobody signed in', null, ''],
  ['an older server, whatever it grants', me({ stock: true, material_requests: true, kio: true }), ''],
  ['one new key is enough, refused too', me({ suspicious: false }), 'v11 inbox'],
  ['a key that holds no boolean does not count', me({ reports: null } as never), ''],
  ['every permission, no switches sent', me(everything, undefined as never), `v11 inbox ${ALL}`],
  ['a switch that is null counts as on', me({ reports: true }, { pos: null } as never), 'v11 inbox reports staff'],
  ['only true grants', me({ reports: 1, campaigns: 'yes', attendance: false } as never), 'v11 inbox'],
  [
    'the till switched off',
    me(everything, { pos: false }),
    'v11 inbox stock stockWrite materialRequests mrCreate staff kio menu kitchen menuImport',
  ],
  [
    'the other switches off',
    me(everything, { stocks: false, material_requests: false, queues: false, shifts: false, employees: false }),
    'v11 inbox reports tableCalls staff campaigns loyaltyLookup kio menu waiter shiftNotes valueReport menuImport',
  ],
  [
    'staff needs a switch of its own without reports',
    me({ staff_plan: true, attendance: true }, { shifts: false, employees: false }),
    'v11 inbox',
  ],
  ['staff by attendance alone', me({ attendance: true }, { shifts: false }), 'v11 inbox staff'],
  ['writing needs reading', me({ stock_write: true, material_requests_create: true }), 'v11 inbox'],
  ['a personal account', personal, 'v11'],
  ['a platform owner without a tenant', owner(everything), 'v11 needsTenant inbox'],
  ['the same on an older server', owner({ stock: true }), 'needsTenant'],
];

test.each(cases)('access: %s', (_, record, open) => {
  const access = bizAccess(record);
  const opened = (Object.keys(access) as (keyof BizAccess)[]).filter((flag) => access[flag]);
  // Splitting an empty text gives one empty string; `filter(Boolean)` drops it, so a row with
  // nothing open expects an empty list.
  expect(opened.sort()).toEqual(open.split(' ').filter(Boolean).sort());
  // The 16 flags in `ALL` plus three others: the early returns of `bizAccess` must carry the full
  // set as well.
  expect(Object.keys(access)).toHaveLength(19);
});

test('errors are told apart by status and code, and only server errors count', () => {
  const tests = [isEndpointMissing, isForbidden, isTenantRequiredError];
  const verdicts = (error: unknown) => tests.map((is) => is(error));
  expect(verdicts(new ApiError('', 404))).toEqual([true, false, false]);
  expect(verdicts(new ApiError('', 403))).toEqual([false, true, false]);
  expect(verdicts(new ApiError('', 422, 'tenant_required'))).toEqual([false, false, true]);
  // A plain object with matching fields fails the `instanceof ApiError` check in all three.
  expect(verdicts({ status: 404, code: 'tenant_required' })).toEqual([false, false, false]);
});
