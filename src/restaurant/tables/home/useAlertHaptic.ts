import { useEffect, useRef } from 'react';
import { haptic } from '@/ui/uiKit';
import type { TableAlert } from '../../core/tableAlerts';

export const alertKey = ({ code, kind }: TableAlert): string => `${code}|${kind}`;

/** Shakes the phone when a table begins to need somebody. What already stood there when the screen opened is no news. */
export function useAlertHaptic(alerts: readonly TableAlert[]): void {
  const known = useRef<ReadonlySet<string> | null>(null);
  useEffect(() => {
    const keys = alerts.map(alertKey);
    const before = known.current;
    if (before && keys.some((key) => !before.has(key))) haptic.warning();
    known.current = new Set(keys);
  }, [alerts]);
}
