import { addDays, type DateRange, MAX_RANGE_DAYS } from '@/api/businessDays';

/** A range while its days are being tapped. */
export interface RangeDraft {
  start: string;
  end: string | null;
}

export const draftOf = ({ from, to }: DateRange): RangeDraft => ({ start: from, end: from === to ? null : to });

export const rangeOf = ({ start, end }: RangeDraft): DateRange => ({ from: start, to: end ?? start });

/** The first tap sets the first day and the second tap the last. A third one begins anew. */
export function pickDay(draft: RangeDraft, day: string): RangeDraft {
  if (draft.end !== null || day < draft.start) return { start: day, end: null };
  return day === draft.start ? draft : { start: draft.start, end: day };
}

/** No range reaches into the future or gets longer than the server answers. */
export function canPick({ start, end }: RangeDraft, day: string, today: string): boolean {
  return day <= today && (end !== null || day <= addDays(start, MAX_RANGE_DAYS - 1));
}
