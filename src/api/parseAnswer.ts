const PHONE_FILE = /^(?:file|content):/i;

/** A quick test before the slow reviver. Also matches letters written as \u codes. */
const MAY_NAME_PHONE_FILES = /"(?:file|content):|\\u00[2-7]/i;

const withoutPhoneFiles = (key: string, value: unknown) =>
  (key === 'url' || key === 'local_uri') && typeof value === 'string' && PHONE_FILE.test(value) ? '' : value;

/**
 * Parses an answer. Addresses of files on the phone are removed: otherwise a foreign record could make the app open
 * and share private files.
 */
export const parseAnswer = (text: string): unknown =>
  JSON.parse(text, MAY_NAME_PHONE_FILES.test(text) ? withoutPhoneFiles : undefined);
