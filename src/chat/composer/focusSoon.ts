import type { RefObject } from 'react';
import type { TextInputInstance } from 'react-native';
import { openKeyboard } from '@/platform/keyboard';
import { whenMenuGone } from '@/ui/actionSheets';

/** Focuses a field after a delay, once a closing menu is gone. Returns a function that cancels it. */
export function focusSoon(field: RefObject<TextInputInstance | null>, delayMs: number): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const stop = whenMenuGone(() => {
    timer = setTimeout(() => field.current && openKeyboard(field.current), delayMs);
  });
  return () => {
    stop();
    clearTimeout(timer);
  };
}
