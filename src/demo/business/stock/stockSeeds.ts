import type { StockMovement } from '@/api/records';
import { FIRST_BRANCH, SECOND_BRANCH } from '../../personas';
import { cents, rnd } from '../figures';
import type { MockBiz } from '../MockBiz';
import { DEMO_BRANCHES, PERSONAS } from '../people';
import type { DemoProduct } from './products';

/** What one branch has of one product. */
export interface StockRow {
  qty: number;
  updated: string;
  /** Newest first. */
  movements: StockMovement[];
}

/** Quantities have four decimals at most. */
export const quantity4 = (qty: number): number => Math.round(qty * 10_000) / 10_000;

export const stockKey = (branch: number, product: number): string => `${branch}:${product}`;

const WHOLE_UNITS = ['adet', 'paket', 'şişe'];

/** What the screens' first look has to show, whatever the other shelves hold. */
const FIXED: Record<string, number> = {
  [`${FIRST_BRANCH.id}:Somon (fileto)`]: 2.5,
  [`${SECOND_BRANCH.id}:Avokado`]: 0,
};

function seededQuantity(branch: number, { id, name, unit, min, base }: DemoProduct): number {
  const luck = rnd(`stock:${branch}:${id}`);
  const usual = luck < 0.07 ? 0 : luck < 0.2 ? min * (0.3 + luck * 2.5) : base * (0.35 + luck * 1.1);
  const qty = FIXED[`${branch}:${name}`] ?? usual;
  return WHOLE_UNITS.includes(unit) ? Math.round(qty) : Math.round(qty * 1000) / 1000;
}

type MovementKind = Pick<StockMovement, 'label' | 'direction' | 'note' | 'user'> & { type: string };

/** Mostly sales, some deliveries, now and then something spoiled or counted. */
function kindOf(luck: number, index: number): MovementKind {
  const { chef, cashier, me } = PERSONAS;
  if (luck < 0.45) return { type: 'sale', label: 'Satış', direction: 'out', note: null, user: cashier };
  if (luck < 0.7) {
    return { type: 'in', label: 'Talep teslim alındı', direction: 'in', note: `Talep #00${110 + index}`, user: chef };
  }
  if (luck < 0.82) {
    return { type: 'subtract', label: 'Düşüş (−)', direction: 'out', note: 'Zayi: Bozuldu', user: chef };
  }
  if (luck < 0.92) {
    return { type: 'add', label: 'Ekleme (+)', direction: 'in', note: 'Tedarikçi teslimatı', user: me };
  }
  return { type: 'set', label: 'Sayım', direction: null, note: 'Haftalık sayım', user: me };
}

/** The last movements, newest first, each with the balance that it left. */
function history(biz: MockBiz, branch: number, { id, unit, base }: DemoProduct, qty: number): StockMovement[] {
  let balance = qty;
  return Array.from({ length: 8 }, (_, index) => {
    const luck = rnd(`mv:${branch}:${id}:${index}`);
    const movement = {
      id: biz.moveSeq++,
      ...kindOf(luck, index),
      quantity: Math.max(unit === 'adet' ? 1 : 0.25, cents(base * (0.05 + luck * 0.18))),
      balance,
      at: biz.timestamp((3 + 9 * index + Math.round(luck * 6)) * 60),
    };
    if (movement.direction === 'in') balance = Math.max(0, quantity4(balance - movement.quantity));
    if (movement.direction === 'out') balance = quantity4(balance + movement.quantity);
    return movement;
  });
}

export function seedStock(biz: MockBiz, products = biz.products): void {
  for (const branch of DEMO_BRANCHES) {
    for (const product of products) {
      const qty = seededQuantity(branch.id, product);
      const movements = history(biz, branch.id, product, qty);
      biz.stockRows.set(stockKey(branch.id, product.id), { qty, updated: movements[0]!.at, movements });
    }
  }
}
