import { useEffect, useState } from 'react';

/** The present time in milliseconds, renewed when `on` begins and every interval while it lasts. */
export function useTicker(on: boolean, intervalMs = 1000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!on) return;
    setNow(Date.now());
    const timer = setInterval(() => setNow(Date.now()), intervalMs);
    return () => clearInterval(timer);
  }, [on, intervalMs]);
  return now;
}
