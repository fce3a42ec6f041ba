import type { Message, MessagePin, Presence, ThreadEvents } from '@/api/records/chat';
import { findConfirmed, isLocal, mergeMessages } from './mergeMessages';
import { hideQuotes } from './quotes';
import { withoutIds } from './threadRules';
import type { ThreadState } from './threadState';

const sameItems = <T>(a: readonly T[], b: readonly T[]): boolean =>
  a === b || (a.length === b.length && a.every((one, index) => one === b[index]));

const samePresence = (a: Presence | null, b: Presence | null): boolean =>
  a === b || (a !== null && b !== null && a.online === b.online && a.last_seen === b.last_seen);

/** The messages left when the history up to an id is cleared. */
export const withoutHistory = (messages: Message[], upto: number): Message[] =>
  messages.filter((message) => isLocal(message) || message.id > upto);

function messagesAfter({ messages: held, hasAfter }: ThreadState, events: ThreadEvents, ownId: number | null) {
  const { messages: fresh = [], removed = [], cleared_upto, changed = [] } = events;
  let messages = held;
  // While an old part is shown, new messages would leave a gap; paging brings them later.
  if (fresh.length && !hasAfter) messages = mergeMessages(messages, fresh, ownId);
  if (removed.length) messages = withoutIds(messages, removed);
  const oldest = messages[0];
  if (cleared_upto && oldest && !isLocal(oldest) && oldest.id <= cleared_upto) {
    messages = withoutHistory(messages, cleared_upto);
  }
  const known = changed.filter(({ id }) => findConfirmed(messages, id) >= 0);
  if (known.length) messages = mergeMessages(messages, known);
  const deleted = changed.filter((one) => one.deleted).map(({ id }) => id);
  return hideQuotes(messages, deleted.concat(removed));
}

/** The thread after an answer of the long poll; the same record when nothing has changed. */
export function applyThreadEvents(thread: ThreadState, events: ThreadEvents, ownId: number | null): ThreadState {
  const { peer_read, peer_delivered, typing, presence } = events;
  const changes = {
    messages: messagesAfter(thread, events, ownId),
    peerRead: events.read_upto ?? (peer_read === undefined ? thread.peerRead : peer_read),
    peerDelivered: events.delivered_upto ?? (peer_delivered === undefined ? thread.peerDelivered : peer_delivered),
    typing: typing && !sameItems(typing, thread.typing) ? typing : thread.typing,
    presence: presence === undefined || samePresence(presence, thread.presence) ? thread.presence : presence,
    gone: thread.gone || events.gone === true,
  } satisfies Partial<ThreadState>;
  const isSame = (Object.keys(changes) as (keyof typeof changes)[]).every((key) => changes[key] === thread[key]);
  return isSame ? thread : { ...thread, ...changes };
}

/** Whether the ids differ from the known pins, in order too. */
export const pinsDiffer = (pins: readonly MessagePin[], ids: readonly number[]): boolean =>
  !sameItems(
    pins.map(({ message_id }) => message_id),
    ids,
  );

/** Sets each message's pinned mark; unchanged messages stay the same objects. */
export function withPins(messages: Message[], pins: readonly MessagePin[]): Message[] {
  const pinned = new Set(pins.map(({ message_id }) => message_id));
  const differs = (message: Message) => message.id > 0 && Boolean(message.pinned) !== pinned.has(message.id);
  if (!messages.some(differs)) return messages;
  return messages.map((message) => (differs(message) ? { ...message, pinned: !message.pinned } : message));
}

/** The message before which the unread divider stands, or null. */
export function firstUnread(page: readonly Message[], unread: number, ownId: number | null): number | null {
  const others = page.filter(({ type, user_id }) => type !== 'system' && user_id !== ownId);
  return others[Math.max(0, others.length - unread)]?.id ?? null;
}
