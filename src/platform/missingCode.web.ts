/** The errors of a file that did not arrive, and of one in whose place the start page came, as after a new version. */
const isMissingCode = ({ name, message }: Error) =>
  name === 'AsyncRequireError' || message.includes('did not finish registering');

/**
 * Code that failed to load stays missing until the page is reloaded. This reloads it as soon as the server can be
 * reached. Returns false for other errors.
 */
export function fetchMissingCode(error: Error): boolean {
  if (!isMissingCode(error)) return false;
  fetch(window.location.href).then(
    () => window.location.reload(),
    () => {},
  );
  return true;
}
