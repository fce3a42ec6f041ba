import { cashier, istanbul, kitchen, outside, owner, platform } from '@test/demoCallers';
import type { StockMoveInput } from '@/api/records';
import { MockBiz } from '../MockBiz';
import { searchProducts, stock, stockCount, stockItem, stockMove } from './stockOperations';

const SALMON = 100;
const AVOCADO = 109;

let biz: MockBiz;
let now: number;
beforeEach(() => {
  now = istanbul('2028-02-29 23:59');
  biz = new MockBiz(() => now);
});

test('every fresh demo has the same shelves', () => {
  expect(stock(biz, {}, owner)).toMatchObject({ branch: { id: 3 }, counts: { all: 36, low: 8, out: 3, alert: 11 } });
  expect(stock(biz, { branch: 4 }, platform).counts).toEqual({ all: 36, low: 4, out: 2, alert: 6 });
  expect(stockItem(biz, SALMON, 3, owner).item).toMatchObject({ quantity: 2.5, status: 'low', unit_cost: 420 });
  expect(stockItem(biz, AVOCADO, 4, owner).item).toMatchObject({ quantity: 0, status: 'out', barcode: '869001071271' });
  expect([...biz.stockRows.values()].flatMap((row) => row.movements.map(({ id }) => id)).sort()).toEqual(
    Array.from({ length: 576 }, (_, index) => 5000 + index),
  );
});

test("an item's history leads to what is on the shelf", () => {
  for (const { qty, updated, movements } of biz.stockRows.values()) {
    expect(movements[0]).toMatchObject({ balance: qty, at: updated });
    movements.slice(1).forEach((older, index) => {
      const { direction, quantity, balance, at } = movements[index]!;
      const before = direction === 'in' ? balance - quantity : direction === 'out' ? balance + quantity : balance;
      expect(older.balance).toBeCloseTo(Math.max(0, before), 3);
      expect(older.at < at).toBe(true);
    });
  }
});

test.each([
  [{ q: ' SOMON ' }, ['Somon (fileto)']],
  [{ q: 'kıyma' }, ['Kıyma (dana)']],
  [{ q: 'LIMON' }, ['Limon']],
  [{ q: 'tavuk gogsu' }, ['Tavuk göğsü']],
  [{ q: '869001023757' }, ['Sushi pirinci']],
  [{ q: '86900102' }, []],
  [{ q: 'avokado', filter: 'out' as const, branch: 4 }, ['Avokado']],
  [{ q: 'somon', filter: 'out' as const }, []],
  [{ limit: 3 }, ['Avokado', 'Bitter çikolata', 'Bulaşık deterjanı']],
  [{ limit: 2, cursor: '34' }, ['Zencefil turşusu', 'Zeytinyağı']],
])('the list for %o', (query, names) => {
  const page = stock(biz, query, owner);
  expect(page.items.map((item) => item.name)).toEqual(names);
  expect(page.counts.all).toBe(36);
});

test('the search of the new request tells what the branch has', () => {
  const { products } = searchProducts(biz, 'somon', 3, 20, cashier);
  expect(products).toMatchObject([{ id: SALMON, unit: 'kg', stock: { quantity: 2.5, min: 5, status: 'low' } }]);
  expect(searchProducts(biz, '', null, 5, cashier).products).toHaveLength(5);
});

test('a count sets the shelf, and an equal one changes nothing', () => {
  now += 60_000;
  const at = new Date(now).toISOString();
  expect(stockCount(biz, SALMON, { branch: 3, quantity: 6 }, kitchen)).toMatchObject({
    changed: true,
    item: { quantity: 6, status: 'ok', updated_at: at },
    movement: { id: 5576, label: 'Sayım', direction: null, quantity: 3.5, balance: 6, note: 'Mobil sayım', at },
  });
  expect(stockCount(biz, SALMON, { branch: 3, quantity: 6.000001 }, owner)).toMatchObject({
    changed: false,
    movement: null,
  });
  expect(stockCount(biz, SALMON, { branch: 3, quantity: 0 }, owner).movement?.label).toBe('Stok tükendi');
  expect(stock(biz, {}, owner).counts).toEqual({ all: 36, low: 7, out: 4, alert: 11 });
  expect(
    stockItem(biz, SALMON, 3, owner)
      .movements.map(({ id }) => id)
      .slice(0, 3),
  ).toEqual([5577, 5576, 5000]);
});

test.each<[Omit<StockMoveInput, 'branch'>, object]>([
  [
    { type: 'in', quantity: 0.1 },
    { label: 'Ekleme (+)', direction: 'in', balance: 2.6, note: null },
  ],
  [
    { type: 'out', quantity: 5, reason: 'Etkinlik' },
    { direction: 'out', quantity: 5, balance: 0, note: 'Etkinlik' },
  ],
  [
    { type: 'waste', quantity: 0.2, reason: ' Bozuldu ' },
    { balance: 2.3, note: 'Zayi: Bozuldu' },
  ],
])('a movement %o', (input, movement) => {
  expect(stockMove(biz, SALMON, { branch: 3, ...input }, owner).movement).toMatchObject(movement);
});

test('what is refused changes nothing', () => {
  const before = JSON.stringify([...biz.stockRows]);
  const count = (quantity: unknown, caller = owner, branch = 3) =>
    stockCount(biz, SALMON, { branch, quantity: quantity as number }, caller);
  const move = (input: object) => stockMove(biz, SALMON, { branch: 3, type: 'out', quantity: 1, ...input }, owner);
  for (const quantity of [-1, Number.NaN, 100_000_000, '5', null]) {
    expect(() => count(quantity)).toThrow('Miktar geçersiz.');
  }
  for (const quantity of [0, -1, Number.NaN, 1_000_001]) {
    expect(() => move({ quantity, reason: 'Sayım' })).toThrow('Miktar geçersiz.');
  }
  expect(() => move({ reason: ' x ' })).toThrow('Bir neden yazın.');
  expect(() => count(1, cashier)).toThrow('Bu işlem için yetkiniz yok.');
  expect(() => count(1, outside)).toThrow('Önce bir işletme seçin.');
  expect(() => count(1, kitchen, 4)).toThrow('Aradığınız kayıt bulunamadı.');
  expect(() => stockCount(biz, 99, { branch: 3, quantity: 1 }, owner)).toThrow('Ürün bulunamadı.');
  expect(stockItem(biz, SALMON, null, cashier).can).toEqual({ count: false, move: false });
  expect(JSON.stringify([...biz.stockRows])).toBe(before);
});
