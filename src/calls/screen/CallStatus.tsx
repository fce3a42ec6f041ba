import { useEffect, useState } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { Text } from 'react-native';
import { useCall } from '../core/callStore';
import { statusText } from './callScreenRules';

/** How the call stands; while it runs, for how long. Apart from the screen, for it is drawn every second. */
export function CallStatus({ before = '', style }: { before?: string; style: StyleProp<TextStyle> }) {
  const call = useCall();
  const [now, setNow] = useState(Date.now);
  const isRunning = call.connectedAt !== null && call.phase !== 'ended';
  useEffect(() => {
    if (!isRunning) return;
    setNow(Date.now());
    const clock = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(clock);
  }, [isRunning]);
  return (
    <Text aria-live="polite" style={style}>
      {before + statusText(call, now)}
    </Text>
  );
}
