import { isPersonal } from '@/api/accountRules';
import { ApiError } from '@/api/errors';
import type { Me, ModuleKey, PermissionKey } from '@/api/records/session';

export const NO_ACCESS = Object.freeze({
  /** The server knows the business permission set; without it no business section opens. */
  v11: false,
  /** A platform owner who has not opened a tenant. */
  needsTenant: false,
  reports: false,
  stock: false,
  stockWrite: false,
  materialRequests: false,
  mrCreate: false,
  tableCalls: false,
  staff: false,
  campaigns: false,
  loyaltyLookup: false,
  kio: false,
  menu: false,
  waiter: false,
  kitchen: false,
  shiftNotes: false,
  valueReport: false,
  menuImport: false,
  inbox: false,
});

/** What the signed-in account may open in the business part of the app. */
export type BizAccess = Record<keyof typeof NO_ACCESS, boolean>;

/** A server with the business permissions always sends at least one of these. */
const V11_KEYS: readonly PermissionKey[] = [
  'reports',
  'stock_write',
  'material_requests_create',
  'material_requests_manage',
  'table_calls',
  'staff_plan',
  'attendance',
  'campaigns',
  'loyalty_lookup',
  'suspicious',
];

function serverHasV11(me: Me | null | undefined): boolean {
  const permissions = me?.permissions;
  return !!permissions && V11_KEYS.some((key) => typeof permissions[key] === 'boolean');
}

export function bizAccess(me: Me | null | undefined): BizAccess {
  if (!me) return { ...NO_ACCESS };
  const v11 = serverHasV11(me);
  if (isPersonal(me)) return { ...NO_ACCESS, v11 };
  const needsTenant = me.user.platform_owner === true && !me.tenant;
  if (!v11) return { ...NO_ACCESS, needsTenant };
  if (needsTenant) return { ...NO_ACCESS, v11, needsTenant, inbox: true };

  const granted = (key: PermissionKey) => me.permissions[key] === true;
  // A missing or null switch counts as on.
  const on = (key: ModuleKey) => me.modules?.[key] !== false;

  const reports = granted('reports') && on('pos');
  const stock = granted('stock') && on('stocks');
  const materialRequests = granted('material_requests') && on('material_requests');
  return {
    v11,
    needsTenant,
    reports,
    stock,
    stockWrite: stock && granted('stock_write'),
    materialRequests,
    mrCreate: materialRequests && granted('material_requests_create'),
    tableCalls: granted('table_calls') && on('pos'),
    staff: (granted('staff_plan') && on('shifts')) || (granted('attendance') && on('employees')) || reports,
    campaigns: granted('campaigns') && on('pos'),
    loyaltyLookup: granted('loyalty_lookup') && on('pos'),
    kio: granted('kio'),
    menu: granted('menu'),
    waiter: granted('waiter') && on('pos'),
    kitchen: granted('kitchen') && on('queues'),
    shiftNotes: granted('shift_notes') && on('pos'),
    valueReport: granted('value_report') && on('pos'),
    menuImport: granted('menu_import'),
    inbox: true,
  };
}

/** Whether the server answered 404: it is too old, or the record was deleted. */
export function isEndpointMissing(error: unknown): error is ApiError {
  return error instanceof ApiError && error.status === 404;
}

export function isForbidden(error: unknown): error is ApiError {
  return error instanceof ApiError && error.status === 403;
}

export function isTenantRequiredError(error: unknown): error is ApiError {
  return error instanceof ApiError && error.code === 'tenant_required';
}
