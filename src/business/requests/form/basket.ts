import type { MaterialRequestInput, MaterialRequestPriority, ProductHit } from '@/api/records/operations';
import { roundQty } from '../requestModel';

export interface BasketLine {
  product_id: number;
  name: string;
  unit: string | null;
  qty: number;
  note: string;
  noteOpen: boolean;
}

export type Basket = readonly BasketLine[];

const QTY_MIN = 0.01;
const QTY_MAX = 99_999_999;

export const isQty = (qty: number | null): qty is number => qty !== null && qty >= QTY_MIN && qty <= QTY_MAX;

export const changeLine = (basket: Basket, product: number, change: Partial<BasketLine>): Basket =>
  basket.map((line) => (line.product_id === product ? { ...line, ...change } : line));

/** Adds a product, or one more of it when it is in the basket already. */
export function addProduct(basket: Basket, { id, name, unit }: ProductHit): Basket {
  const known = basket.find((line) => line.product_id === id);
  if (known) return changeLine(basket, id, { qty: Math.min(QTY_MAX, roundQty(known.qty + 1)) });
  return [...basket, { product_id: id, name, unit, qty: 1, note: '', noteOpen: false }];
}

/** The quantity after one step, or null when that is none that may be asked for. */
export function stepped(qty: number, step: 1 | -1): number | null {
  const next = roundQty(qty + step);
  return isQty(next) ? next : null;
}

/** Takes a removal back, unless the product has been added again. */
export function putBack(basket: Basket, line: BasketLine, place: number): Basket {
  if (basket.some(({ product_id }) => product_id === line.product_id)) return basket;
  return [...basket.slice(0, place), line, ...basket.slice(place)];
}

export interface RequestChoices {
  priority: MaterialRequestPriority;
  neededBy: string | null;
  notes: string;
  /** Null for a user who may not choose: the server knows their branch. */
  branch: number | null;
}

export function requestBody(
  basket: Basket,
  { priority, neededBy, notes, branch }: RequestChoices,
): MaterialRequestInput {
  return {
    priority,
    ...(neededBy !== null && { needed_by: neededBy }),
    ...(notes.trim() && { notes: notes.trim() }),
    items: basket.map(({ product_id, qty, unit, note }) => ({
      product_id,
      quantity: qty,
      ...(unit && { unit }),
      ...(note.trim() && { line_note: note.trim() }),
    })),
    ...(branch !== null && { branch_id: branch }),
  };
}
