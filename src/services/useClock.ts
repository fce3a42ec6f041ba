import { useFocusEffect } from 'expo-router';
import { useState } from 'react';
import { whenBack } from './whenBack';

const EVERY_MS = 60_000;

/** What changes without the app's doing, such as the time: read when the screen comes into sight, and every minute. */
export function useClock<Value extends string | number | boolean>(read: () => Value): Value {
  const [value, setValue] = useState(read);
  useFocusEffect(() => {
    const again = () => setValue(() => read());
    again();
    const timer = setInterval(again, EVERY_MS);
    const stopLooking = whenBack(again);
    return () => {
      clearInterval(timer);
      stopLooking();
    };
  });
  return value;
}
