interface Overlay {
  close: () => void;
}

/** Open sheets, pickers and modes, oldest first. The back button closes the newest. */
const overlays: Overlay[] = [];

/** Returns the function that removes the overlay. */
export function pushOverlay(close: () => void): () => void {
  const overlay: Overlay = { close };
  overlays.push(overlay);
  return () => {
    const at = overlays.indexOf(overlay);
    if (at !== -1) overlays.splice(at, 1);
  };
}

export const hasOverlay = (): boolean => overlays.length > 0;

export function closeTopOverlay(): boolean {
  const top = overlays.pop();
  if (!top) return false;
  try {
    top.close();
  } catch {
    // Remove the overlay even if it fails to close, or the back button would be stuck.
  }
  return true;
}
