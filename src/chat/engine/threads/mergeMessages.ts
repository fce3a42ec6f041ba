import { replaceEqualDeep } from '@tanstack/react-query';
import type { Message } from '@/api/records/chat';

/** Only on this phone: being sent, failed, or with a temporary id. */
export const isLocal = ({ id, pending }: Message): boolean => id < 0 || Boolean(pending);

/** The local message with this client id. A confirmed message keeps its client id, but is no longer local. */
export const isOutgoing = (message: Message, clientId: string): boolean =>
  isLocal(message) && message.client_id === clientId;

/** Index after the last confirmed message. The local ones stand at the end, and are few. */
function confirmedEnd(messages: readonly Message[]): number {
  let end = messages.length;
  while (end > 0 && isLocal(messages[end - 1]!)) end -= 1;
  return end;
}

/** The largest server id; 0 when there is none. */
export const highestConfirmedId = (messages: readonly Message[]): number =>
  messages[confirmedEnd(messages) - 1]?.id ?? 0;

/** Index of a confirmed message, or -1. */
export function findConfirmed(messages: readonly Message[], id: number, end = confirmedEnd(messages)): number {
  let [from, to] = [0, end];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (messages[middle]!.id < id) from = middle + 1;
    else to = middle;
  }
  return from < end && messages[from]!.id === id ? from : -1;
}

/**
 * The server's copy with the phone's own fields: the client id (which is the row's key), the local file (which saves a
 * download), and whether the message is fading out.
 */
export function withLocalFields(message: Message, { client_id, local_uri, removing }: Message): Message {
  if (!client_id && !local_uri && !removing) return message;
  return {
    ...message,
    ...(client_id && { client_id }),
    ...(local_uri && { local_uri }),
    ...(removing && message.removing === undefined && { removing }),
  };
}

/** The server's copy, or the same object when nothing has changed. */
function refreshed(held: Message, message: Message): Message {
  // A message fades out with its text, not as "deleted".
  if (held.removing && message.deleted) return held;
  const next = withLocalFields(message, held);
  return replaceEqualDeep(held, next);
}

/** Index of the local message that an own message from the server confirms, or -1. */
function findConfirmedLocal(locals: readonly Message[], message: Message, isKnown: boolean): number {
  // With a client id only an exact match counts: the message may have been sent from another device.
  if (message.client_uuid) return locals.findIndex(({ client_id }) => client_id === message.client_uuid);
  if (isKnown) return -1;
  const hasBody = message.type === 'text' || message.type === 'sticker';
  return locals.findIndex(
    ({ pending, type, body }) =>
      pending === 'sending' && type === message.type && (!hasBody || (body ?? '') === (message.body ?? '')),
  );
}

const byId = (a: Message, b: Message) => a.id - b.id;

/**
 * Merges messages from the server into a thread's list, which holds the confirmed ones by rising id and then the local
 * ones. With `ownId`, own messages replace the local ones that they confirm. Unchanged messages stay the same objects;
 * when nothing has changed, the same list comes back.
 */
export function mergeMessages(
  current: Message[],
  incoming: readonly Message[],
  ownId: number | null = null,
): Message[] {
  const end = confirmedEnd(current);
  const locals = current.slice(end);
  const changed = new Map<number, Message>();
  const added = new Map<number, Message>();

  for (const message of incoming) {
    const place = findConfirmed(current, message.id, end);
    const held = place < 0 ? added.get(message.id) : (changed.get(place) ?? current[place]);
    const isOwn = ownId !== null && message.user_id === ownId;
    const confirms = isOwn ? findConfirmedLocal(locals, message, Boolean(held)) : -1;
    const [local] = confirms < 0 ? [] : locals.splice(confirms, 1);
    const next = held ? refreshed(held, message) : local ? withLocalFields(message, local) : message;
    if (place < 0) added.set(message.id, next);
    else if (next !== held) changed.set(place, next);
  }
  if (!changed.size && !added.size && locals.length === current.length - end) return current;

  const confirmed = changed.size || end < current.length ? current.slice(0, end) : current;
  for (const [place, message] of changed) confirmed[place] = message;
  const fresh = [...added.values()].sort(byId);
  // New messages usually belong at the end: then the list is copied once, and not sorted.
  const isAtEnd = !fresh.length || !end || fresh[0]!.id > confirmed[end - 1]!.id;
  return isAtEnd ? confirmed.concat(fresh, locals) : confirmed.concat(fresh).sort(byId).concat(locals);
}

/** The messages that stay when the newest page is loaded again: local ones, and those newer than the page. */
function keepAcrossReload(messages: readonly Message[], page: readonly Message[]): Message[] {
  const upto = highestConfirmedId(page);
  return messages.filter((message) => isLocal(message) || (upto > 0 && message.id > upto));
}

/** The thread's list after its newest page was loaded again. */
export function reloadMessages(current: Message[], page: readonly Message[], ownId: number | null): Message[] {
  const known = page.map((message) => {
    const held = current[findConfirmed(current, message.id)];
    return held ? refreshed(held, message) : message;
  });
  const next = mergeMessages(keepAcrossReload(current, page), known, ownId);
  const isSame = next.length === current.length && next.every((message, index) => message === current[index]);
  return isSame ? current : next;
}
