import { isRecord } from '../errors';
import type {
  Account,
  AccountType,
  Branch,
  DeviceSession,
  LoginResult,
  Me,
  PushRegistration,
  PushTestResult,
  Role,
  ServerConfig,
  Tenant,
  TenantBrand,
  TenantCard,
  User,
} from '../records/session';
import {
  asFlag,
  asLine,
  asNumber,
  asText,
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
  type Reader,
  record,
  table,
  text,
  textOrNull,
} from './core';

const role = oneOf<Role>({ 'super-admin': 1, admin: 1, cashier: 1, kitchen: 1, staff: 1, viewer: 1, personal: 1 });
const accountType = oneOf<AccountType>({ personal: 1, business: 1, platform: 1 });

export const branch = record<Branch>({ id, name: line, code: text });

export const tenantCard = record<TenantCard>({
  id,
  name: line,
  slug: text,
  logo_url: textOrNull,
  initials: text,
  primary_color: textOrNull,
});

export const me = record<Me>({
  user: needed(
    record<User>({
      id,
      name: line,
      email: text,
      role: or(role, 'viewer'),
      role_label: text,
      branch_id: numberOrNull,
      platform_owner: flag,
      two_factor: flag,
    }),
  ),
  tenant: orNull(
    record<Tenant>({
      id,
      name: line,
      slug: text,
      logo: textOrNull,
      sector: text,
      plan: text,
      brand: part(record<TenantBrand>({ primary: text, accent: text, shades: table(asText) })),
    }),
  ),
  branch: orNull(branch),
  permissions: table(asFlag),
  modules: table(asFlag),
  features: table(asFlag),
  chat: part(record<Me['chat']>({ unread: number, requests: number })),
  server_time: text,
  account: record<Account>({
    type: needed(accountType),
    email_verified: flag,
    deletable: asFlag,
    created_at: text,
  }),
});

/** Other kinds of servers send only parts of it. */
export const serverConfig = record<ServerConfig>({
  api: record<NonNullable<ServerConfig['api']>>({ version: asText, server_time: asText }),
  server: record<NonNullable<ServerConfig['server']>>({ name: asLine, url: asText }),
  app: record<NonNullable<ServerConfig['app']>>({
    min_version: asText,
    latest_version: asText,
    latest_code: orAbsent(asNumber),
    apk_url: orAbsent(asText),
    apk_sha256: orAbsent(asText),
    apk_size: orAbsent(asNumber),
    changelog: orAbsent(asText),
    mandatory: asFlag,
    download_url: orAbsent(asText),
  }),
  features: record<NonNullable<ServerConfig['features']>>({
    calls: asFlag,
    push: asFlag,
    realtime: asFlag,
    two_factor: asFlag,
    signup: asFlag,
  }),
  support: record<NonNullable<ServerConfig['support']>>({ email: asText, handle: asText }),
  legal: record<NonNullable<ServerConfig['legal']>>({ kvkk: asText, privacy: asText, cookies: asText, terms: asText }),
});

export const deviceSession = record<DeviceSession>({
  id,
  name: line,
  platform: text,
  app_version: orAbsent(asText),
  created_at: text,
  last_used_at: orAbsent(asText),
  last_ip: orAbsent(asText),
  current: flag,
});

export const pushRegistration = record<PushRegistration>({ active: flag });
export const pushTestResult = record<PushTestResult>({ ok: flag, message: text });

const challenge = record<LoginResult & { kind: '2fa' }>({
  kind: () => '2fa',
  challenge: needed(asText),
  expires_in: number,
});

const signedIn = record<LoginResult & { kind: 'ok' }>({
  kind: () => 'ok',
  token: needed(asText),
  me: needed(me),
  // Nothing reads it, so a missing one must not prevent the sign-in.
  session: (value) => deviceSession(value) ?? deviceSession({ id: 0 })!,
});

/** The server answers with one of two records. */
export const loginAnswer: Reader<LoginResult> = (value) =>
  isRecord(value) && asFlag(value.two_factor_required) ? challenge(value) : signedIn(value);
