import { useEffect, useState } from 'react';
import { DOUBLE_TAP_MS } from '@/ui/doubleTap';
import { IconButton, type IconButtonProps } from '@/ui/uiKit';

/** A button that replaces another one at the same place. It ignores the second tap of a double tap. */
export function SwappedButton(props: IconButtonProps) {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return <IconButton size={44} style={{ opacity: 1 }} disabled={!ready} {...props} />;
}
