import { type RefObject, useEffect, useRef } from 'react';

/** Tells a timer or an answer that comes late whether its screen is still there. */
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
