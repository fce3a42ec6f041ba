let look = () => {};

/** The shell knows the updates. */
export function provideUpdateCheck(check: () => void): void {
  look = check;
}

/** Looks for a newer app and offers it, also when the user has put it off. */
export const checkForUpdate = (): void => look();
