import { addDays, businessDay, DAY_START_HOUR, formatDay, weekdayShort } from '@/api/businessDays';

const DAYS = 8;

/** The date in Istanbul, which changes at midnight and not with the business day. */
export const istanbulToday = (moment = Date.now()): string => businessDay(moment + DAY_START_HOUR * 3_600_000);

/** The days for which goods may be asked: today and a week from it. */
export const neededDays = (today: string): { day: string; label: string }[] =>
  Array.from({ length: DAYS }, (_, ahead) => {
    const day = addDays(today, ahead);
    return { day, label: ['Bugün', 'Yarın'][ahead] ?? `${formatDay(day)} ${weekdayShort(day)}` };
  });
