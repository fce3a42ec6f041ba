import { safeBack } from '@/services/backNavigation';

/** A backdrop and a drag that end together must not leave two screens. */
const GAP_MS = 600;

let closedAt = Number.NEGATIVE_INFINITY;

export function closeOnce(): void {
  const now = Date.now();
  if (now - closedAt < GAP_MS) return;
  closedAt = now;
  safeBack();
}
