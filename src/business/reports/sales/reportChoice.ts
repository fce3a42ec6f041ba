import { useState } from 'react';
import { type DateRange, presetRange, type RangePreset } from '@/api/businessDays';
import type { TopItemsSort } from '@/api/records/business';

export interface ReportChoice {
  preset: RangePreset;
  custom: DateRange | null;
  sort: TopItemsSort;
}

/** What the reports last showed, for as long as the app runs: they open with it again. */
const lastReportChoice: ReportChoice = { preset: 'today', custom: null, sort: 'qty' };

const remember = (change: Partial<ReportChoice>) => Object.assign(lastReportChoice, change);

export function useReportChoice() {
  const [choice, setChoice] = useState(() => ({ ...lastReportChoice }));
  const choose = (change: Partial<ReportChoice>) => {
    remember(change);
    setChoice((now) => ({ ...now, ...change }));
  };
  return [choice, choose] as const;
}

/** A custom range stays; the others follow the business day. */
export function chosenRange({ preset, custom }: ReportChoice, today: number): DateRange {
  if (preset === 'custom') return custom ?? presetRange('today', today);
  return presetRange(preset, today);
}
