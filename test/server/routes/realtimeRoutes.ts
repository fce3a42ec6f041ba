/*
 * Answers the long poll `/realtime/wait` with everything a client needs to catch up. The handler
 * marks messages as delivered, waits for a change if the client is up to date, then builds the
 * answer from the account's version, counts and conversation list. If the client names an open
 * conversation, `threadEvents` adds what happened in it. `settings` supplies the hold time, the
 * shared watching and the call news.
 */
import type { ThreadEvents, WaitAnswer } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';
import type { HttpCore } from '../core.ts';
import {
  conversationList,
  conversationsOf,
  detailView,
  fingerprint,
  iso,
  messageView,
  openRequests,
  presenceOf,
  typingIn,
  unreadTotal,
  visible,
} from '../views.ts';
import type { Account, Membership, World } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

/** The most messages of one answer: the phone knows this number and catches up by itself. */
const MESSAGE_CAP = 100;

export interface WaitSettings {
  /** How long a request is held while nothing happens, in milliseconds. */
  holdMs: number;
  /** What people watch together in a conversation. */
  watchIn(account: Account, conversationId: number): WatchSession | null;
  /** What each answer says about calls. */
  callNews(userId: number): Partial<WaitAnswer>;
}

export function addRealtimeRoutes(core: HttpCore, world: World, signed: Signed, settings: WaitSettings): void {
  /** Whoever asks has received everything there is. */
  const markDelivered = (userId: number) => {
    for (const conversation of conversationsOf(world, userId)) {
      const membership = conversation.members.get(userId) as Membership;
      const last = conversation.messages.at(-1)?.id ?? 0;
      // Skipping conversations without news matters: otherwise each wait would wake the other
      // members, whose own waits would wake this one again, without end.
      if (last <= membership.deliveredUpto) continue;
      membership.deliveredUpto = last;
      for (const id of conversation.members.keys()) if (id !== userId) world.wake(id);
    }
  };

  // Builds the difference for one open conversation, with ids after `after` as new messages and
  // times after `since` as changes. An unknown conversation and one the user is not in both give
  // `gone`.
  const threadEvents = (userId: number, id: number, after: number | null, since: string | null): ThreadEvents => {
    const conversation = world.conversations.get(id);
    const membership = conversation?.members.get(userId);
    if (!conversation || !membership) return { gone: true, now: iso(world.tick()) };
    const now = world.tick();
    // Without `since` the comparison starts at the present moment, so older changes are not
    // reported.
    const from = since ? Date.parse(since) : now;
    const seen = conversation.messages.filter((one) => visible(one, userId, membership, now));
    const view = (one: (typeof seen)[number]) => messageView(world, conversation, one, userId);
    const { peer_id, peer_read, peer_delivered, pins } = detailView(world, conversation, userId);
    // The oldest new messages come first: with 250 waiting, the client gets 100 and asks again
    // from the last id.
    const fresh = after === null ? [] : seen.filter((one) => one.id > after).slice(0, MESSAGE_CAP);
    // `changed` leaves out messages that were not altered after creation, as those arrive as new.
    // `removed` has to scan the whole conversation rather than `seen`, because `visible` may
    // already have dropped the hidden and expired ones.
    return {
      messages: fresh.map(view),
      changed: seen.filter((one) => one.changedAt > from && one.createdAt < one.changedAt).map(view),
      removed: conversation.messages
        .filter((one) => (one.hiddenFor.get(userId) ?? 0) > from || (one.expiresAt !== null && one.expiresAt <= now))
        .map((one) => one.id),
      ...(membership.clearedAt > from && { cleared_upto: membership.clearedUpto }),
      peer_read,
      peer_delivered,
      typing: typingIn(world, conversation, userId),
      presence: peer_id === null ? null : presenceOf(world, peer_id),
      pins: pins?.map((pin) => pin.message_id),
      disappear_seconds: conversation.disappearSeconds,
      now: iso(now),
    };
  };

  core.route(
    'GET',
    '/realtime/wait',
    signed(async ({ query, signal }, account) => {
      world.presence.set(account.id, Date.now());
      account.lastSeen = Date.now();
      // Done before the wait, so senders learn of the delivery without waiting for the hold to
      // end. The second call covers messages that arrived in the meantime.
      markDelivered(account.id);
      // Holds the request just when the client's version is current; an older or missing one is
      // answered at once.
      if (query.get('v') === String(world.version(account.id)))
        await world.nextChange(account.id, settings.holdMs, signal);
      markDelivered(account.id);
      const v = String(world.version(account.id));
      const { conversations, fp } = conversationList(world, account.id);
      const conversation = query.get('c');
      const after = query.get('after');
      // The conversation list is sent just when its fingerprint differs from the client's. The
      // conditional spreads add nothing when their condition is false or empty.
      const answer: WaitAnswer = {
        v,
        fp,
        total: unreadTotal(world, account.id),
        requests: openRequests(world, account.id),
        ...settings.callNews(account.id),
        folders_v: fingerprint(account.folders),
        ...(query.get('fp') !== fp && { conversations }),
        ...(conversation &&
          threadEvents(account.id, Number(conversation), after === null ? null : Number(after), query.get('since'))),
        ...(conversation && { watch: settings.watchIn(account, Number(conversation)) }),
      };
      return answer;
    }),
  );
}
