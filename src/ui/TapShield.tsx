import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dropTouchClick } from '@/platform/browserTouch';
import { keepFocus } from '@/platform/keepFocus';

/** As long as the second tap of a double tap may take. */
const SHIELD_MS = 300;

const take = () => true;

/**
 * Lies over what has just opened, drawn last: whoever opened it by a double tap or a long press has chosen nothing in
 * it yet. A new `key` puts it up again.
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
