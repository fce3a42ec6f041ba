// Browsers for Android do not tell the phone's name any more, and a package that reads it out of all others is large.
export const deviceManufacturer = (): string | null => null;
export const deviceModel = (): string | null => /iPhone|iPad/.exec(navigator.userAgent)?.[0] ?? null;
