import { appBuild, appVersion } from '@/api/appConfig';
import { formatDate, formatTime } from '@/api/formatters';
import type { Me, TenantCard } from '@/api/records/session';
import type { RunningUpdate } from '@/services/appUpdates';

const SHOWN_OF_ID = 8;

/** Names the installed app and the script bundle that runs in it. */
export function versionLine({ embedded, id, createdAt }: RunningUpdate, overTheAir: boolean): string {
  const app = `Mirelo ${appVersion}${appBuild && ` (${appBuild})`}`;
  if (embedded) return overTheAir ? `${app} · APK sürümü` : app;
  const when = createdAt && `${formatDate(createdAt)} ${formatTime(createdAt)}`;
  return [`${app} · güncelleme`, when, id && `(${id.slice(0, SHOWN_OF_ID)})`].filter(Boolean).join(' ');
}

/** The business that a platform owner has opened, as well as it is known; null when none is open. */
export const tenantName = (me: Me | null, card: TenantCard | null, override: number | null): string | null =>
  me?.tenant?.name || card?.name || (override === null ? null : `İşletme #${override}`);
