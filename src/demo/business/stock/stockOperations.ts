import { ApiError } from '@/api/errors';
import { searchKey, trCompare } from '@/api/formatters';
import type {
  ProductHit,
  StockCountAnswer,
  StockCountInput,
  StockItem,
  StockItemDetail,
  StockMoveAnswer,
  StockMoveInput,
  StockMovement,
  StockPage,
  StockQuery,
  StockStatus,
} from '@/api/records';
import type { BranchRef } from '@/api/records/business';
import type { Role } from '@/api/records/session';
import { notFound } from '../../answering';
import type { DemoContext } from '../../demoState';
import { actorOf, needRole, needTenant, pageOf, singleBranch } from '../callers';
import type { MockBiz } from '../MockBiz';
import type { DemoProduct } from './products';
import { quantity4, type StockRow, stockKey } from './stockSeeds';

const STOCK_WRITERS: readonly Role[] = ['super-admin', 'admin', 'kitchen'];

const MAX_COUNT = 99_999_999;
const MAX_MOVE = 1_000_000;
/** Two counts nearer to one another than this are the same. */
const SAME = 0.00001;

// Reading --------------------------------------------------------------------

const rowOf = (biz: MockBiz, branch: number, product: DemoProduct): StockRow =>
  biz.stockRows.get(stockKey(branch, product.id))!;

const statusOf = (qty: number, min: number): StockStatus => {
  if (qty <= 0) return 'out';
  return min > 0 && qty <= min ? 'low' : 'ok';
};

function stockItemOf(biz: MockBiz, branch: number, product: DemoProduct): StockItem {
  const { id, name, unit, category, min } = product;
  const { qty, updated } = rowOf(biz, branch, product);
  return {
    id,
    name,
    unit,
    category,
    quantity: qty,
    min,
    status: statusOf(qty, min),
    tracked: min > 0,
    updated_at: updated,
  };
}

/** Every product of the branch as the list shows it, in the order of the shelf. */
export const shelfOf = (biz: MockBiz, branch: number): StockItem[] =>
  biz.products.map((product) => stockItemOf(biz, branch, product));

export const isAlert = ({ tracked, status }: StockItem): boolean => tracked && status !== 'ok';

const byName = (a: { name: string }, b: { name: string }) => trCompare(a.name, b.name);

/** The products that a typed name or a scanned barcode means. */
function matching(biz: MockBiz, typed: string | undefined): (product: Pick<DemoProduct, 'id' | 'name'>) => boolean {
  const query = searchKey((typed ?? '').trim());
  return ({ id, name }) => !query || searchKey(name).includes(query) || findProduct(biz, id)?.barcode === query;
}

function passes(item: StockItem, filter: string | undefined): boolean {
  if (filter === 'alert') return isAlert(item);
  return filter === 'low' || filter === 'out' ? item.status === filter : true;
}

export function stock(biz: MockBiz, query: StockQuery, context: DemoContext): StockPage {
  needTenant(context);
  const branch = singleBranch(query.branch, context);
  const shelf = shelfOf(biz, branch.id).sort(byName);
  const filtered = (filter: string | undefined) => shelf.filter((item) => passes(item, filter));
  const { page, next_cursor } = pageOf(filtered(query.filter).filter(matching(biz, query.q)), query, 50);
  return {
    branch,
    counts: {
      all: shelf.length,
      low: filtered('low').length,
      out: filtered('out').length,
      alert: filtered('alert').length,
    },
    items: page,
    next_cursor,
  };
}

export const findProduct = (biz: MockBiz, id: number): DemoProduct | undefined =>
  biz.products.find((product) => product.id === id);

function productOf(biz: MockBiz, id: number): DemoProduct {
  const product = findProduct(biz, id);
  if (!product) throw notFound('Ürün bulunamadı.');
  return product;
}

export function stockItem(biz: MockBiz, id: number, asked: number | null, context: DemoContext): StockItemDetail {
  needTenant(context);
  const branch = singleBranch(asked, context);
  const product = productOf(biz, id);
  const allowed = STOCK_WRITERS.includes(context.role);
  return {
    branch,
    item: { ...stockItemOf(biz, branch.id, product), barcode: product.barcode, unit_cost: product.cost },
    movements: rowOf(biz, branch.id, product).movements.slice(0, 30),
    can: { count: allowed, move: allowed },
  };
}

export function searchProducts(
  biz: MockBiz,
  q: string,
  asked: number | null,
  limit: number,
  context: DemoContext,
): { branch: BranchRef; products: ProductHit[] } {
  needTenant(context);
  const branch = singleBranch(asked, context);
  const products = biz.products.filter(matching(biz, q)).sort(byName).slice(0, limit);
  return {
    branch,
    products: products.map((product) => {
      const { id, name, unit, category, barcode, min } = product;
      const { quantity, status } = stockItemOf(biz, branch.id, product);
      return { id, name, unit, category, barcode, stock: { quantity, min, status } };
    }),
  };
}

// Changing -------------------------------------------------------------------

function writeStock(biz: MockBiz, id: number, asked: number | null, context: DemoContext) {
  needTenant(context);
  needRole(context, STOCK_WRITERS);
  const branch = singleBranch(asked, context).id;
  const product = productOf(biz, id);
  return { branch, product, row: rowOf(biz, branch, product) };
}

const badQuantity = (message: string) =>
  new ApiError('Miktar geçersiz.', 422, 'validation_failed', { quantity: [message] });

type Change = Omit<StockMovement, 'id' | 'user' | 'at'> & { type: string };

function change(biz: MockBiz, row: StockRow, movement: Change, context: DemoContext): StockMovement {
  const made = { id: biz.moveSeq++, ...movement, user: actorOf(context), at: biz.timestamp() };
  Object.assign(row, { qty: movement.balance, updated: made.at });
  row.movements.unshift(made);
  return made;
}

export function stockCount(
  biz: MockBiz,
  id: number,
  { branch: asked, quantity }: StockCountInput,
  context: DemoContext,
): StockCountAnswer & { ok: true } {
  const { branch, product, row } = writeStock(biz, id, asked, context);
  if (typeof quantity !== 'number' || !(quantity >= 0 && quantity <= MAX_COUNT)) {
    throw badQuantity('Miktar 0 ile 99.999.999 arasında olmalı.');
  }
  const difference = Math.abs(quantity - row.qty);
  const changed = difference >= SAME;
  const movement = changed
    ? change(
        biz,
        row,
        {
          ...(quantity === 0 ? { type: 'out_of_stock', label: 'Stok tükendi' } : { type: 'set', label: 'Sayım' }),
          direction: null,
          quantity: difference,
          balance: quantity,
          note: 'Mobil sayım',
        },
        context,
      )
    : null;
  return { ok: true, changed, item: stockItemOf(biz, branch, product), movement };
}

export function stockMove(
  biz: MockBiz,
  id: number,
  { branch: asked, type, quantity, reason: typed }: StockMoveInput,
  context: DemoContext,
): StockMoveAnswer & { ok: true } {
  const { branch, product, row } = writeStock(biz, id, asked, context);
  if (typeof quantity !== 'number' || !(quantity > 0 && quantity <= MAX_MOVE)) {
    throw badQuantity('Miktar 0’dan büyük olmalı.');
  }
  const reason = (typed ?? '').trim();
  const arrives = type === 'in';
  if (!arrives && reason.length < 2) {
    throw new ApiError('Bir neden yazın.', 422, 'validation_failed', { reason: ['Neden en az 2 karakter olmalı.'] });
  }
  const movement = change(
    biz,
    row,
    {
      ...(arrives
        ? { type: 'add', label: 'Ekleme (+)', direction: 'in' }
        : { type: 'subtract', label: 'Düşüş (−)', direction: 'out' }),
      // What was asked for, also when the shelf held less: the balances tell what really went.
      quantity,
      balance: quantity4(arrives ? row.qty + quantity : Math.max(0, row.qty - quantity)),
      note: type === 'waste' ? `Zayi: ${reason}` : reason || null,
    },
    context,
  );
  return { ok: true, item: stockItemOf(biz, branch, product), movement };
}
