const PHONE_FILE = /^(?:file|content):/i;

/** Finds answers worth a closer look, also where a letter is written as its code. */
const MAY_NAME_PHONE_FILES = /"(?:file|content):|\\u00[2-7]/i;

const withoutPhoneFiles = (key: string, value: unknown) =>
  (key === 'url' || key === 'local_uri') && typeof value === 'string' && PHONE_FILE.test(value) ? '' : value;

/**
 * Reads an answer's JSON. Addresses of files on the phone are dropped from its records: only the phone may name its
 * own files, or a foreign record could make the app open and share private ones.
 */
export const parseAnswer = (text: string): unknown =>
  JSON.parse(text, MAY_NAME_PHONE_FILES.test(text) ? withoutPhoneFiles : undefined);
