import { useEffect } from 'react';
import { keepAwake, letSleep } from '@/platform/keepAwake';

/** Keeps the screen lit while `on` holds and the calling screen is there. Each tag holds for itself. */
export function useKeepAwakeWhen(on: boolean, tag: string): void {
  useEffect(() => {
    if (!on) return;
    keepAwake(tag);
    return () => letSleep(tag);
  }, [on, tag]);
}
