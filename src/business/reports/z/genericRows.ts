/*
 * Turns values of unknown shape into rows, for parts of a closing that have no layout of their
 * own. `genericRows` decides by shape: a list goes to `listRows`, an object is walked member by
 * member, and a bare number becomes a single row. Whatever fits none of these adds no row, so odd
 * input shortens the result.
 */
import { formatMoney } from '@/api/formatters';
import type { ZKvRow } from './zReportModel';
import { first, genericValue, labelOf, num, obj, objs, plainNumber, str } from './zValues';

export const FIELD_LABELS: Record<string, string> = {
  count: 'Adet',
  amount: 'Tutar',
  total: 'Toplam',
  open: 'Açık hesap',
  qty: 'Miktar',
  moves: 'Masa taşıma',
  merges: 'Masa birleştirme',
  splits: 'Hesap ayırma',
  transfers: 'Aktarım',
  cancels: 'İptal',
  closed: 'Kapanan',
  paid: 'Ödenen',
  opened: 'Açılan',
};

/** One row for each member that is a number, under its own name. */
export const numberRows = (members: Record<string, unknown>, skip: readonly string[]): ZKvRow[] =>
  Object.entries(members).flatMap(([name, value]) => {
    const number = skip.includes(name) ? undefined : num(value);
    return number === undefined ? [] : { label: name, value: genericValue(name, number) };
  });

/** Shows what has no rule of its own: numbers, lists of things and one level of objects within objects. */
export function genericRows(value: unknown, labels = FIELD_LABELS): ZKvRow[] {
  if (Array.isArray(value)) return listRows(value);
  const members = obj(value);
  if (!members) {
    const number = num(value);
    return number === undefined ? [] : [{ label: 'Değer', value: plainNumber(number) }];
  }
  return Object.entries(members).flatMap(([name, member]) => {
    const label = labelOf(labels, name);
    const number = num(member);
    if (number !== undefined) return { label, value: genericValue(name, number) };
    if (Array.isArray(member)) return listRows(member, label);
    // `numberRows` leaves raw member names as labels so that they can be looked up here: `{ moto:
    // { count: 4 } }` becomes "moto · Adet" with the value 4.
    return numberRows(obj(member) ?? {}, []).map((row) => ({
      ...row,
      label: `${label} · ${labelOf(labels, row.label)}`,
    }));
  });
}

function listRows(list: unknown[], prefix?: string): ZKvRow[] {
  return objs(list).map((entry) => {
    const name = first(str, entry, 'reason', 'name', 'product', 'label', 'title', 'type') ?? '—';
    const amount = first(num, entry, 'amount', 'total');
    const counted = first(num, entry, 'count', 'qty');
    const quantity = counted === undefined ? undefined : plainNumber(counted);
    // `{ product: 'Latte', qty: 2, total: 190 }` shows 190,00 ₺ with "2 adet" beneath. `{ count:
    // 1.5 }` has no amount, so the quantity becomes the value and `sub` stays empty.
    return {
      label: prefix === undefined ? name : `${prefix}: ${name}`,
      value: amount === undefined ? (quantity ?? '—') : formatMoney(amount),
      sub: amount !== undefined && quantity !== undefined ? `${quantity} adet` : undefined,
    };
  });
}
