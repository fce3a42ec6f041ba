/** Modal windows handle this key themselves. */
const isCovered = () => document.querySelector('[aria-modal="true"]') !== null;

/** The Escape key stands for the back button. Captured, because text fields stop the event. */
export function onBackPress(listener: () => boolean): () => void {
  const onKey = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.isComposing && !isCovered() && listener()) event.preventDefault();
  };
  window.addEventListener('keydown', onKey, true);
  return () => window.removeEventListener('keydown', onKey, true);
}

/** A page cannot close itself. */
export function closeApp(): void {}

export function leaveField(): boolean {
  const field = document.activeElement;
  if (!(field instanceof HTMLElement) || !field.matches('input, textarea')) return false;
  field.blur();
  return true;
}
