import { useEffect } from 'react';

/** The opening animation. Until it is drawn, it is over at once. */
export function AnimatedSplash({ onFinish }: { onFinish: () => void }) {
  useEffect(onFinish, []);
  return null;
}
