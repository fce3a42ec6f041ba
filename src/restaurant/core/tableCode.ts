/** The table that an address names. A dot would change the path of its requests, so it names none. */
export const tableCode = (code: string | undefined): string => (!code || code === '.' || code === '..' ? '' : code);
