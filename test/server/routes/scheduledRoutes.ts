/*
 * Registers the routes for messages to be sent later and runs the timers that send them. Creating
 * or editing an entry calls `arm`, and the timer reads the same stored object when it fires.
 * Timers are not cancelled; the checks inside `arm` decide whether a firing still counts.
 */
import type { ScheduledMessage } from '@/api/records/chat';
import { type ChatAccess, numberOf, text } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import type { Account } from '../world.ts';

export function addScheduledRoutes(chat: ChatAccess): void {
  const { core, world, signed, inside } = chat;

  const scheduledOf = (account: Account) => world.scheduled.filter((one) => one.userId === account.id);
  // Just a pending entry of this account can be edited; a sent, cancelled or foreign one gives
  // 404.
  const plan = (account: Account, id: number) => {
    const found = scheduledOf(account).find((one) => one.id === id && one.status === 'pending');
    if (!found) throw new Refusal(404, 'Planlı mesaj bulunamadı.');
    return found;
  };
  const arm = (entry: ScheduledMessage & { userId: number }) => {
    // Remembers the time this timer was set for. If an entry moves from 10:00 to 12:00, the 10:00
    // timer finds a different `send_at` and does nothing.
    const due = entry.send_at;
    // A past time gives a negative delay and fires right away. The delay is capped at 2147483647
    // ms, about 24.8 days, since Node fires at once for larger values. `unref` keeps a waiting
    // timer from holding the process open.
    setTimeout(
      () => {
        const conversation = world.conversations.get(entry.conversation_id);
        if (entry.status !== 'pending' || entry.send_at !== due || !conversation?.members.has(entry.userId)) return;
        entry.status = 'sent';
        world.addMessage(conversation, { type: 'text', userId: entry.userId, body: entry.body, silent: entry.silent });
      },
      Math.min(Date.parse(due) - Date.now(), 2 ** 31 - 1),
    ).unref();
  };
  core.route(
    'POST',
    '/chat/conversations/{}/scheduled',
    inside(({ account, conversation }, { body }) => {
      const entry: ScheduledMessage & { userId: number } = {
        id: world.nextId(),
        userId: account.id,
        conversation_id: conversation.id,
        body: text(body.body),
        send_at: text(body.send_at),
        silent: body.silent === true,
        status: 'pending',
        error: null,
      };
      world.scheduled.push(entry);
      arm(entry);
      return { scheduled: entry };
    }),
  );
  core.route(
    'GET',
    '/chat/scheduled',
    signed(({ query }, account) => {
      const id = numberOf(query.get('conversation_id'));
      return { scheduled: scheduledOf(account).filter((one) => id === null || one.conversation_id === id) };
    }),
  );
  core.route(
    'PATCH',
    '/chat/scheduled/{}',
    signed(({ params, body }, account) => {
      // Changes the stored entry in place, so earlier timers see the edit too. If the time stays
      // the same, two timers are due, but the first sets `sent` and the second then stops.
      const entry = Object.assign(plan(account, Number(params[0])), body);
      arm(entry);
      return { scheduled: entry };
    }),
  );
  core.route(
    'DELETE',
    '/chat/scheduled/{}',
    signed(({ params }, account) => {
      // Does not use `plan`, so an unknown or already sent entry is passed over without an error.
      // Setting `cancelled` is enough to stop the timer.
      const entry = scheduledOf(account).find((one) => one.id === Number(params[0]));
      if (entry?.status === 'pending') entry.status = 'cancelled';
    }),
  );
}
