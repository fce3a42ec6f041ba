import type { ViewProps } from 'react-native';

export const menuWithoutTouch = (open?: () => void) =>
  ({
    onContextMenu(event: { preventDefault(): void; nativeEvent: PointerEvent }) {
      event.preventDefault();
      // On a touch screen the long press has opened the menu already.
      if (event.nativeEvent.pointerType !== 'touch') open?.();
    },
  }) as ViewProps;

export const noBrowserMenu = menuWithoutTouch();

export const selectsBesideMenu: boolean = true;

export function dropTouchClick(): void {
  const drop = (event: MouseEvent) => {
    // Clicks by keyboard and scripts have no pointer.
    if (event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('click', drop, { capture: true, once: true });
  // Stop waiting when the next touch begins, because not every touch ends with a click.
  const keepNext = () => window.removeEventListener('click', drop, { capture: true });
  window.addEventListener('pointerdown', keepNext, { capture: true, once: true });
}
