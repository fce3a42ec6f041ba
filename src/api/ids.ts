const FORM = 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx';

const random = (below: number) => Math.floor(Math.random() * below);

/**
 * A unique key for something created on the phone. A retry with the same key creates no second copy, and the phone
 * recognizes the server's record by it.
 */
export function clientId(): string {
  return FORM.replace(/[xy]/g, (place) => (place === 'x' ? random(16) : 8 + random(4)).toString(16));
}

let lastTempId = 0;

/** A negative id for an item that the server has not stored yet. */
export function tempId(): number {
  lastTempId -= 1;
  return lastTempId;
}

export function makeInstallId(): string {
  return clientId().replaceAll('-', '');
}
