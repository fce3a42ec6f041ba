import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { pushOverlay } from '@/services/overlayStack';

/** While `isOn`, every press of the back button asks instead of leaving the screen. */
export function useBackGuard(isOn: boolean, ask: () => void): void {
  const onBack = useEffectEvent(ask);
  // Above this screen the button belongs to the pickers.
  const isGuarded = useIsFocused() && isOn;
  useEffect(() => {
    if (!isGuarded) return;
    let remove = () => {};
    const guard = () => {
      // Each press takes the entry away.
      remove = pushOverlay(() => {
        guard();
        onBack();
      });
    };
    guard();
    return () => remove();
  }, [isGuarded]);
}
