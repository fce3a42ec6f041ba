import { safeBack } from '@/services/backNavigation';

/** A swipe and a tap at once must not go back twice. */
const APART_MS = 600;
let closedAt = 0;

/** Returns false when the viewer is closing already. */
export function closeViewer(): boolean {
  const now = Date.now();
  // The absolute difference, in case the clock has been set back.
  if (Math.abs(now - closedAt) < APART_MS) return false;
  closedAt = now;
  safeBack();
  return true;
}
