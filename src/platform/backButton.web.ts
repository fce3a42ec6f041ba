/** A window that lies over the page closes by itself on this key. */
const isCovered = () => document.querySelector('[aria-modal="true"]') !== null;

/** In a browser the Escape key stands for the back button, in text fields too: they keep the key from the page. */
export function onBackPress(listener: () => boolean): () => void {
  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.isComposing && !isCovered() && listener()) event.preventDefault();
  };
  window.addEventListener('keydown', onKey, true);
  return () => window.removeEventListener('keydown', onKey, true);
}

/** A page cannot close itself: it stays. */
export function closeApp(): void {}
