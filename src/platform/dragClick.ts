/** On the phone a drag ends without a press. */
export function swallowClickOfDrag(): void {}
