/** In a browser the Escape key stands for the back button. */
export function onBackPress(listener: () => boolean): () => void {
  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented && listener()) event.preventDefault();
  };
  window.addEventListener('keydown', onKey);
  return () => window.removeEventListener('keydown', onKey);
}

/** A page cannot close itself: it stays. */
export function closeApp(): void {}
