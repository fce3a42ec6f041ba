// What a browser would do of its own besides what the app does with a touch. Phones need none of it.

/** Props that keep the page's menu away from a view whose long press means something else. */
export const noBrowserMenu: object = {};

/**
 * For a touch that has had its effect before the finger is lifted, by a drag or a long press: a browser would still
 * end it with a click, on whatever lies under the finger by then.
 */
export function dropTouchClick(): void {}
