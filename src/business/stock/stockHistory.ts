import type { StockItem, StockItemDetail, StockMovement } from '@/api/records/operations';
import type { Attempt } from '@/api/serverClock';
import { nextQuantity, type StockOp, sameQuantity } from './stockRules';

export interface StockWriteInput {
  branch: number;
  /** The item as the screen holds it. */
  item: StockItem;
  op: StockOp;
  /** What was entered: the counted quantity, or what came or went. */
  quantity: number;
  /** Only movements have one. */
  reason?: string;
  /** The movements that the user had seen when the sheet was opened. */
  seen?: readonly number[];
  /** The write takes another one back. */
  undo?: boolean;
}

export interface StockWrite {
  input: StockWriteInput;
  /** The item as it was shown before. */
  prev: StockItem;
  /** The movements that the app knew before. */
  known: readonly number[];
}

export interface Saved {
  /** The item as the server answered it. */
  server: StockItem;
  movement: StockMovement | null;
  changed: boolean;
}

export type StockWriteResult = StockWrite & Saved;

/** Some servers write what leaves the shelf as a negative quantity. */
const sameSize = (a: number, b: number): boolean => sameQuantity(Math.abs(a), Math.abs(b));

/** Looks in the item's record for a write whose answer got lost. */
export function findSaved(
  { item, movements }: StockItemDetail,
  { input: { op, quantity, reason = '' }, prev, known }: StockWrite,
  sent: Attempt,
  me: string | undefined,
): Saved | null {
  const mine = movements.filter((one) => !known.includes(one.id) && one.user === me && sent.made(one));
  if (op === 'count') {
    if (!sameQuantity(item.quantity, quantity)) return null;
    const movement = sameQuantity(prev.quantity, quantity)
      ? undefined
      : mine.find((one) => one.direction === null && sameQuantity(one.balance, quantity));
    return { server: item, movement: movement ?? null, changed: movement !== undefined };
  }
  const direction = op === 'in' ? 'in' : 'out';
  const movement = mine.find(
    (one) => one.direction === direction && sameSize(one.quantity, quantity) && (one.note ?? '').includes(reason),
  );
  return movement ? { server: item, movement, changed: true } : null;
}

/** The movements after and before this one. */
function around(
  movements: StockMovement[],
  own: StockMovement | null,
): [newer: StockMovement[], older: StockMovement[]] {
  const index = movements.findIndex(({ id }) => id === own?.id);
  return index < 0 ? [[], []] : [movements.slice(0, index), movements.slice(index + 1)];
}

/** A count by somebody else that this one has replaced, although its author had not seen it on the screen. */
export function replacedCount({ prev, movement }: StockWriteResult, { movements }: StockItemDetail) {
  const [, older] = around(movements, movement);
  const seen = older.findIndex(({ balance }) => sameQuantity(balance, prev.quantity));
  return older.slice(0, Math.max(0, seen)).find(({ direction }) => direction === null);
}

/** What lay on the shelf before the write. The screen may have shown something older. */
function quantityBefore({ prev, server, movement }: StockWriteResult, older: StockMovement[]): number {
  const last = older[0]?.balance ?? prev.quantity;
  const fits = (before: number) => sameSize(server.quantity - before, movement?.quantity ?? 0);
  return !fits(last) && fits(prev.quantity) ? prev.quantity : last;
}

/**
 * The write that takes back this one and nothing of what others have done since. Null when there is nothing to take
 * back, "recounted" when a newer count has already replaced it.
 */
export function undoOf(
  done: StockWriteResult,
  now: StockItemDetail,
): Pick<StockWriteInput, 'op' | 'quantity'> | 'recounted' | null {
  const { input, server, movement, changed } = done;
  if (!changed) return null;
  const [newer, older] = around(now.movements, movement);
  if (newer.some(({ direction }) => direction === null)) return 'recounted';

  const before = quantityBefore(done, older);
  switch (input.op) {
    case 'count':
      return { op: 'count', quantity: nextQuantity(now.item.quantity + before, 'out', server.quantity) };
    case 'in':
      return { op: 'out', quantity: input.quantity };
    default: {
      // A shelf that became empty may have held less than was taken.
      const taken = server.quantity > 0 ? input.quantity : Math.min(input.quantity, before);
      return taken > 0 ? { op: 'in', quantity: taken } : null;
    }
  }
}
