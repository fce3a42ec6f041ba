import type { RefObject } from 'react';
import { whenMenuGone } from '@/ui/actionSheets';

/** Opens the keyboard for a field after a delay, and never under a menu that still leaves. Gives back what calls it off. */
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
