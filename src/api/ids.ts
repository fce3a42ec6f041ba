const FORM = 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx';

const random = (below: number) => Math.floor(Math.random() * below);

/**
 * The key of something created on the phone: a retry under the same key makes no
 * second copy, and the server's echo is known by it. Unique, not secret.
 */
export function clientId(): string {
  return FORM.replace(/[xy]/g, (place) => (place === 'x' ? random(16) : 8 + random(4)).toString(16));
}

let lastTempId = 0;

/** The id of an item that the server has not numbered yet: below zero, never given twice in a run. */
export function tempId(): number {
  lastTempId -= 1;
  return lastTempId;
}

export function makeInstallId(): string {
  return clientId().replaceAll('-', '');
}
