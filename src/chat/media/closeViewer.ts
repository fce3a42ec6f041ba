import { safeBack } from '@/services/backNavigation';

/** A swipe and a tap together must not leave two screens. */
const APART_MS = 600;
let closedAt = 0;

/** Tells whether the viewer closes. */
export function closeViewer(): boolean {
  const now = Date.now();
  // By distance: a clock that was set back would otherwise keep the viewer open for long.
  if (Math.abs(now - closedAt) < APART_MS) return false;
  closedAt = now;
  safeBack();
  return true;
}
