import { useEffect } from 'react';

/** Stands in for the opening animation: it is over at once. */
export function AnimatedSplash({ onFinish }: { onFinish: () => void }) {
  useEffect(onFinish, []);
  return null;
}
