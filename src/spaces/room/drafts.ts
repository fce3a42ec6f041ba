import { clientId } from '@/api/ids';

/** A text that is to be sent. */
interface Draft {
  text: string;
  /** Of the attempt that failed, as long as the text has not been changed since. */
  key: string | null;
  /** When it was first sent, as a number that rises. */
  turn: number;
}

/** The first one stands in the text field. The others could not be sent either, and wait until it is empty. */
export type Drafts = readonly Draft[];

let turns = 0;

/** What an attempt at a text is known by. The next one at the same text is known by the same. */
export function attemptAt({ key, turn }: Draft): Pick<Draft, 'turn'> & { key: string } {
  if (key !== null) return { key, turn };
  turns += 1;
  return { key: clientId(), turn: turns };
}

export const withTyped = ([, ...waiting]: Drafts, text: string): Drafts =>
  text ? [{ text, key: null, turn: 0 }, ...waiting] : waiting;

/** With a text that could not be sent. It goes before those that were sent after it, but not before what is being typed. */
export function withReturned(drafts: Drafts, returned: Draft): Drafts {
  const [first] = drafts;
  const isTyping = first?.key === null && first.text.trim() !== '';
  const waiting = [...drafts.filter(({ key }) => key !== null), returned].sort((a, b) => a.turn - b.turn);
  return isTyping ? [first, ...waiting] : waiting;
}
