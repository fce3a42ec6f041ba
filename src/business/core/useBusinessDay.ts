import { useSyncExternalStore } from 'react';
import { businessDayStart, DAY_MS } from '@/api/businessDays';
import { whenBack } from '@/services/whenBack';

function atNextDay(changed: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(look, businessDayStart() + DAY_MS - Date.now());
  };
  const look = () => {
    changed();
    wait();
  };
  wait();
  const stopLooking = whenBack(look);
  return () => {
    clearTimeout(timer);
    stopLooking();
  };
}

/**
 * The moment at which the current business day began, which changes at 05:00 while the screen stays open. Give it to
 * the calendar's functions: a compiled screen calls one without arguments once, and "Bugün" would stay yesterday.
 */
export const useBusinessDay = (): number => useSyncExternalStore(atNextDay, businessDayStart);
