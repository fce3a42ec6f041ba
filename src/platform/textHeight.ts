/** On the phone a field of several lines grows by itself. */
export function fitToText(_field: unknown): void {}
