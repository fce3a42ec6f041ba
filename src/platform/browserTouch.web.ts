export const noBrowserMenu: object = { onContextMenu: (event: Event) => event.preventDefault() };

export function dropDragClick(): void {
  const drop = (event: Event) => event.stopPropagation();
  window.addEventListener('click', drop, { capture: true, once: true });
  // A finger's drag ends without a click; the next touch must not lose its own.
  const keepNext = () => window.removeEventListener('click', drop, { capture: true });
  window.addEventListener('pointerdown', keepNext, { capture: true, once: true });
}
