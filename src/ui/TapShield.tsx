import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dropTouchClick } from '@/platform/browserTouch';
import { keepFocus } from '@/platform/keepFocus';

/** The longest time between the two taps of a double tap. */
const SHIELD_MS = 300;

const take = () => true;

/**
 * Blocks taps on a page or panel that has just opened, so that a double tap or a long press chooses nothing in it.
 * Draw it last. A new `key` starts it again.
 */
export function TapShield() {
  const [up, setUp] = useState(true);
  useEffect(() => {
    dropTouchClick();
    const timer = setTimeout(() => setUp(false), SHIELD_MS);
    return () => clearTimeout(timer);
  }, []);
  if (!up) return null;
  return <View {...keepFocus} aria-hidden onStartShouldSetResponder={take} style={StyleSheet.absoluteFill} />;
}
