/** The phone's bundle has the code of every screen. */
export const fetchMissingCode = (_error: Error): boolean => false;
