import type { RefObject } from 'react';
import { whenMenuGone } from '@/ui/actionSheets';

/** Focuses a field after a delay, once a closing menu is gone. Returns a function that cancels it. */
export function focusSoon(field: RefObject<{ focus(): void } | null>, delayMs: number): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const stop = whenMenuGone(() => {
    timer = setTimeout(() => field.current?.focus(), delayMs);
  });
  return () => {
    stop();
    clearTimeout(timer);
  };
}
