import { type RefObject, useEffect, useRef } from 'react';

/** For late timers and answers: says whether the screen still exists. */
export function useMountedRef(): RefObject<boolean> {
  const mounted = useRef(true);
  useEffect(() => {
    mounted.current = true;
    return () => {
      mounted.current = false;
    };
  }, []);
  return mounted;
}
