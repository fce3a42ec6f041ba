import { formatDay } from '@/api/businessDays';
import type { Campaign } from '@/api/records/operations';

/** The server numbers the weekdays from 1 for Monday. */
const WEEKDAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'];

const STATUS = new Map([
  ['running', { label: 'Yayında', tone: 'good' }],
  ['scheduled', { label: 'Planlandı', tone: 'info' }],
  ['ended', { label: 'Sona erdi', tone: 'muted' }],
  ['paused', { label: 'Durduruldu', tone: 'warn' }],
]);

export const statusChip = (status: string): { label: string; tone: string } =>
  STATUS.get(status) ?? { label: status, tone: 'zinc' };

/** The weekdays of a campaign: three or more in a row as a span. */
export function daysLabel(days: readonly number[] | null): string {
  const chosen = WEEKDAYS.map((_, index) => days === null || days.includes(index + 1));
  if (chosen.every(Boolean)) return 'Her gün';
  if (!chosen.some(Boolean)) return 'Gün seçilmemiş';
  const runs: string[][] = [];
  for (const [index, name] of WEEKDAYS.entries()) {
    if (!chosen[index]) continue;
    if (chosen[index - 1]) runs.at(-1)!.push(name);
    else runs.push([name]);
  }
  return runs.map((run) => (run.length > 2 ? `${run[0]}–${run.at(-1)}` : run.join(', '))).join(', ');
}

function span(from: string | null, to: string | null, dash: string, [begin, end]: [string, string]): string | null {
  if (from && to) return from + dash + to;
  if (from) return `${begin} ${from}`;
  return to && `${end} ${to}`;
}

/** When a campaign applies: its days and hours, and, where it has them, its first and last day. */
export function scheduleLines({ days, time_from, time_to, starts_on, ends_on }: Campaign): string[] {
  const hours = span(time_from, time_to, '–', ['Başlangıç saati', 'Bitiş saati']);
  const dates = span(starts_on && formatDay(starts_on), ends_on && formatDay(ends_on), ' – ', ['Başlangıç', 'Bitiş']);
  return [`${daysLabel(days)} · ${hours ?? 'Tüm gün'}`, ...(dates ? [dates] : [])];
}

export function branchesLabel(ids: readonly number[] | null, names: ReadonlyMap<number, string>): string {
  if (ids === null) return 'Tüm şubeler';
  return ids.length ? ids.map((id) => names.get(id) ?? `Şube ${id}`).join(', ') : 'Şube seçilmemiş';
}

/** The campaign as the server will have it once it is switched. */
export function switched(campaign: Campaign, active: boolean, today: string): Campaign {
  const { starts_on, ends_on } = campaign;
  const running = ends_on && ends_on < today ? 'ended' : starts_on && starts_on > today ? 'scheduled' : 'running';
  return { ...campaign, active, status: active ? running : 'paused' };
}
