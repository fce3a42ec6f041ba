/** A browser shows them in frames. */
export const webViewAvailable = (): boolean => true;
