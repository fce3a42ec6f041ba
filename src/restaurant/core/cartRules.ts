import { cut } from '@/api/cut';
import type { CatalogProduct, OptionGroup, OrderLine } from '@/api/records/restaurant';
import { toCents } from './amounts';
import { chosenOptions, unitPrice } from './optionRules';

export const MAX_QTY = 999;
export const MAX_NOTE = 255;

/** One line of a table's cart on the phone. */
export interface CartLine {
  /** Made when the line enters the cart: a line that is taken out and added again is another one. */
  key: string;
  productId: string;
  name: string;
  /** Price of one with its options, in lira. */
  unit: number;
  qty: number;
  note: string;
  /** Option ids in the order in which they were chosen. */
  options: number[];
  /** Their names in the order of the menu. */
  optionNames: string[];
}

export type NewLine = Omit<CartLine, 'key'>;

/** A line with all that the chosen options say about it. */
export function lineOf(
  product: CatalogProduct,
  groups: readonly OptionGroup[],
  { options = [], qty = 1, note = '' }: Partial<Pick<CartLine, 'options' | 'qty' | 'note'>> = {},
): NewLine {
  return {
    productId: product.id,
    name: product.name,
    unit: unitPrice(product, options, groups),
    qty,
    note,
    options,
    optionNames: chosenOptions(options, groups).map((option) => option.name),
  };
}

/** What the kitchen would make in the same way is one line. */
const mergeKey = ({ productId, options, note }: NewLine): string =>
  [productId, [...options].sort((a, b) => a - b).join(','), note.trim()].join('|');

const random36 = () => Math.floor(Math.random() * 36 ** 4).toString(36);

export function addToCart(cart: readonly CartLine[], line: NewLine): CartLine[] {
  const same = mergeKey(line);
  const known = cart.find((present) => mergeKey(present) === same);
  if (!known) return [...cart, { ...line, key: [same, Date.now(), random36().padStart(4, '0')].join('|') }];
  return cart.map((present) =>
    present === known ? { ...present, qty: Math.min(MAX_QTY, present.qty + line.qty) } : present,
  );
}

/** One more or less of a line; the last one takes the line out. */
export const stepLine = (cart: readonly CartLine[], key: string, by: 1 | -1): CartLine[] =>
  cart.flatMap((line) => {
    if (line.key !== key) return line;
    if (by === -1 && line.qty <= 1) return [];
    return { ...line, qty: Math.min(MAX_QTY, line.qty + by) };
  });

/** The cart without what has been sent: what was added meanwhile stays. */
export const withoutSent = (cart: readonly CartLine[], sent: readonly CartLine[]): CartLine[] =>
  cart.flatMap((line) => {
    const gone = sent.find(({ key }) => key === line.key)?.qty ?? 0;
    const qty = toCents(line.qty - gone);
    return qty > 0 ? { ...line, qty } : [];
  });

/** The lines of an earlier cart that the present one still holds, as far as it does. */
export const stillIn = (cart: readonly CartLine[], lines: readonly CartLine[]): CartLine[] =>
  lines.flatMap((line) => {
    const now = cart.find(({ key }) => key === line.key);
    return now ? { ...line, qty: Math.min(line.qty, now.qty) } : [];
  });

export const cartTotal = (cart: readonly CartLine[]): number =>
  toCents(cart.reduce((sum, { unit, qty }) => sum + unit * qty, 0));

export const cartCount = (cart: readonly CartLine[]): number => toCents(cart.reduce((sum, { qty }) => sum + qty, 0));

export function cartQtyByProduct(cart: readonly CartLine[]): Map<string, number> {
  const sums = new Map<string, number>();
  for (const { productId, qty } of cart) sums.set(productId, toCents((sums.get(productId) ?? 0) + qty));
  return sums;
}

/** What the server gets. `hasOptions` says whether the product of an id lists any option group. */
export const toOrderLines = (cart: readonly CartLine[], hasOptions: (productId: string) => boolean): OrderLine[] =>
  cart.map(({ productId, qty, note, options }) => ({
    productId,
    qty,
    ...(note.trim() && { note: cut(note.trim(), MAX_NOTE) }),
    ...(hasOptions(productId) && { sel: { o: options } }),
  }));
