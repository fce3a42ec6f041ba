import { useEffect } from 'react';
import { keepAwake, letSleep } from '@/platform/keepAwake';
import { whenBack } from './whenBack';

/** Keeps the display on while `on` is true and the component is mounted. */
export function useKeepAwakeWhen(on: boolean, tag: string): void {
  useEffect(() => {
    if (!on) return;
    keepAwake(tag);
    // A browser lets the display sleep again once its page has been out of sight.
    const stopLooking = whenBack(() => keepAwake(tag));
    return () => {
      stopLooking();
      letSleep(tag);
    };
  }, [on, tag]);
}
