import { formatDayDivider, parseDate, sameDay } from '@/api/formatters';
import type { Message } from '@/api/records/chat';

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

const dayKey = (day: Date) => `day-${day.getFullYear()}-${day.getMonth()}-${day.getDate()}`;

/** A message keeps its key when the server's copy takes its place, so that its row is not made anew. */
const messageKey = ({ client_id, id }: Message) => (client_id ? `c-${client_id}` : `m-${id}`);

function formRun(a: Message | undefined, b: Message | undefined): boolean {
  if (!a || !b || a.type === 'system' || b.type === 'system' || a.user_id !== b.user_id) return false;
  const [from, to] = [parseDate(a.created_at), parseDate(b.created_at)];
  return from !== null && to !== null && Math.abs(to.getTime() - from.getTime()) < RUN_MS && sameDay(from, to);
}

/** The rows of a thread's list, for messages from old to new. */
export function buildItems(
  messages: readonly Message[],
  { now = Date.now(), firstUnreadId, myId }: ItemOptions = {},
): ThreadItem[] {
  const items: ThreadItem[] = [];
  const today = new Date(now);
  let lastDay: Date | null = null;
  messages.forEach((m, index) => {
    const day = parseDate(m.created_at) ?? today;
    if (!lastDay || !sameDay(day, lastDay)) {
      items.push({ kind: 'day', key: dayKey(day), label: formatDayDivider(day, today) });
      lastDay = day;
    }
    if (firstUnreadId != null && m.id === firstUnreadId) items.push({ kind: 'unread', key: 'unread' });
    items.push({
      kind: 'msg',
      key: messageKey(m),
      m,
      mine: myId != null && m.user_id === myId,
      first: !formRun(messages[index - 1], m),
      last: !formRun(m, messages[index + 1]),
    });
  });
  return items;
}

export function typingText(names: readonly string[]): string {
  if (names.length === 0) return '';
  if (names.length > 2) return `${names.length} kişi yazıyor…`;
  return `${names.join(' ve ')} yazıyor…`;
}
