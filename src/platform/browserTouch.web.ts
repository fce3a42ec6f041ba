export const noBrowserMenu: object = { onContextMenu: (event: Event) => event.preventDefault() };

export function dropTouchClick(): void {
  const drop = (event: MouseEvent) => {
    // The keyboard and scripts click without a pointer.
    if (event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('click', drop, { capture: true, once: true });
  // Not every touch ends with a click; the next one must not lose its own.
  const keepNext = () => window.removeEventListener('click', drop, { capture: true });
  window.addEventListener('pointerdown', keepNext, { capture: true, once: true });
}
