import type { Message } from '@/api/records/chat';
import type { ThreadItem } from '@/chat/engine/messages/chatListItems';

const sameRow = (a: ThreadItem, b: ThreadItem): boolean => {
  if (a.kind === 'msg' && b.kind === 'msg') {
    return a.m === b.m && a.mine === b.mine && a.first === b.first && a.last === b.last;
  }
  return a.kind === 'day' && b.kind === 'day' ? a.label === b.label : a.kind === b.kind;
};

/** The new rows, but the very old record for each row that says the same: the list then leaves it alone. */
export function keepRows(before: readonly ThreadItem[], after: readonly ThreadItem[]): readonly ThreadItem[] {
  const held = new Map(before.map((row) => [row.key, row]));
  return after.map((row) => {
    const old = held.get(row.key);
    return old && sameRow(old, row) ? old : row;
  });
}

const confirmed = (items: readonly ThreadItem[]): [first: Message | undefined, last: Message | undefined] => {
  const isConfirmed = (item: ThreadItem) => item.kind === 'msg' && item.m.id > 0;
  const [first, last] = [items.find(isConfirmed), items.findLast(isConfirmed)];
  return [first?.kind === 'msg' ? first.m : undefined, last?.kind === 'msg' ? last.m : undefined];
};

/** After a jump the list holds another stretch of the conversation, with no message in common. */
export function isOtherStretch(before: readonly ThreadItem[], after: readonly ThreadItem[]): boolean {
  const [first, last] = confirmed(before);
  const [newFirst, newLast] = confirmed(after);
  if (!first || !last || !newFirst || !newLast) return false;
  return newLast.id < first.id || newFirst.id > last.id;
}

/**
 * Whether a day or a run of messages begins with the oldest message held is known only once the page before it is
 * there. Until then the message waits: the row on top would change its height under the reader's eyes.
 */
export function settledRows(items: ThreadItem[], hasBefore: boolean): ThreadItem[] {
  const oldest = hasBefore ? items.findIndex(({ kind }) => kind === 'msg') : -1;
  return oldest < 0 || oldest === items.length - 1 ? items : items.slice(oldest + 1);
}
