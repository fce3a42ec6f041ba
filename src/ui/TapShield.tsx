import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dropTouchClick } from '@/platform/browserTouch';
import { keepFocus } from '@/platform/keepFocus';
import { DOUBLE_TAP_MS } from './doubleTap';

function take(): boolean {
  // The shield may be gone when the finger leaves it.
  dropTouchClick();
  return true;
}

/**
 * Blocks taps on a page or panel that has just opened, so that a double tap or a long press chooses nothing in it.
 * Draw it last. A new `key` starts it again.
 */
export function TapShield() {
  const [up, setUp] = useState(true);
  useEffect(() => {
    dropTouchClick();
    const timer = setTimeout(() => setUp(false), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!up) return null;
  return <View {...keepFocus} aria-hidden onStartShouldSetResponder={take} style={StyleSheet.absoluteFill} />;
}
