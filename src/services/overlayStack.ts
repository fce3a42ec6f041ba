interface Overlay {
  close: () => void;
}

/** Open sheets, pickers and modes, oldest first. The back button closes the newest. */
const overlays: Overlay[] = [];

/** Gives back what takes the overlay off again, wherever it stands by then. */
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
    // An overlay that cannot close must not keep the back button for itself.
  }
  return true;
}
