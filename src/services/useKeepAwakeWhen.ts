import { useEffect } from 'react';
import { keepAwake, letSleep } from '@/platform/keepAwake';

/** Keeps the display on while `on` is true and the component is mounted. */
export function useKeepAwakeWhen(on: boolean, tag: string): void {
  useEffect(() => {
    if (!on) return;
    keepAwake(tag);
    return () => letSleep(tag);
  }, [on, tag]);
}
