import type { ViewProps } from 'react-native';

// Prevents what browsers do on a touch besides the app's own handling. Phones need little of it.

/**
 * Props for a view whose long press opens a menu. Screen readers get an action for it; browsers open it with the menu
 * key, Shift+F10 or a right click. Without `open`, only the browser's own menu is suppressed.
 */
export const menuWithoutTouch = (open?: () => void): ViewProps =>
  open ? { accessibilityActions: [{ name: 'menu', label: 'Seçenekler' }], onAccessibilityAction: open } : {};

/** Props for views with a long press: no context menu of the browser. */
export const noBrowserMenu = menuWithoutTouch();

/** Whether text can be selected in a row whose long press opens a menu. On a phone one press would do both. */
export const selectsBesideMenu: boolean = false;

/** Swallows the click that a browser sends after a drag or a long press. */
export function dropTouchClick(): void {}
