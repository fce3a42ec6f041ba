import { parseDecimal, parseGrouped, trLower } from '@/api/formatters';
import type { MaterialRequestItem, RequestAction, TransitionInput, TransitionLine } from '@/api/records/operations';
import { ACTIONS, defaultQty, qtyInput } from './requestModel';

/** What has been typed into the sheet of an action. */
export interface ActionInput {
  action: RequestAction;
  note: string;
  /** What was typed, by the line's id. */
  quantities: Readonly<Record<number, string>>;
}

export interface ActionFaults {
  note?: string;
  /** By the line's id. */
  quantities: Readonly<Record<number, string>>;
}

export const NO_FAULTS: ActionFaults = { quantities: {} };

const MAX_QTY = 99_999_999;

export const emptyInput = (action: RequestAction, items: readonly MaterialRequestItem[]): ActionInput => ({
  action,
  note: '',
  quantities: ACTIONS[action].qty
    ? Object.fromEntries(items.map((item) => [item.id, qtyInput(defaultQty(action, item))]))
    : {},
});

/** Letters and signs do not get into a quantity. */
export const typedQty = (text: string): string => text.replace(/[^\d.,]/g, '');

/** Units of weight and volume. */
const MEASURES = /^(kg|kilo|kilogram|g|gr|gram|mg|ton|l|lt|litre|dl|cl|ml|mililitre)$/;

/** "1.500" kilograms are one and a half, "1.500" boxes are fifteen hundred. */
export const readQty = (typed: string, unit: string): number | null =>
  MEASURES.test(trLower(unit).trim()) ? parseDecimal(typed) : parseGrouped(typed);

function qtyFault(qty: number | null): string | null {
  if (qty === null) return 'Miktar girin (0 olabilir).';
  if (qty < 0) return 'Miktar 0 ya da daha büyük olmalı.';
  return qty > MAX_QTY ? 'Miktar çok büyük.' : null;
}

/** What is sent to the server, or what the user has to correct first. */
export function checkInput(
  { action, note: typed, quantities }: ActionInput,
  items: readonly MaterialRequestItem[],
): { send: TransitionInput } | { faults: ActionFaults } {
  const note = typed.trim();
  const { noteRequired, qty: asksQty } = ACTIONS[action];
  if (noteRequired && !note) {
    return { faults: { note: 'Ret nedenini yazın; şubeye bu not iletilir.', quantities: {} } };
  }
  const send: TransitionInput = { action, ...(note && { note }) };
  if (!asksQty) return { send };

  const faults: Record<number, string> = {};
  const lines: TransitionLine[] = items.map(({ id, unit }) => {
    const qty = readQty(quantities[id] ?? '', unit);
    const fault = qtyFault(qty);
    if (fault) faults[id] = fault;
    return { id, qty: qty ?? 0 };
  });
  return Object.keys(faults).length ? { faults: { quantities: faults } } : { send: { ...send, items: lines } };
}
