import { use, useSyncExternalStore } from 'react';
import { ScreenInFront } from './screenInFront';

interface Overlay {
  close: () => void;
  /** On which it was opened. */
  screen: string | undefined;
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

const isOn = (screen: string | undefined) => (overlay: Overlay) =>
  screen === undefined || overlay.screen === undefined || overlay.screen === screen;

/** Returns the function that removes the overlay. */
export function pushOverlay(close: () => void, screen?: string): () => void {
  const overlay: Overlay = { close, screen };
  overlays.push(overlay);
  changed();
  return () => {
    const at = overlays.indexOf(overlay);
    if (at === -1) return;
    overlays.splice(at, 1);
    changed();
  };
}

/** Without a screen, on any. */
export const hasOverlay = (screen?: string): boolean => overlays.some(isOn(screen));

/** Whether the screen in front has one. */
export function useHasOverlay(): boolean {
  const screen = use(ScreenInFront);
  return useSyncExternalStore(subscribe, () => hasOverlay(screen));
}

export function closeTopOverlay(screen?: string): boolean {
  const top = overlays.findLast(isOn(screen));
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
