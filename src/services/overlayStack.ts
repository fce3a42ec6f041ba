import { useSyncExternalStore } from 'react';

interface Overlay {
  close: () => void;
}

/** Open sheets, pickers and modes, oldest first. The back button closes the newest. */
const overlays: Overlay[] = [];
const listeners = new Set<() => void>();

function changed(): void {
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Returns the function that removes the overlay. */
export function pushOverlay(close: () => void): () => void {
  const overlay: Overlay = { close };
  overlays.push(overlay);
  changed();
  return () => {
    const at = overlays.indexOf(overlay);
    if (at === -1) return;
    overlays.splice(at, 1);
    changed();
  };
}

export const hasOverlay = (): boolean => overlays.length > 0;

export const useHasOverlay = (): boolean => useSyncExternalStore(subscribe, hasOverlay);

export function closeTopOverlay(): boolean {
  const top = overlays.pop();
  if (!top) return false;
  changed();
  try {
    top.close();
  } catch {
    // Remove the overlay even if it fails to close, or the back button would be stuck.
  }
  return true;
}
