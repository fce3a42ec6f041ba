/**
 * A browser fetches a screen's code when it first opens the screen. Code that did not come stays missing until the page
 * is loaded anew. That has to wait for a connection: without one the app would be gone. False for every other error.
 */
export function fetchMissingCode(error: Error): boolean {
  if (error.name !== 'AsyncRequireError' || !('request' in error)) return false;
  fetch(String(error.request)).then(
    () => window.location.reload(),
    () => {},
  );
  return true;
}
