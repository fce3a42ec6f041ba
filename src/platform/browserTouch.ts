// Prevents what browsers do on a touch besides the app's own handling. Phones need none of it.

/** Props for views with a long press: no context menu of the browser. */
export const noBrowserMenu: object = {};

/** Swallows the click that a browser sends after a drag or a long press. */
export function dropTouchClick(): void {}
