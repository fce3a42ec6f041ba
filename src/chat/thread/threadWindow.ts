import type { Message } from '@/api/records/chat';
import type { ThreadItem } from '@/chat/engine/messages/chatListItems';

const sameRow = (a: ThreadItem, b: ThreadItem): boolean => {
  if (a.kind === 'msg' && b.kind === 'msg') {
    return a.m === b.m && a.mine === b.mine && a.first === b.first && a.last === b.last;
  }
  return a.kind === 'day' && b.kind === 'day' ? a.label === b.label : a.kind === b.kind;
};

/** The new rows, with the old object for each unchanged row, so that the list does not render it again. */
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

/** Whether the rows were replaced by another part of the conversation, as after a jump. */
export function isOtherPart(before: readonly ThreadItem[], after: readonly ThreadItem[]): boolean {
  const [first, last] = confirmed(before);
  const [newFirst, newLast] = confirmed(after);
  if (!first || !last || !newFirst || !newLast) return false;
  return newLast.id < first.id || newFirst.id > last.id;
}

/**
 * Leaves out the oldest message until the page before it is loaded. Only then is it known whether a day or a run starts
 * with it, which changes its height.
 */
export function settledRows(items: ThreadItem[], hasBefore: boolean): ThreadItem[] {
  const oldest = hasBefore ? items.findIndex(({ kind }) => kind === 'msg') : -1;
  return oldest < 0 || oldest === items.length - 1 ? items : items.slice(oldest + 1);
}
