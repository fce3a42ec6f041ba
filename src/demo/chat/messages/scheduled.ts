/*
 * Holds messages to be sent later, from scheduling through editing to sending or cancelling. The
 * list, the timer and the edits share one item object, whose status moves from pending to sent or
 * cancelled. Timers are kept by item id, and each change of an item arms its timer anew; sending
 * checks the status once more.
 */
import { ApiError } from '@/api/errors';
import type { ScheduledChanges, ScheduledMessage, ScheduleInput } from '@/api/records/chat';
import { invalid, isoTime } from '../../answering';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { msg } from '../chatBuilders';
import type { MockPro } from '../MockPro';

const EARLIEST_MS = 60_000;
/**
 * 365 days of 86,400,000 milliseconds.
 */
const LATEST_MS = 31_536_000_000;
const PENDING_MAX = 50;
/** What lies further ahead than this gets no timer: the demo does not run that long. */
const ARMED_WITHIN_MS = 600_000;
const LISTED_DONE = 20;

const TOO_EARLY = 'Gönderim zamanı en az 1 dakika sonra olmalı.';

const isPending = ({ status }: ScheduledMessage) => status === 'pending';

/** Also true for a time that cannot be read. */
const isTooEarly = (sendAt: string) => !(Date.parse(sendAt) - Date.now() >= EARLIEST_MS);

const utc = (time: string) => isoTime(Date.parse(time));

export function schedule(pro: MockPro, conversationId: number, input: ScheduleInput): ScheduledMessage {
  // This check comes first because it also refuses unreadable times. The comparison below would
  // let such a time through, as NaN is not greater than the limit.
  if (isTooEarly(input.send_at)) throw invalid(TOO_EARLY, 'send_at');
  if (Date.parse(input.send_at) - Date.now() > LATEST_MS) throw invalid('En fazla 365 gün sonrası seçilebilir.');
  const body = input.body.trim();
  if (!body) throw invalid('Mesaj boş olamaz.');
  // Pending messages of all conversations count together.
  if (pro.sched.filter(isPending).length >= PENDING_MAX) {
    throw invalid('En fazla 50 bekleyen zamanlanmış mesajınız olabilir.');
  }
  const item: ScheduledMessage = {
    id: pro.nextSched,
    conversation_id: conversationId,
    body,
    send_at: utc(input.send_at),
    silent: input.silent === true,
    status: 'pending',
    error: null,
    message_id: null,
  };
  pro.nextSched += 1;
  pro.sched.push(item);
  armDispatch(pro, item);
  pro.s.version += 1;
  return item;
}

/** Starts the only timer by which the message is sent, once its time is near. */
function armDispatch(pro: MockPro, item: ScheduledMessage): void {
  // Without this an edited message would keep its old timer and go out at the earlier time.
  clearTimeout(pro.dispatches.get(item.id));
  pro.dispatches.delete(item.id);
  const wait = Date.parse(item.send_at) - Date.now();
  if (wait <= ARMED_WITHIN_MS) {
    // A time that has already passed gives a wait of 0, so the message goes out at the next turn
    // of the timers.
    const timer = pro.s.later(Math.max(0, wait), () => dispatch(pro, item));
    pro.dispatches.set(item.id, timer);
  }
}

function dispatch(pro: MockPro, item: ScheduledMessage): void {
  const { s } = pro;
  const { conversation_id, body, silent } = item;
  pro.dispatches.delete(item.id);
  // Cancelling leaves the timer running, so this check is what keeps a cancelled message from
  // being sent.
  if (!isPending(item)) return;
  if (!s.convs.some(({ id }) => id === conversation_id)) {
    // The user has left the conversation meanwhile.
    item.status = 'cancelled';
    s.version += 1;
    return;
  }
  const message = msg(s.takeId(), conversation_id, MOCK_ME_ID, pro.meName(), body, 0, { delivery: 'sent', silent });
  item.status = 'sent';
  item.message_id = message.id;
  s.push(conversation_id, message);
}

export function scheduledList({ sched }: MockPro, conversationId?: number | null): ScheduledMessage[] {
  const items = sched.filter((item) => conversationId == null || item.conversation_id === conversationId);
  // The filter has already made a new array, so sorting leaves the stored order alone.
  const pending = items.filter(isPending).sort((a, b) => Date.parse(a.send_at) - Date.parse(b.send_at));
  const done = items.filter((item) => !isPending(item));
  // The last 20 finished items in order of creation, the latest created first.
  return [...pending, ...done.slice(-LISTED_DONE).reverse()];
}

export function updateScheduled(
  pro: MockPro,
  id: number,
  { body, send_at, silent }: ScheduledChanges,
): ScheduledMessage {
  const item = pro.sched.find((one) => one.id === id);
  if (!item || !isPending(item)) throw new ApiError('Yalnızca bekleyen mesaj düzenlenebilir.', 409, 'conflict');
  if (send_at !== undefined && isTooEarly(send_at)) throw invalid(TOO_EARLY);
  // A blank body keeps the old text, whereas silent below accepts false as a real change.
  item.body = body?.trim() || item.body;
  item.send_at = send_at === undefined ? item.send_at : utc(send_at);
  item.silent = silent ?? item.silent;
  armDispatch(pro, item);
  return item;
}

export function cancelScheduled(pro: MockPro, id: number): void {
  const item = pro.sched.find((one) => one.id === id);
  // The item stays in the list as cancelled; an unknown or finished one is left as it is.
  if (item && isPending(item)) item.status = 'cancelled';
  pro.s.version += 1;
}
