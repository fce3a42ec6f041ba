// The phone's one bundle holds the code of every screen.

/** Loads the code of screens, given by their route files. */
export async function fetchScreens(_names: readonly string[]): Promise<void> {}

/** Whether the code of a route is there already. */
export const isFetched = (_name: string): boolean => true;

/** The screens that the app's address names. */
export const addressedScreens = (): string[] => [];

/** Loads all other screens while the app is idle, the given ones first. */
export function fetchScreensWhenIdle(_first: readonly string[]): void {}
