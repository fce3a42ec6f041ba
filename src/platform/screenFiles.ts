// The phone's one bundle holds the code of every screen.

/** Makes sure that screens can be drawn at once. They are named by their route files. */
export async function fetchScreens(_names: readonly string[]): Promise<void> {}

/** The screens that the app's address names. */
export const addressedScreens = (): string[] => [];

/** Fetches all other screens while nothing else happens, the given ones first. */
export function fetchScreensInCalm(_first: readonly string[]): void {}
