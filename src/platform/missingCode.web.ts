/**
 * Code that failed to load stays missing until the page is reloaded. This reloads it as soon as the server can be
 * reached. Returns false for other errors.
 */
export function fetchMissingCode(error: Error): boolean {
  if (error.name !== 'AsyncRequireError' || !('request' in error)) return false;
  fetch(String(error.request)).then(
    () => window.location.reload(),
    () => {},
  );
  return true;
}
