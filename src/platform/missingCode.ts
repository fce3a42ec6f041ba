/** A phone has the code of every screen: there is never any to fetch. */
export const fetchMissingCode = (_error: Error): boolean => false;
