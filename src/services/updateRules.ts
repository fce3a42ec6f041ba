import { PRODUCT_SITE } from '@/api/appConfig';
import type { ServerAppBlock } from '@/api/records/session';

/** A newer build of the app, as the server announces it. */
export interface UpdateInfo {
  /** May be empty. */
  version: string;
  code: number;
  /** The page that explains the update and offers it for download. */
  url: string;
  /** Null when the package cannot be fetched inside the app. */
  apk: { url: string; sha256: string; size: number } | null;
  changelog: string | null;
  mandatory: boolean;
}

export interface OtaExtra {
  message: string;
  mandatory: boolean;
  appVersion: string | null;
  channel: string;
}

const OTA_MESSAGE_MAX = 480;
const OTA_MESSAGE = 'Hata düzeltmeleri ve iyileştirmeler.';

const textOr = <T>(value: unknown, other: T): string | T => (typeof value === 'string' ? value : other);

export function parseBuild(value: unknown): number | null {
  const build = typeof value === 'number' ? value : Number.parseInt(String(value), 10);
  return Number.isFinite(build) && build > 0 ? build : null;
}

function packageOf({ apk_url, apk_sha256, apk_size }: ServerAppBlock): UpdateInfo['apk'] {
  const url = textOr(apk_url, '');
  const sha256 = textOr(apk_sha256, '').toLowerCase();
  const size = typeof apk_size === 'number' ? apk_size : 0;
  return /^https?:\/\/\S+$/i.test(url) && /^[0-9a-f]{64}$/.test(sha256) && size > 0 ? { url, sha256, size } : null;
}

/** The newer build that the server offers, or null. */
export function availableUpdate(
  app: ServerAppBlock | null | undefined,
  running: number | string,
  server: string,
  site: string = PRODUCT_SITE,
): UpdateInfo | null {
  const build = parseBuild(running);
  const code = typeof app?.latest_code === 'number' ? app.latest_code : null;
  if (!app || build === null || code === null || !(code > build)) return null;
  const base = /^https?:\/\//i.test(server) ? server : site;
  return {
    version: textOr(app.latest_version, ''),
    code,
    url: `${base.replace(/\/+$/, '')}/uygulama`,
    apk: packageOf(app),
    changelog: textOr(app.changelog, '').trim() || null,
    mandatory: app.mandatory === true,
  };
}

const recordIn = (value: unknown, key: string): Record<string, unknown> => {
  const inner = (value as Record<string, unknown> | null | undefined)?.[key];
  return inner && typeof inner === 'object' ? (inner as Record<string, unknown>) : {};
};

/** What the manifest of an over-the-air update tells the user. */
export function otaExtra(manifest: unknown): OtaExtra {
  const { message, mandatory, appVersion, channel } = recordIn(recordIn(manifest, 'extra'), 'mirelo');
  return {
    message: textOr(message, '').trim().slice(0, OTA_MESSAGE_MAX) || OTA_MESSAGE,
    mandatory: mandatory === true,
    appVersion: textOr(appVersion, null),
    channel: textOr(channel, 'production'),
  };
}

/** Times in milliseconds; a `last` of 0 means never. */
export const dueForCheck = (last: number, now: number, period: number): boolean => last <= 0 || now - last >= period;

export function progressRatio(received: number, total: number): number | null {
  return total > 0 && received >= 0 ? Math.min(1, received / total) : null;
}
