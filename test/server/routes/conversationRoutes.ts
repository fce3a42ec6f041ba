/*
 * Serves the list of conversations and what a member does to one as a whole: clearing, reading,
 * typing, muting and preferences. Handlers under `inside` receive the conversation together with
 * the caller's own membership, and most of them write to that membership directly. Afterwards they
 * call world.touch for the conversation or world.wake for single accounts. Many answers include a
 * fresh unread total, which is why it is computed after the change.
 */
import type { ChatConfig } from '@/api/records/chat';
import { type ChatAccess, numberOf, text } from '../chatAccess.ts';
import {
  conversationList,
  detailView,
  iso,
  openRequests,
  presenceOf,
  summaryView,
  typingIn,
  unreadTotal,
} from '../views.ts';

const MUTE_MS: Record<string, number> = { '1h': 3600_000, '8h': 8 * 3600_000, '1w': 7 * 86_400_000 };
/**
 * How long one typing signal lasts; a client that keeps typing has to repeat it within this time.
 */
const TYPING_MS = 6000;

export function addConversationRoutes(chat: ChatAccess, config: ChatConfig): void {
  const { core, world, signed, inside, detail } = chat;

  core.route(
    'GET',
    '/chat/config',
    signed((_call, account) => ({
      ...config,
      me: { id: account.id, name: account.name, admin: account.role === 'admin', platform: false },
    })),
  );

  core.route(
    'GET',
    '/chat/conversations',
    signed(({ query }, account) => {
      const { conversations, fp } = conversationList(world, account.id);
      const filter = query.get('filter');
      const folder = account.folders.find((one) => one.id === numberOf(query.get('folder')));
      // `fp` is compared only for the plain list. With a filter or folder the list is sent even if
      // the fingerprint matches.
      const unchanged = !filter && !folder && query.get('fp') === fp;
      // A folder outranks the filter. A folder id that is not the account's own finds nothing, and
      // the filter then applies; an unknown filter lets everything through.
      const chosen = conversations.filter((one) => {
        if (folder) return folder.conversation_ids.includes(one.id);
        if (filter === 'archived') return one.user_archived;
        if (filter === 'pinned') return one.pinned;
        return true;
      });
      return {
        conversations: unchanged ? [] : chosen,
        fp,
        unchanged,
        total: unreadTotal(world, account.id),
        requests: openRequests(world, account.id),
      };
    }),
  );
  core.route('GET', '/chat/conversations/{}', inside(detail));

  core.route(
    'POST',
    '/chat/conversations/{}/clear',
    inside(({ account, conversation, membership }, { body }) => {
      // Messages stay in the conversation; clearing just moves a mark up to the last id, or 0 if
      // there are none. With `both` the mark moves for all members.
      const upto = conversation.messages.at(-1)?.id ?? 0;
      const concerned = body.both === true ? [...conversation.members.values()] : [membership];
      for (const one of concerned) {
        one.clearedUpto = upto;
        one.clearedAt = world.tick();
        one.readUpto = Math.max(one.readUpto, upto);
      }
      world.touch(conversation);
      return { cleared_upto: upto, total: unreadTotal(world, account.id) };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/read',
    inside(({ account, conversation, membership }, { body }) => {
      // A missing, zero or unreadable `upto` means everything up to the last message.
      const upto = Number(body.upto) || (conversation.messages.at(-1)?.id ?? 0);
      if (upto > membership.readUpto || membership.markedUnread) {
        // The marks never move back. With readUpto at 9, a late call with 5 can still lift the
        // manual unread mark, but readUpto stays 9.
        membership.readUpto = Math.max(upto, membership.readUpto);
        membership.deliveredUpto = Math.max(upto, membership.deliveredUpto);
        membership.markedUnread = false;
        world.touch(conversation);
      }
      return { total: unreadTotal(world, account.id) };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/typing',
    inside(({ conversation, membership, account }, { body }) => {
      // Stored as a deadline, so typing ends by itself if no stop arrives. The typist is not woken
      // by their own signal.
      membership.typingUntil = body.stop === true ? 0 : Date.now() + TYPING_MS;
      for (const id of conversation.members.keys()) if (id !== account.id) world.wake(id);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/mute',
    inside(({ account, membership }, { body }) => {
      const ms = MUTE_MS[text(body.duration)];
      // Three cases: null when not muted, a moment such as now plus 28,800,000 ms for "8h", and
      // "forever" for a duration not in the table. The last one answers with `muted` true and
      // `muted_until` null.
      membership.mutedUntil = body.muted !== true ? null : ms ? Date.now() + ms : 'forever';
      world.wake(account.id);
      return {
        muted: body.muted === true,
        muted_until: typeof membership.mutedUntil === 'number' ? iso(membership.mutedUntil) : null,
        total: unreadTotal(world, account.id),
      };
    }),
  );

  core.route(
    'GET',
    '/chat/conversations/{}/presence',
    inside((place) => {
      const { peer_id, blocked, peer_read } = detailView(world, place.conversation, place.account.id);
      return {
        presence: peer_id === null ? null : presenceOf(world, peer_id),
        typing: typingIn(world, place.conversation, place.account.id),
        blocked,
        peer_read,
      };
    }),
  );

  core.route(
    'PATCH',
    '/chat/conversations/{}/prefs',
    inside(({ account, conversation, membership }, { body }) => {
      // Checking with `in` lets a client send one preference without resetting the others. A pin
      // stores a moment, not a flag.
      if ('pinned' in body) membership.pinnedAt = body.pinned === true ? world.tick() : null;
      if ('archived' in body) membership.archived = body.archived === true;
      if ('marked_unread' in body) membership.markedUnread = body.marked_unread === true;
      if ('sound' in body) membership.sound = text(body.sound) || null;
      world.wake(account.id);
      return {
        conversation: summaryView(world, conversation, account.id),
        total: unreadTotal(world, account.id),
      };
    }),
  );
  core.route(
    'PATCH',
    '/chat/conversations/{}/settings',
    inside((place, { body }) => {
      if ('disappear_seconds' in body) place.conversation.disappearSeconds = Number(body.disappear_seconds);
      // Any other policy is ignored and the current one stays.
      if (body.pin_policy === 'all' || body.pin_policy === 'admins') place.conversation.pinPolicy = body.pin_policy;
      world.touch(place.conversation);
      return detail(place);
    }),
  );
}
