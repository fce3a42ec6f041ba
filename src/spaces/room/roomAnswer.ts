// Every change to a room's answer that the phone keeps. Refreshes, polls and the answers to the user's own actions
// arrive in any order; each is taken in by one of these functions.
import type { RoomView, SpaceMessage } from '@/api/records/spaces';

interface HeldMessage extends SpaceMessage {
  /** It came as the answer to its own sending: older messages of others may still be missing. */
  early?: true;
}

const byId = (a: SpaceMessage, b: SpaceMessage) => a.id - b.id;

/** The newest message that a refresh or a poll has brought, or 0. What comes after it is still to be asked for. */
export const knownUpTo = ({ messages }: RoomView): number =>
  messages.findLast((message: HeldMessage) => !message.early)?.id ?? 0;

/** What has changed on the phone since `before`, by id. */
function changedSince(before: readonly SpaceMessage[] = [], now: readonly SpaceMessage[] = []) {
  const old = new Set(before);
  return new Map(now.filter((message) => !old.has(message)).map((message) => [message.id, message]));
}

/**
 * The room after a refresh. `before` is what the phone held when the request left: whatever has changed since then is
 * newer than the answer.
 */
export function refreshed(answer: RoomView, before: RoomView | undefined, now: RoomView | undefined): RoomView {
  const changed = changedSince(before?.messages, now?.messages);
  const polls = changedSince(before?.polls, now?.polls);
  const latest = (message: SpaceMessage) => changed.get(message.id) ?? message;
  const messages = answer.messages.map(latest);
  const view = {
    ...answer,
    messages,
    polls: answer.polls.map((poll) => polls.get(poll.id) ?? poll),
    parent: answer.parent && now?.parent && now.parent !== before?.parent ? now.parent : answer.parent,
  };
  // A gallery has an order of its own, and no polls that could have brought something new.
  if (answer.room.format === 'gallery' && !answer.parent) return view;
  const listed = new Set([...answer.messages, ...(before?.messages ?? [])].map(({ id }) => id));
  const [first] = answer.messages;
  // An answer holds the newest messages only. Those before them stay, unless some between the two are missing.
  const oldest = answer.has_more && first && now && knownUpTo(now) >= first.id ? first.id : 0;
  const kept = (now?.messages ?? []).filter(({ id }) => id < oldest || (changed.has(id) && !listed.has(id)));
  return kept.length ? { ...view, messages: [...kept, ...messages].sort(byId) } : view;
}

/** The room after a poll. Without new messages nothing changes. `before` as in `refreshed`. */
export function withNews(now: RoomView, news: RoomView, before: RoomView = now): RoomView {
  if (!news.messages.length) return now;
  const polls = changedSince(before.polls, now.polls);
  const held = new Map(now.messages.map((message) => [message.id, message]));
  for (const message of news.messages) {
    const { early: _, ...known }: HeldMessage = held.get(message.id) ?? message;
    held.set(message.id, known);
  }
  return {
    ...now,
    messages: [...held.values()].sort(byId),
    polls: news.polls.map((poll) => polls.get(poll.id) ?? poll),
    here_count: news.here_count,
  };
}

/** The room with a message that the server has just taken. */
export function withSent(now: RoomView, message: SpaceMessage): RoomView {
  if (now.messages.some(({ id }) => id === message.id)) return now;
  const sent: HeldMessage = { ...message, early: true };
  return { ...now, messages: [...now.messages, sent].sort(byId) };
}

/** The room with a message as it is after a vote or a reaction, wherever it is shown. */
export function withChanged(now: RoomView, message: SpaceMessage): RoomView {
  const change = (held: HeldMessage): HeldMessage =>
    held.id === message.id ? { ...message, ...(held.early && { early: true }) } : held;
  return {
    ...now,
    messages: now.messages.map(change),
    polls: now.polls.map(change),
    parent: now.parent && change(now.parent),
  };
}

/** The room without a message that was deleted. */
export function withoutMessage(now: RoomView, gone: number): RoomView {
  const stays = ({ id }: SpaceMessage) => id !== gone;
  const { messages, polls, parent } = now;
  return {
    ...now,
    messages: messages.filter(stays),
    polls: polls.filter(stays),
    parent: parent && stays(parent) ? parent : null,
  };
}

/** Says the same as another message, though their ids differ. */
const sameWords = (a: SpaceMessage, b: SpaceMessage): boolean =>
  a.kind === b.kind && (a.body ?? '') === (b.body ?? '') && a.voice?.duration_ms === b.voice?.duration_ms;

/** The server's copy of an own message that was sent after `since`, unless it is the copy of another one. */
export const findSent = (
  messages: readonly SpaceMessage[],
  sent: SpaceMessage,
  since: number,
  taken: ReadonlySet<number>,
): SpaceMessage | undefined =>
  messages.find((message) => message.mine && message.id > since && !taken.has(message.id) && sameWords(message, sent));
