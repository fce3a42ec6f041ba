/** Lets go of what gestures know of one another, when their component is gone. A phone does so by itself. */
export function forgetGestures(_tags: readonly number[]): void {}
