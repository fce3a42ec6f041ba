import type { Message } from '@/api/records/chat';

/** Only this phone has it: it is being sent, it failed, or its id is a temporary one. */
export const isLocal = ({ id, pending }: Message): boolean => id < 0 || Boolean(pending);

/**
 * The message on its way out that has this key. One that the server has confirmed keeps its key, but is no longer the
 * phone's to change.
 */
export const isOutgoing = (message: Message, clientId: string): boolean =>
  isLocal(message) && message.client_id === clientId;

/** The place behind the last message that the server has. Local messages stand at the end, and are few. */
function confirmedEnd(messages: readonly Message[]): number {
  let end = messages.length;
  while (end > 0 && isLocal(messages[end - 1]!)) end -= 1;
  return end;
}

/** The largest id that the server has given; 0 when it has given none. */
export const highestConfirmedId = (messages: readonly Message[]): number =>
  messages[confirmedEnd(messages) - 1]?.id ?? 0;

/** Where a message of the server stands in a thread, or -1. */
export function findConfirmed(messages: readonly Message[], id: number, end = confirmedEnd(messages)): number {
  let [from, to] = [0, end];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (messages[middle]!.id < id) from = middle + 1;
    else to = middle;
  }
  return from < end && messages[from]!.id === id ? from : -1;
}

/** Whether two values read from JSON say the same. */
function sameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b || Array.isArray(a) !== Array.isArray(b)) return false;
  const [x, y] = [a as Record<string, unknown>, b as Record<string, unknown>];
  const keys = Object.keys(x);
  return keys.length === Object.keys(y).length && keys.every((key) => key in y && sameValue(x[key], y[key]));
}

/**
 * The server's copy with what the phone knows besides. The client id keeps the row's key, so that the row is not made
 * anew; the file on the phone spares a download; a message that fades out goes on doing so.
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

/** The server's copy, or the very message held when it says nothing new. */
function refreshed(held: Message, message: Message): Message {
  // It fades out as it was, not as what the server leaves in its place.
  if (held.removing && message.deleted) return held;
  const next = withLocalFields(message, held);
  return sameValue(held, next) ? held : next;
}

/** The local message that one of the user's own messages from the server is the echo of. */
function findEchoed(locals: readonly Message[], echo: Message, isHeld: boolean): number {
  // An echo that names its key belongs to that message or to another device: it must not take a stranger's place.
  if (echo.client_uuid) return locals.findIndex(({ client_id }) => client_id === echo.client_uuid);
  if (isHeld) return -1;
  const hasBody = echo.type === 'text' || echo.type === 'sticker';
  return locals.findIndex(
    ({ pending, type, body }) =>
      pending === 'sending' && type === echo.type && (!hasBody || (body ?? '') === (echo.body ?? '')),
  );
}

const byId = (a: Message, b: Message) => a.id - b.id;

/**
 * The one way for the server's messages into a thread. `current` is a thread's list: the server's messages by rising
 * id, then the local ones. With `ownId`, the user's own messages take the place of the local ones they confirm.
 * Messages that say nothing new stay the same objects, and so does the list when there are no others.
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
    const echoed = isOwn ? findEchoed(locals, message, Boolean(held)) : -1;
    const [local] = echoed < 0 ? [] : locals.splice(echoed, 1);
    const next = held ? refreshed(held, message) : local ? withLocalFields(message, local) : message;
    if (place < 0) added.set(message.id, next);
    else if (next !== held) changed.set(place, next);
  }
  if (!changed.size && !added.size && locals.length === current.length - end) return current;

  const confirmed = changed.size || end < current.length ? current.slice(0, end) : current;
  for (const [place, message] of changed) confirmed[place] = message;
  const news = [...added.values()].sort(byId);
  // The usual news belong at the end: then the thread is copied once, and nothing is sorted.
  const isAtEnd = !news.length || !end || news[0]!.id > confirmed[end - 1]!.id;
  return isAtEnd ? confirmed.concat(news, locals) : confirmed.concat(news).sort(byId).concat(locals);
}

/** What of a thread outlives its reload: whatever is not in the newest page because it is newer, or only here. */
export function keepAcrossReload(messages: readonly Message[], page: readonly Message[]): Message[] {
  const upto = highestConfirmedId(page);
  return messages.filter((message) => isLocal(message) || (upto > 0 && message.id > upto));
}

/** A thread's list after its newest page was fetched anew. */
export function reloadMessages(current: Message[], page: readonly Message[], ownId: number | null): Message[] {
  const known = page.map((message) => {
    const held = current[findConfirmed(current, message.id)];
    return held ? refreshed(held, message) : message;
  });
  const next = mergeMessages(keepAcrossReload(current, page), known, ownId);
  const isSame = next.length === current.length && next.every((message, index) => message === current[index]);
  return isSame ? current : next;
}
