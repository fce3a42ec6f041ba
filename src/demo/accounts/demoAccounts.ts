import { trLower } from '@/api/formatters';
import type { ChatProfile } from '@/api/records/people';
import type { DeviceSession, Me, ModuleKey, PermissionKey, Permissions, Role } from '@/api/records/session';
import { isoTime, notFound } from '../answering';
import { demoState, type PersonalAccount } from '../demoState';
import { MOCK_ME_ID } from '../people/demoPeople';
import { CAFE, CASHIER, CHEF, FIRST_BRANCH, MANAGER, OWNER, PLATFORM_EMAIL, WAITER } from '../personas';
import { findTenant, plainWords } from './demoTenants';

// Rights ---------------------------------------------------------------------

/** Whose the permission is: "o" the owner's, "c" the cashier's, "k" the kitchen's, "s" the staff's, "v" the viewer's. */
const PERMISSIONS: Record<Exclude<PermissionKey, 'personal_groups'>, string> = {
  chat: 'ocksv',
  calls: 'ocksv',
  dashboard: 'ocksv',
  sales: 'oc',
  stock: 'ocksv',
  material_requests: 'ocksv',
  waiter_calls: 'oc',
  loyalty: 'o',
  switch_branch: 'o',
  support_inbox: '',
  badges_admin: '',
  reports: 'oc',
  stock_write: 'ok',
  material_requests_create: 'ocks',
  material_requests_manage: 'o',
  table_calls: 'oc',
  staff_plan: 'ov',
  attendance: 'o',
  campaigns: 'o',
  loyalty_lookup: 'oc',
  suspicious: 'o',
  kio: 'o',
  menu: 'oc',
  waiter: 'oc',
  kitchen: 'ocks',
  shift_notes: 'o',
  value_report: 'o',
  menu_import: 'o',
};

const permissionsOf = (who: string): Permissions =>
  Object.fromEntries(Object.entries(PERMISSIONS).map(([flag, holders]) => [flag, who !== '' && holders.includes(who)]));

const MODULES: ModuleKey[] = [
  'pos',
  'stocks',
  'material_requests',
  'queues',
  'employees',
  'transactions',
  'products',
  'branches',
  'qr_menu',
  'kds',
  'shifts',
];

// Who is signed in -----------------------------------------------------------

const ownerMe: Me = {
  user: {
    id: MOCK_ME_ID,
    name: OWNER.name,
    email: OWNER.email,
    role: 'admin',
    role_label: 'Yönetici',
    branch_id: null,
    platform_owner: false,
    two_factor: false,
  },
  tenant: {
    id: 7,
    name: CAFE.name,
    slug: plainWords(CAFE.name, '-'),
    logo: null,
    sector: 'cafe',
    plan: 'pro',
    brand: { primary: '#7c4dff', accent: '#d946ef', shades: {} },
  },
  branch: null,
  permissions: permissionsOf('o'),
  modules: Object.fromEntries(MODULES.map((module) => [module, true])),
  features: { calls: true, push: true, realtime: true },
  chat: { unread: 5, requests: 1 },
  server_time: isoTime(),
};

/** The accounts that are bound to the first branch. */
const branchRoles: Partial<Record<Role, { name: string; label: string; letter: string }>> = {
  cashier: { name: CASHIER.name, label: 'Kasiyer', letter: 'c' },
  kitchen: { name: CHEF.name, label: 'Mutfak', letter: 'k' },
  staff: { name: WAITER.name, label: 'Personel', letter: 's' },
  viewer: { name: MANAGER.name, label: 'İzleyici', letter: 'v' },
};

export function roleMe(role: Role): Me {
  const bound = branchRoles[role];
  if (!bound) return ownerMe;
  return {
    ...ownerMe,
    user: { ...ownerMe.user, name: bound.name, role, role_label: bound.label, branch_id: FIRST_BRANCH.id },
    branch: { ...FIRST_BRANCH },
    permissions: permissionsOf(bound.letter),
  };
}

export const personalMe = ({ name, email }: PersonalAccount): Me => ({
  ...ownerMe,
  user: { ...ownerMe.user, name, email, role: 'personal', role_label: 'Kişisel hesap' },
  tenant: null,
  permissions: { ...permissionsOf(''), chat: true, calls: true, personal_groups: true },
  modules: {},
  account: { type: 'personal', email_verified: false, deletable: true, created_at: isoTime() },
  chat: { unread: 0, requests: 0 },
});

/** The platform owner, inside the business that they have opened. */
export function platformMe(tenantId: number | null): Me {
  const opened = tenantId === null ? null : findTenant(tenantId);
  if (opened === undefined) throw notFound('İşletme bulunamadı.');
  return {
    ...ownerMe,
    user: {
      id: 1,
      name: 'Mirelo Yönetim',
      email: PLATFORM_EMAIL,
      role: 'super-admin',
      role_label: 'Platform sahibi',
      branch_id: null,
      platform_owner: true,
      two_factor: true,
    },
    tenant: opened && {
      id: opened.id,
      name: opened.name,
      slug: opened.slug,
      logo: null,
      sector: opened.sector ?? '',
      plan: opened.plan ?? '',
      brand: { primary: opened.primary_color ?? '', accent: opened.accent_color ?? '', shades: {} },
    },
    modules: opened ? ownerMe.modules : {},
  };
}

export function currentMe(tenantId: number | null): Me {
  if (demoState.personal) return personalMe(demoState.personal);
  return demoState.platform ? platformMe(tenantId) : roleMe(demoState.role);
}

const ROLE_BY_LOGIN: [prefix: string, role: Role][] = [
  ['kasa', 'cashier'],
  ['mutfak', 'kitchen'],
  ['personel', 'staff'],
  ['izleyici', 'viewer'],
];

export function roleFromEmail(loginName: string): Role {
  const name = trLower(loginName.trim());
  return ROLE_BY_LOGIN.find(([prefix]) => name.startsWith(prefix))?.[1] ?? 'admin';
}

export function newSession(appVersion: string): DeviceSession {
  const now = isoTime();
  return {
    id: 1,
    name: 'Bu telefon',
    platform: 'android',
    app_version: appVersion,
    created_at: now,
    last_used_at: now,
    last_ip: null,
    current: true,
  };
}

// Chat profiles --------------------------------------------------------------

export const businessProfile = (): ChatProfile => ({
  id: MOCK_ME_ID,
  name: OWNER.name,
  username: OWNER.username,
  confirmed: true,
  next_rename: null,
  avatar: null,
  bio: `${CAFE.name} · kurucu`,
  about_visibility: 'everyone',
  allow_requests: 'everyone',
  show_business: true,
  show_last_seen: true,
  business: CAFE.name,
  platform: false,
  display_name: OWNER.firstName,
  badges: [],
  suspended: false,
  warning: null,
  blocked: [],
  read_receipts: true,
  kio_opt_in: false,
  nick_only: false,
  real_name: OWNER.name,
});

/** A personal account without a username is shown under one made from its name. */
export const usernameOf = ({ username, name }: PersonalAccount): string =>
  username ?? (plainWords(name, '.').slice(0, 24) || 'yeni.kullanici');

/** What a personal account changes in the profile; the other settings stay as they are. */
export const personalProfile = (account: PersonalAccount): Partial<ChatProfile> => {
  const username = usernameOf(account);
  return {
    name: account.name,
    username,
    confirmed: account.username !== null && !account.fresh,
    next_rename: null,
    avatar: null,
    bio: '',
    business: null,
    show_business: false,
    badges: [],
    about_visibility: 'everyone',
    allow_requests: 'everyone',
    blocked: [],
    warning: null,
    display_name: null,
    nick_only: account.name === username,
    real_name: account.name,
  };
};
