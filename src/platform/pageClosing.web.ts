/**
 * Listens for `pagehide` until the returned function removes the same listener.
 */
export function whenPageCloses(act: () => void): () => void {
  window.addEventListener('pagehide', act);
  return () => window.removeEventListener('pagehide', act);
}
