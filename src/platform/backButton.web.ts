/**
 * Modal windows, which lie beside the app, handle the Escape key themselves. A screen that looks like a panel lies in
 * the app.
 */
const isCovered = () => document.querySelector('body > :not(#root) [aria-modal="true"]') !== null;

/** The Escape key stands for the back button. Captured, because text fields stop the event. */
export function onBackPress(listener: () => boolean): () => void {
  let isHandled = false;
  const onDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    isHandled = !event.isComposing && !isCovered() && listener();
    if (isHandled) event.preventDefault();
  };
  // Windows close when the key comes up: one that this press has opened would not stay.
  const onUp = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && isHandled) event.stopImmediatePropagation();
    isHandled = false;
  };
  window.addEventListener('keydown', onDown, true);
  window.addEventListener('keyup', onUp, true);
  return () => {
    window.removeEventListener('keydown', onDown, true);
    window.removeEventListener('keyup', onUp, true);
  };
}

/** A page cannot close itself. */
export function closeApp(): void {}

export function leaveField(): boolean {
  const field = document.activeElement;
  if (!(field instanceof HTMLElement) || !field.matches('input, textarea')) return false;
  field.blur();
  return true;
}
