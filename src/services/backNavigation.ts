import { type Href, router } from 'expo-router';
import { use, useEffect, useEffectEvent } from 'react';
import { currentHome } from '@/api/accountHooks';
import { pushOverlay } from './overlayStack';
import { ScreenInFront } from './screenInFront';

/** Goes back, or home when the screen was opened without history. */
export function safeBack(): void {
  try {
    if (router.canGoBack()) router.back();
    else router.replace(currentHome() as Href);
  } catch {
    // The router is not mounted yet.
  }
}

/** While `visible`, the back button runs `onClose` instead of leaving the screen. */
export function useBackOverlay(visible: boolean, onClose: () => void): void {
  const screen = use(ScreenInFront);
  const close = useEffectEvent(onClose);
  const open = useEffectEvent(() => pushOverlay(() => close(), screen));
  useEffect(() => {
    if (visible) return open();
  }, [visible]);
}
