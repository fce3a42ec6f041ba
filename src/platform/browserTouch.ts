// What a browser would do of its own besides what the app does with a touch. Phones need none of it.

/** Props that keep the page's menu away from a view whose long press means something else. */
export const noBrowserMenu: object = {};

/** Called during a drag: drops the click with which a browser ends it, so that nothing under the pointer is pressed. */
export function dropDragClick(): void {}
