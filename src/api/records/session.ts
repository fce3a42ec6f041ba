/** Who is signed in, where, and on which devices. */

export type Role = 'super-admin' | 'admin' | 'cashier' | 'kitchen' | 'staff' | 'viewer' | 'personal';

export interface User {
  id: number;
  name: string;
  email: string;
  role: Role;
  /** The role in Turkish words. */
  role_label: string;
  branch_id: number | null;
  /** Owner of the whole platform, who may open any tenant. */
  platform_owner: boolean;
  two_factor: boolean;
}

export interface TenantBrand {
  /** Colours as "#" and six hexadecimal digits. */
  primary: string;
  accent: string;
  shades: Record<string, string>;
}

export interface Tenant {
  id: number;
  name: string;
  slug: string;
  logo: string | null;
  sector: string;
  plan: string;
  brand: TenantBrand;
}

/** The short card of a tenant that a platform owner has opened. */
export interface TenantCard {
  id: number;
  name: string;
  slug: string;
  logo_url: string | null;
  initials: string;
  primary_color: string | null;
}

export interface Branch {
  id: number;
  name: string;
  code: string;
}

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

export type AccountType = 'personal' | 'business' | 'platform';

export interface Account {
  type: AccountType;
  email_verified: boolean;
  /** Deletion is offered unless this is false. */
  deletable?: boolean;
  created_at: string;
}

export interface Me {
  user: User;
  /** Null for a personal account, and for a platform owner who has not opened a tenant. */
  tenant: Tenant | null;
  /** Null for users who see every branch. */
  branch: Branch | null;
  permissions: Permissions;
  modules: Modules;
  features: Partial<Record<ServerFeature, boolean>>;
  /** Unread conversations and message requests at the time of the answer. */
  chat: { unread: number; requests: number };
  server_time: string;
  account?: Account;
}

/** What the server says about the newest installation package. */
export interface ServerAppBlock {
  min_version?: string;
  latest_version?: string;
  latest_code?: number | null;
  apk_url?: string | null;
  apk_sha256?: string | null;
  apk_size?: number | null;
  changelog?: string | null;
  mandatory?: boolean;
  download_url?: string | null;
}

export interface ServerConfig {
  /** Another kind of server answers without it. */
  api?: { version?: string; server_time?: string };
  server?: { name?: string; url?: string };
  app?: ServerAppBlock;
  features?: {
    calls?: boolean;
    push?: boolean;
    realtime?: boolean;
    two_factor?: boolean;
    /** New users may sign up. */
    signup?: boolean;
  };
  support?: { email?: string; handle?: string };
  /** Addresses of the legal pages; each may be absent or empty. */
  legal?: { kvkk?: string; privacy?: string; cookies?: string; terms?: string };
}

/** This phone, as it presents itself at sign-in. */
export interface DeviceInfo {
  name: string;
  platform: 'android';
  app_version: string;
}

/** One signed-in device of the account. */
export interface DeviceSession {
  id: number;
  name: string;
  /** "android", "ios" or another client's kind. */
  platform: string;
  app_version?: string | null;
  created_at: string;
  last_used_at?: string | null;
  last_ip?: string | null;
  /** The session of this phone's token. */
  current: boolean;
}

export type LoginResult =
  | { kind: '2fa'; challenge: string; expires_in: number }
  | { kind: 'ok'; token: string; me: Me; session: DeviceSession };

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

export interface PushRegistration {
  active: boolean;
}

export interface PushTestResult {
  /** False when nothing was sent. */
  ok: boolean;
  message: string;
}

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
