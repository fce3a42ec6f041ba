import { type Href, router } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { currentHome } from '@/api/accountHooks';
import { pushOverlay } from './overlayStack';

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
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (visible) return pushOverlay(() => close());
  }, [visible]);
}
