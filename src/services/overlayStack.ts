import { use, useSyncExternalStore } from 'react';
import { PathInFront } from './screenInFront';

interface Overlay {
  close: () => void;
  /** Of the screen on which it was opened. */
  path: string | undefined;
}

/** Open sheets, pickers and modes, oldest first. The back button closes the newest of the screen in front. */
const overlays: Overlay[] = [];
const listeners = new Set<() => void>();

function changed(): void {
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

const isOn = (path: string | undefined) => (overlay: Overlay) =>
  path === undefined || overlay.path === undefined || overlay.path === path;

/** Returns the function that removes the overlay. */
export function pushOverlay(close: () => void, path?: string): () => void {
  const overlay: Overlay = { close, path };
  overlays.push(overlay);
  changed();
  return () => {
    const at = overlays.indexOf(overlay);
    if (at === -1) return;
    overlays.splice(at, 1);
    changed();
  };
}

/** Without a path, on any screen. */
export const hasOverlay = (path?: string): boolean => overlays.some(isOn(path));

/** Whether the screen in front has one. */
export function useHasOverlay(): boolean {
  const path = use(PathInFront);
  return useSyncExternalStore(subscribe, () => hasOverlay(path));
}

export function closeTopOverlay(path?: string): boolean {
  const top = overlays.findLast(isOn(path));
  if (!top) return false;
  overlays.splice(overlays.indexOf(top), 1);
  changed();
  try {
    top.close();
  } catch {
    // Remove the overlay even if it fails to close, or the back button would be stuck.
  }
  return true;
}
