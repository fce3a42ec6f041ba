import { formatDayDivider } from '@/api/formatters';
import type { Message } from '@/api/records/chat';
import { shortName } from './shortName';

/** Messages of one sender that follow each other this closely are drawn as one run. */
const RUN_MS = 5 * 60_000;

export type ThreadItem =
  | { kind: 'day'; key: string; label: string }
  | { kind: 'unread'; key: 'unread' }
  | {
      kind: 'msg';
      key: string;
      m: Message;
      mine: boolean;
      /** The message opens, or closes, a run. */
      first: boolean;
      last: boolean;
    };

interface ItemOptions {
  now?: Date | number;
  firstUnreadId?: number | null;
  myId?: number | null;
}

/** A message keeps its key when the server's copy takes its place, so that its row is not made anew. */
const messageKey = ({ client_id, id }: Message) => (client_id ? `c-${client_id}` : `m-${id}`);

/**
 * A local day as a span of milliseconds. A thread may hold ten thousand messages and is laid out while somebody waits
 * for it: asking the calendar for each of them would take longer than all the rest.
 */
interface Day {
  from: number;
  to: number;
}

function dayOf(time: number): Day {
  const date = new Date(time);
  const midnight = (days: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime();
  return { from: midnight(0), to: midnight(1) };
}

const isWithin = (time: number, { from, to }: Day) => time >= from && time < to;

function dayKey({ from }: Day): string {
  const day = new Date(from);
  return `day-${day.getFullYear()}-${day.getMonth()}-${day.getDate()}`;
}

/** The rows of a thread's list, for messages from old to new. */
export function buildItems(
  messages: readonly Message[],
  { now = Date.now(), firstUnreadId, myId }: ItemOptions = {},
): ThreadItem[] {
  const items: ThreadItem[] = [];
  let day: Day | null = null;
  let before: (ThreadItem & { kind: 'msg' }) | null = null;
  let timeBefore = Number.NaN;
  for (const m of messages) {
    const time = Date.parse(m.created_at);
    // A message without a readable time stands under today.
    const shownTime = Number.isNaN(time) ? Number(now) : time;
    const isNewDay = !day || !isWithin(shownTime, day);
    if (isNewDay) {
      day = dayOf(shownTime);
      items.push({ kind: 'day', key: dayKey(day), label: formatDayDivider(day.from, now) });
    }
    if (firstUnreadId != null && m.id === firstUnreadId) items.push({ kind: 'unread', key: 'unread' });
    const continues: boolean =
      before !== null &&
      !isNewDay &&
      before.m.type !== 'system' &&
      m.type !== 'system' &&
      before.m.user_id === m.user_id &&
      Math.abs(time - timeBefore) < RUN_MS;
    if (before && continues) before.last = false;
    before = {
      kind: 'msg',
      key: messageKey(m),
      m,
      mine: myId != null && m.user_id === myId,
      first: !continues,
      last: true,
    };
    timeBefore = time;
    items.push(before);
  }
  return items;
}

export function typingText(names: readonly string[]): string {
  if (names.length === 0) return '';
  if (names.length > 2) return `${names.length} kişi yazıyor…`;
  return `${names.map(shortName).join(' ve ')} yazıyor…`;
}
