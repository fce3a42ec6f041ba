import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage } from '@/api/errors';
import { formatQty } from '@/api/formatters';
import type { StockItem, StockItemDetail, StockMoveType } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { invalidateBiz } from '../core/bizRoutes';
import { isAnyBusy, isStockBusy, setBusy, stockBusyStore } from './stockBusy';
import { cachedItem, cachedMovements, holdAnswers, patchCaches, refreshLists } from './stockCache';
import {
  findSaved,
  replacedCount,
  type Saved,
  type StockWrite,
  type StockWriteInput,
  type StockWriteResult,
  undoOf,
} from './stockHistory';
import { nextQuantity, sameQuantity, stockStatusOf } from './stockRules';
import { FAILED_TITLES, forgetUnsaved, keepUnsaved, SAVED_TITLES, takeSaved } from './unsaved';

/** The reason of movements that take others back. */
const UNDO_REASON = 'Geri alındı';
const UNDO_FAILED = 'Geri alınamadı';
const UNDO_MS = 6000;

type Task = Promise<StockWriteResult | null>;

interface Pending extends StockWrite {
  /** The item as it is shown until the answer comes. */
  shown: StockItem;
  /** Finds the write in the item's record, once its answer has got lost. */
  look?: (record: StockItemDetail) => Saved | null;
}

export const saveCount = (branch: number, item: StockItem, quantity: number): void =>
  void write({ branch, item, op: 'count', quantity });

/** Takes the item's record as it was when the user opened the sheet. */
export const saveMovement = (
  { branch, item, movements }: StockItemDetail,
  op: StockMoveType,
  quantity: number,
  reason: string,
): void => void write({ branch: branch.id, item, op, quantity, reason, seen: movements.map(({ id }) => id) });

/** Shows the new quantity at once and saves it. Null while the item's last write is under way. */
function write(input: StockWriteInput): Task | null {
  const { branch, op, quantity, undo: takesBack = false } = input;
  // The lists may have been fetched anew while the sheet was open.
  const prev = cachedItem(branch, input.item.id) ?? input.item;
  if (isStockBusy(stockBusyStore.getState().keys, branch, prev.id)) {
    toast.info('Kayıt sürüyor', 'Bu ürün için önceki kayıt bitince yeniden deneyin.');
    return null;
  }
  const next = nextQuantity(prev.quantity, op, quantity);
  const shown = {
    ...prev,
    quantity: next,
    status: stockStatusOf(next, prev.min),
    updated_at: new Date().toISOString(),
  };
  const isOutdated = holdAnswers(prev.id);
  patchCaches(branch, prev, shown);
  setBusy(branch, prev.id, true);
  haptic.success();

  const known = cachedMovements(branch, prev.id).map(({ id }) => id);
  const task = save({ input, prev, shown, known }, isOutdated);
  const result = formatQty(next, prev.unit);
  const change = `${prev.name}: ${formatQty(prev.quantity)} → ${result}`;
  if (takesBack) toast.success(UNDO_REASON, change);
  else if (op === 'count' && sameQuantity(next, prev.quantity)) {
    toast.success(SAVED_TITLES.count, `${prev.name}: miktar değişmedi (${result})`);
  } else {
    offerUndo(task, { kind: 'success', title: SAVED_TITLES[op], body: change });
    if (op === 'count') void task.then((done) => done && tellOfReplaced(task, done));
  }
  return task;
}

async function save(pending: Pending, isOutdated: () => boolean): Task {
  const { input, prev, shown } = pending;
  const { branch, op, quantity, undo: takesBack = false } = input;
  let changed: string[] = [];
  try {
    const saved = await sendWrite(pending);
    patchCaches(branch, shown, saved.server, saved.movement);
    forgetUnsaved(branch, prev.id);
    changed = ['stock', 'stock-item', 'inbox', 'summary'];
    return { input, prev, known: pending.known, ...saved };
  } catch (error) {
    patchCaches(branch, shown, prev);
    if (!takesBack) keepUnsaved(branch, prev.id, { op, quantity, look: pending.look });
    haptic.error();
    toast.error(takesBack ? UNDO_FAILED : FAILED_TITLES[op], errorMessage(error));
    if (mayHaveChanged(error)) changed = ['stock', 'stock-item'];
    else if (isOutdated()) changed = ['stock'];
    return null;
  } finally {
    setBusy(branch, prev.id, false);
    refreshWhenCalm(changed);
  }
}

/** The item is gone or closed to the user, or nobody knows whether the server has saved the write. */
function mayHaveChanged(error: unknown): boolean {
  const status = error instanceof ApiError ? error.status : 0;
  return status === 403 || status === 404 || status < 400 || status >= 500;
}

/** What has to be fetched again, by the first word of its key. */
const due = new Set<string>();

/** Fetches once the last write has ended: an earlier answer would show old quantities of what is still being saved. */
function refreshWhenCalm(words: string[]): void {
  for (const word of words) due.add(word);
  if (isAnyBusy()) return;
  if (due.delete('stock')) refreshLists();
  invalidateBiz(...due);
  due.clear();
}

/** A movement that was sent twice would be booked twice: without an answer, the item's history tells what happened. */
function sendWrite(pending: Pending): Promise<Saved> {
  const { input, prev, shown, known } = pending;
  const { branch, op, quantity, reason = '', seen = known } = input;
  const { id } = prev;
  return sendOnce({
    key: ['stock', branch, id, op, quantity, reason].join(),
    before: () => pending,
    async send() {
      if (op === 'count') {
        const { item, ...answer } = await getApi().stockCount(id, { branch, quantity: shown.quantity });
        return { server: item, ...answer };
      }
      const move = { branch, type: op, quantity, ...(reason.trim() && { reason: reason.trim() }) };
      const { item, movement } = await getApi().stockMove(id, move);
      return { server: item, movement, changed: true };
    },
    async find(first, sent) {
      // After a movement that the user has seen, the same entry is another one.
      const attempt = { ...first, known: [...first.known, ...seen] };
      pending.look = (record) => findSaved(record, attempt, sent, useSession.getState().me?.user.name);
      const saved = pending.look(await getApi().stockItem(id, branch));
      // The cached quantity held the first attempt already, and the notice has added the same amount once more.
      if (saved && first !== pending && !sameQuantity(saved.server.quantity, shown.quantity)) tellArrived(input, prev);
      return saved;
    },
  });
}

/** Reads an item with its history, and tells when that holds what could not be saved. */
export async function readItem(id: number, branch: number | null): Promise<StockItemDetail> {
  const record = await getApi().stockItem(id, branch);
  const saved = takeSaved(record);
  if (saved) tellArrived(saved, record.item);
  return record;
}

function tellArrived({ op, quantity }: Pick<StockWriteInput, 'op' | 'quantity'>, { name, unit }: StockItem): void {
  const amount = formatQty(quantity, unit);
  toast.success(SAVED_TITLES[op], `${name}: ${amount} yine de ulaşmış, yeniden girmeyin.`);
}

// Undo -----------------------------------------------------------------------

const undone = new WeakSet<Task>();

const offerUndo = (task: Task, notice: { kind: 'success' | 'info'; title: string; body: string }): void =>
  toast.show({ ...notice, duration: UNDO_MS, action: { label: 'Geri al', onPress: () => void undo(task) } });

async function undo(task: Task): Promise<void> {
  if (undone.has(task)) return;
  undone.add(task);
  const done = await task;
  if (!done?.changed) return;
  const { branch } = done.input;
  try {
    // Others may have counted or moved the same item meanwhile.
    const now = await getApi().stockItem(done.prev.id, branch);
    patchCaches(branch, cachedItem(branch, now.item.id) ?? now.item, now.item);
    const step = undoOf(done, now);
    if (step === 'recounted') {
      toast.info(
        UNDO_FAILED,
        `${now.item.name} sizden sonra yeniden sayıldı: ${formatQty(now.item.quantity, now.item.unit)}`,
      );
    } else if (step) {
      write({ ...step, branch, item: now.item, reason: UNDO_REASON, undo: true });
    }
  } catch (error) {
    haptic.error();
    toast.error(UNDO_FAILED, errorMessage(error));
  }
}

/** Two people may count the same shelf at once. The last count holds, but the other one does not go without a word. */
async function tellOfReplaced(task: Task, done: StockWriteResult): Promise<void> {
  const { input, prev, server, movement } = done;
  if (!movement) return;
  // A failure is not worth a notice: the count is saved, and the item's history shows the other one.
  const record = await getApi()
    .stockItem(prev.id, input.branch)
    .catch(() => null);
  if (!record || undone.has(task)) return;

  const other = replacedCount(done, record);
  if (!other) return;
  const [theirs, mine] = [other.balance, server.quantity].map((quantity) => formatQty(quantity, prev.unit));
  offerUndo(task, {
    kind: 'info',
    title: 'Bu ürün az önce de sayıldı',
    body: `${prev.name}: ${other.user ?? 'Başka biri'} ${theirs} saymıştı, artık ${mine}.`,
  });
}
