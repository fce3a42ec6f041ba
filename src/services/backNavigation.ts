import { type Href, router, useIsFocused, useNavigation } from 'expo-router';
import { use, useEffect, useEffectEvent, useState } from 'react';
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

/**
 * For an answer that may come late: leaves this screen, and no other one that a call or a notice has opened over it. Then
 * this one is left as soon as it is back in front, or its form could be sent again.
 */
export function useBackFromHere(): () => void {
  const navigation = useNavigation();
  const isInFront = useIsFocused();
  const [isDone, setDone] = useState(false);
  useEffect(() => {
    if (isDone && isInFront) safeBack();
  }, [isDone, isInFront]);
  return () => {
    if (navigation.isFocused()) safeBack();
    else setDone(true);
  };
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
