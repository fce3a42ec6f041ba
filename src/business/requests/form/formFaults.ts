import type { FieldMessages } from '@/api/errors';
import type { Basket } from './basket';

/** What the server has found wrong. */
export interface FormFaults {
  /** Messages that stand under their fields. */
  fields: Readonly<Record<string, string>>;
  /** By the product's id, not by the line's place: lines may be removed while their messages stand. */
  lines: Readonly<Record<number, string>>;
  /** Messages about fields that the form does not show. */
  others: readonly string[];
}

export const NO_FAULTS: FormFaults = { fields: {}, lines: {}, others: [] };

const SHOWN = ['branch_id', 'needed_by', 'notes', 'priority', 'items'];
/** A field of one line, such as "items.2.quantity". */
const OF_LINE = /^items\.(\d+)\./;

export function readFaults(messages: FieldMessages, basket: Basket): FormFaults {
  const fields: Record<string, string> = {};
  const lines: Record<number, string> = {};
  const others: string[] = [];
  for (const [field, [text]] of Object.entries(messages)) {
    if (!text) continue;
    const line = OF_LINE.exec(field);
    const product = line && basket[Number(line[1])]?.product_id;
    if (product) lines[product] ??= text;
    else if (SHOWN.includes(field)) fields[field] = text;
    else others.push(text);
  }
  return { fields, lines, others };
}
