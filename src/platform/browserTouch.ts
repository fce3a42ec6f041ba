import type { ViewProps } from 'react-native';

// Prevents what browsers do on a touch besides the app's own handling. Phones need little of it.

/**
 * Props for a view whose long press opens a menu, so that it opens without a finger too: by an action of the screen
 * reader, in a browser by the menu key, Shift+F10 or the right button. Without `open` the browser's own menu stays away.
 */
export const menuWithoutTouch = (open?: () => void): ViewProps =>
  open ? { accessibilityActions: [{ name: 'menu', label: 'Seçenekler' }], onAccessibilityAction: open } : {};

/** Props for views with a long press: no context menu of the browser. */
export const noBrowserMenu = menuWithoutTouch();

/** Swallows the click that a browser sends after a drag or a long press. */
export function dropTouchClick(): void {}
