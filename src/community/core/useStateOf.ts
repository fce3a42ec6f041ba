import { useState } from 'react';

/**
 * State of one item. Lists hand their rows on from item to item, and with another one it begins anew; a `key` would do
 * the same, but build the row again from the ground.
 */
export function useStateOf<Value>(id: number, initial: Value): [Value, (value: Value) => void] {
  const [held, setHeld] = useState({ id, value: initial });
  return [held.id === id ? held.value : initial, (value) => setHeld({ id, value })];
}
