import { configuredExtra, configuredVersion, installedBuild, installedVersion } from '@/platform/appFacts';
import { deviceManufacturer, deviceModel } from '@/platform/device';
import { makeInstallId } from './ids';
import type { DeviceInfo } from './records/session';
import { kv } from './storage';

const INSTALL_KEY = 'install.id';
const DEVICE_NAME_MAX = 60;

const extra = configuredExtra();

/** The product's server, set at build time. */
export const DEFAULT_SERVER = String(extra.server ?? '');

/** The product's web site, set at build time. */
export const PRODUCT_SITE = String(extra.site ?? '');

export const appVersion: string = installedVersion() || configuredVersion() || '2.0.0';

export const appBuild: string = installedBuild() || String(extra.versionCode ?? '');

export function deviceInfo(): DeviceInfo {
  const name = [deviceManufacturer(), deviceModel()].filter(Boolean).join(' ').trim();
  return { name: (name || 'Android telefon').slice(0, DEVICE_NAME_MAX), platform: 'android', app_version: appVersion };
}

const HAS_SCHEME = /^https?:\/\//i;

/**
 * A host on this machine or in a private network, with an optional port. Matches the whole host: a public name such as
 * "10.kafe.example" must not get passwords in clear text.
 */
const LOCAL_HOST =
  /^(localhost|(127|10)(\.\d{1,3}){3}|192\.168(\.\d{1,3}){2}|172\.(1[6-9]|2\d|3[01])(\.\d{1,3}){2})(:\d*)?(?=[/?#]|$)/;

/** Normalizes a typed server address; "demo" stays as it is. */
export function normalizeServer(text: string): string {
  const typed = text.trim();
  if (!typed) return DEFAULT_SERVER;
  if (typed.toLowerCase() === 'demo') return 'demo';
  const scheme = LOCAL_HOST.test(typed) ? 'http://' : 'https://';
  const address = HAS_SCHEME.test(typed) ? typed : scheme + typed;
  return address.replace(/\/+$/, '').replace(/\/api\/mobile\/v1$/i, '');
}

/** The id of this installation, created on first use. */
export function installId(): string {
  const kept = kv.getString(INSTALL_KEY);
  if (kept && /^[A-Za-z0-9._-]{8,64}$/.test(kept)) return kept;
  const fresh = makeInstallId();
  kv.set(INSTALL_KEY, fresh);
  return fresh;
}
