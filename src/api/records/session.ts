/** Who is signed in, where, and on which devices. */

import { isRecord } from '../errors';
import {
  asFlag,
  asLine,
  asNumber,
  asText,
  type Field,
  flag,
  id,
  line,
  needed,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  type Reader,
  record,
  table,
  text,
  textOrNull,
} from './core';

const role = oneOf('super-admin', 'admin', 'cashier', 'kitchen', 'staff', 'viewer', 'personal');
export type Role = Read<typeof role>;

const accountType = oneOf('personal', 'business', 'platform');
export type AccountType = Read<typeof accountType>;

export const branch = record({ id, name: line, code: text });
export type Branch = Read<typeof branch>;

export type PermissionKey =
  | 'chat'
  | 'sales'
  | 'waiter_calls'
  | 'loyalty'
  | 'switch_branch'
  | 'support_inbox'
  | 'badges_admin'
  | 'calls'
  | 'dashboard'
  | 'stock'
  | 'material_requests'
  | 'reports'
  | 'stock_write'
  | 'material_requests_create'
  | 'material_requests_manage'
  | 'table_calls'
  | 'staff_plan'
  | 'attendance'
  | 'campaigns'
  | 'loyalty_lookup'
  | 'kio'
  | 'menu'
  | 'waiter'
  | 'kitchen'
  | 'shift_notes'
  | 'value_report'
  | 'menu_import'
  | 'suspicious'
  | 'personal_groups';

/** A server sends the permissions it knows; an absent one is not the same as a refused one. */
export type Permissions = Partial<Record<PermissionKey, boolean>>;

export type ModuleKey =
  | 'pos'
  | 'stocks'
  | 'material_requests'
  | 'queues'
  | 'employees'
  | 'transactions'
  | 'products'
  | 'branches'
  | 'qr_menu'
  | 'kds'
  | 'shifts';

/** The tenant's module switches: an absent one counts as on. */
export type Modules = Partial<Record<ModuleKey, boolean>>;

export type ServerFeature = 'calls' | 'push' | 'realtime';

/** The short card of a tenant that a platform owner has opened. */
export const tenantCard = record({
  id,
  name: line,
  slug: text,
  logo_url: textOrNull,
  initials: text,
  primary_color: textOrNull,
});
export type TenantCard = Read<typeof tenantCard>;

const account = record({
  type: needed(accountType),
  email_verified: flag,
  /** Deletion is offered unless this is false. */
  deletable: asFlag,
  created_at: text,
});
export type Account = Read<typeof account>;

const tenantBrand = record({
  /** Colours as "#" and six hexadecimal digits. */
  primary: text,
  accent: text,
  shades: table(asText),
});

const tenant = record({
  id,
  name: line,
  slug: text,
  logo: textOrNull,
  sector: text,
  plan: text,
  brand: part(tenantBrand),
});
export type Tenant = Read<typeof tenant>;

const user = record({
  id,
  name: line,
  email: text,
  role: or(role, 'viewer'),
  /** The role in Turkish words. */
  role_label: text,
  branch_id: numberOrNull,
  /** Owner of the whole platform, who may open any tenant. */
  platform_owner: flag,
  two_factor: flag,
});
export type User = Read<typeof user>;

export const me = record({
  user: needed(user),
  /** Null for a personal account, and for a platform owner who has not opened a tenant. */
  tenant: orNull(tenant),
  /** Null for users who see every branch. */
  branch: orNull(branch),
  permissions: table(asFlag) as Field<Permissions>,
  modules: table(asFlag) as Field<Modules>,
  features: table(asFlag) as Field<Partial<Record<ServerFeature, boolean>>>,
  /** Unread conversations and message requests at the time of the answer. */
  chat: part(record({ unread: number, requests: number })),
  server_time: text,
  account,
});
export type Me = Read<typeof me>;

/** What the server says about the newest installation package. */
const serverApp = record({
  min_version: asText,
  latest_version: asText,
  latest_code: orAbsent(asNumber),
  apk_url: orAbsent(asText),
  apk_sha256: orAbsent(asText),
  apk_size: orAbsent(asNumber),
  changelog: orAbsent(asText),
  mandatory: asFlag,
  download_url: orAbsent(asText),
});
export type ServerAppBlock = Read<typeof serverApp>;

/** Other kinds of servers send only parts of it. */
export const serverConfig = record({
  /** Another kind of server answers without it. */
  api: record({ version: asText, server_time: asText }),
  server: record({ name: asLine, url: asText }),
  app: serverApp,
  features: record({
    calls: asFlag,
    push: asFlag,
    realtime: asFlag,
    two_factor: asFlag,
    /** New users may sign up. */
    signup: asFlag,
  }),
  support: record({ email: asText, handle: asText }),
  /** Addresses of the legal pages; each may be absent or empty. */
  legal: record({ kvkk: asText, privacy: asText, cookies: asText, terms: asText }),
});
export type ServerConfig = Read<typeof serverConfig>;

/** This phone, as it presents itself at sign-in. */
export interface DeviceInfo {
  name: string;
  platform: 'android';
  app_version: string;
}

/** One signed-in device of the account. */
export const deviceSession = record({
  id,
  name: line,
  /** "android", "ios" or another client's kind. */
  platform: text,
  app_version: orAbsent(asText),
  created_at: text,
  last_used_at: orAbsent(asText),
  last_ip: orAbsent(asText),
  /** The session of this phone's token. */
  current: flag,
});
export type DeviceSession = Read<typeof deviceSession>;

export interface RegistrationInput {
  email: string;
  password: string;
  password_confirmation: string;
  accept_terms: true;
  name?: string;
  username?: string;
}

/** Registration also tells the server which installation it comes from. */
export interface RegistrationDevice extends DeviceInfo {
  device_id?: string;
}

export const pushRegistration = record({ active: flag });
export type PushRegistration = Read<typeof pushRegistration>;

export const pushTestResult = record({
  /** False when nothing was sent. */
  ok: flag,
  message: text,
});
export type PushTestResult = Read<typeof pushTestResult>;

const challenge = record({
  kind: () => '2fa' as const,
  challenge: needed(asText),
  expires_in: number,
});

const signedIn = record({
  kind: () => 'ok' as const,
  token: needed(asText),
  me: needed(me),
  // Nothing reads it, so a missing one must not prevent the sign-in.
  session: (value) => deviceSession(value) ?? deviceSession({ id: 0 })!,
});

export type LoginResult = Read<typeof challenge> | Read<typeof signedIn>;

/** The server answers with one of two records. */
export const loginAnswer: Reader<LoginResult> = (value) =>
  isRecord(value) && asFlag(value.two_factor_required) ? challenge(value) : signedIn(value);

export interface SignInOperations {
  /** Gives null when something other than the app's server answers with nothing. */
  config(): Promise<ServerConfig | null>;
  login(email: string, password: string, device: DeviceInfo): Promise<LoginResult>;
  verifyTwoFactor(challenge: string, code: string): Promise<LoginResult>;
  register(input: RegistrationInput, device: RegistrationDevice): Promise<LoginResult>;
  deleteAccount(password: string): Promise<void>;
  logout(): Promise<void>;
  me(): Promise<Me>;
  sessions(): Promise<DeviceSession[]>;
  revokeSession(sessionId: number): Promise<void>;
}

export interface PushOperations {
  registerPush(token: string, appVersion: string): Promise<PushRegistration>;
  unregisterPush(token?: string | null): Promise<void>;
  testPush(): Promise<PushTestResult>;
}
