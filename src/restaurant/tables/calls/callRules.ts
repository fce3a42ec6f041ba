import type { TableCall, TableCallList } from '@/api/records/operations';
import { colors } from '@/ui/theme';

/** Seconds after which a call is late, and much too late. */
const LATE = 120;
const TOO_LATE = 300;

/** The list with the phone's time of its arrival, from which waiting goes on. */
export interface CallList extends TableCallList {
  fetchedAt: number;
}

export const waitingSeconds = ({ waiting_seconds }: TableCall, fetchedAt: number, now: number): number =>
  waiting_seconds + Math.max(0, now - fetchedAt) / 1000;

export const isTooLate = (seconds: number): boolean => seconds > TOO_LATE;

export function waitingColor(seconds: number): string {
  if (isTooLate(seconds)) return colors.danger;
  return seconds > LATE ? colors.warning : colors.textMuted;
}

export const withoutCall = (calls: readonly TableCall[], id: number): TableCall[] =>
  calls.filter((call) => call.id !== id);

/** Puts a call back in its place: the oldest stands first. */
export const withCall = (calls: TableCall[], call: TableCall): TableCall[] =>
  calls.some(({ id }) => id === call.id)
    ? calls
    : [...calls, call].sort((a, b) => (a.created_at < b.created_at ? -1 : Number(a.created_at > b.created_at)));
