/*
 * Serves the chat: the conversation list, messages and their changes, members, pins, polls,
 * folders, search and scheduled sending. Routes below one conversation go through inside, which
 * gives the handler the account, the conversation and its membership as one place. Handlers change
 * the objects of the shared world directly and then call one of its methods, such as touch, wake
 * or changeMessage, to spread the news. Sending routes look for an earlier message with the same
 * client key before they check the right to post. Lists that reach over several conversations
 * start from everyMessage and are cut by page.
 */
import type { ChatConfig, DeleteMode, ScheduledMessage } from '@/api/records/chat';
import type { ChatFolder } from '@/api/records/chatExtras';
import { type Call, FileAnswer, type HttpCore, Refusal } from '../core.ts';
import {
  conversationsOf,
  detailView,
  isOnline,
  iso,
  messageView,
  openRequests,
  pinsView,
  summaryView,
  unreadTotal,
  visible,
} from '../views.ts';
import type { Account, Conversation, Membership, StoredMessage, World } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

/**
 * How many messages one request returns at most, whichever way it pages.
 */
const PAGE = 50;
/**
 * The durations that end by themselves; any other text mutes without an end.
 */
const MUTE_MS: Record<string, number> = { '1h': 3600_000, '8h': 8 * 3600_000, '1w': 7 * 86_400_000 };
const TYPING_MS = 6000;

/**
 * Anything that is not a string becomes '', so handlers can trim and test body fields without
 * checking their type.
 */
const text = (value: unknown): string => (typeof value === 'string' ? value : '');
const numbers = (value: unknown): number[] => (Array.isArray(value) ? value.map(Number) : []);
/**
 * A missing or empty parameter is null, meaning not given, while '0' is the number 0. Callers
 * compare with null for that reason.
 */
const numberOf = (value: string | null): number | null => (value ? Number(value) : null);

/**
 * What a handler below a conversation works with. membership is the asking account's own entry in
 * it, with its read position, mute and pin.
 */
interface Place {
  account: Account;
  conversation: Conversation;
  membership: Membership;
}

/** The list as one user sees it, with the fingerprint by which the phone knows it again. */
export function conversationList(world: World, userId: number) {
  // The fingerprint covers the sorted list of summaries, so a change in any field or in the order
  // gives a new one.
  const conversations = conversationsOf(world, userId)
    .map((one) => summaryView(world, one, userId))
    .sort((a, b) => b.last_at.localeCompare(a.last_at));
  return { conversations, fp: fingerprint(JSON.stringify(conversations)) };
}

/**
 * A 32-bit hash, 31 times the old value plus the next character code. For 'ab' it goes 97, then 97
 * * 31 + 98 = 3105, which is 'c21' in hex. imul and the | 0 keep it within 32 bits, and >>> 0
 * takes away the sign before it is written out.
 */
function fingerprint(value: string): string {
  let hash = 0;
  for (let i = 0; i < value.length; i += 1) hash = (Math.imul(hash, 31) + value.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(16);
}

export function addChatRoutes(core: HttpCore, world: World, signed: Signed, config: ChatConfig): void {
  /** A handler below one conversation, for its members only. */
  const inside = (handler: (place: Place, call: Call) => unknown) =>
    signed((call, account) => handler({ account, ...world.conversationOf(account.id, Number(call.params[0])) }, call));

  const show = ({ account, conversation }: Place, message: StoredMessage) => ({
    message: messageView(world, conversation, message, account.id),
  });
  const detail = ({ account, conversation }: Place) => ({
    conversation: detailView(world, conversation, account.id),
  });
  // For changes to an existing message: tells the world first, then answers with the message as
  // this account sees it. The caller must have made its change before.
  const changed = (place: Place, message: StoredMessage) => {
    world.changeMessage(place.conversation, message);
    return show(place, message);
  };
  // The message named by the second placeholder, searched in the place's own conversation.
  const target = ({ conversation }: Place, call: Call) => world.messageOf(conversation, Number(call.params[1]));
  // Asks the same view that tells the client whether it can post, so the two cannot disagree.
  const guardPost = (place: Place) => {
    if (!detailView(world, place.conversation, place.account.id).can_post)
      throw new Refusal(403, 'Bu sohbete yazamazsınız.', 'cannot_post');
  };
  /** A request sent again with the same key gives the message that the first one made. */
  const sentBefore = ({ conversation, account }: Place, uuid: string) =>
    uuid ? conversation.messages.find((one) => one.clientUuid === uuid && one.userId === account.id) : undefined;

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
      // The short answer is given only for the whole list. With a filter or folder the client gets
      // its selection even if the fingerprint matches, because fp describes the whole list.
      const unchanged = !filter && !folder && query.get('fp') === fp;
      // A folder that exists goes before the filter. A folder id that is not found and a filter
      // that is not known leave the whole list.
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
    'GET',
    '/chat/conversations/{}/messages',
    inside((place, { query }) => {
      const { account, conversation, membership } = place;
      const now = world.tick();
      const all = conversation.messages.filter((one) => visible(one, account.id, membership, now));
      const before = numberOf(query.get('before'));
      const after = numberOf(query.get('after'));
      const around = numberOf(query.get('around'));
      // Position of the first message with this id or a later one, which also works when the
      // message itself is gone. It relies on messages standing in order of rising ids, and gives
      // -1 when all are older.
      const place0 = (id: number) => all.findIndex((one) => one.id >= id);
      // Without a parameter the newest page is shown: 120 messages give positions 70 to 120, the
      // end not included.
      let start = Math.max(0, all.length - PAGE);
      let end = all.length;
      if (before !== null) {
        // The named message itself is left out. With ids 1 to 120 and before 71, end is 70 and
        // start is 20, which gives ids 21 to 70.
        end = place0(before) === -1 ? all.length : place0(before);
        start = Math.max(0, end - PAGE);
      } else if (after !== null) {
        // Starts behind the named message: after 100 gives position 100, so ids 101 to 120. When
        // nothing newer exists, start equals the length and the page is empty.
        start = place0(after + 1) === -1 ? all.length : place0(after + 1);
        end = Math.min(all.length, start + PAGE);
      } else if (around !== null) {
        const middle = Math.max(0, place0(around));
        // Half a page on either side: for id 61 at position 60 that is 35 to 85, so the message
        // stands in the middle unless the list ends earlier.
        start = Math.max(0, middle - PAGE / 2);
        end = Math.min(all.length, middle + PAGE / 2);
      }
      // The conversation's details come along only when it is opened without a position; pages
      // fetched later do without them.
      return {
        messages: all.slice(start, end).map((one) => messageView(world, conversation, one, account.id)),
        has_before: start > 0,
        has_after: end < all.length,
        now: iso(world.tick()),
        ...(before === null && after === null && around === null && detail(place)),
      };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages',
    inside((place, { body }) => {
      const uuid = text(body.client_uuid);
      const known = sentBefore(place, uuid);
      // Stands before guardPost, so a client that missed the first answer gets its message even if
      // posting has been closed since.
      if (known) return show(place, known);
      guardPost(place);
      const sticker = text(body.sticker);
      // A sticker goes before the text, and a message has one or the other. Text of nothing but
      // spaces is empty after trimming and is refused below.
      const content = sticker || text(body.body).trim();
      if (!content) throw new Refusal(422, 'Mesaj boş olamaz.', null, { body: ['Mesaj boş olamaz.'] });
      // Number of a missing reply_to_id is NaN, which || turns into null, so the message replies
      // to nothing. The same goes for an empty uuid.
      const message = world.addMessage(place.conversation, {
        type: sticker ? 'sticker' : 'text',
        userId: place.account.id,
        body: content,
        clientUuid: uuid || null,
        replyTo: Number(body.reply_to_id) || null,
        silent: body.silent === true,
      });
      return show(place, message);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/attachments',
    inside(async (place, { body, files }) => {
      const uuid = text(body.client_uuid);
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      const file = files.find(({ field }) => field === 'file')?.file;
      if (!file) throw new Refusal(422, 'Dosya gerekli.', null, { file: ['Dosya gerekli.'] });
      // Any kind other than image and voice is kept as a plain file.
      const kind = body.kind === 'image' || body.kind === 'voice' ? body.kind : 'file';
      const id = world.nextId();
      const stored = { id, bytes: await file.bytes(), mime: file.type, name: file.name };
      // The same object goes into the world's files and into the message. Its id is that of the
      // file, not of the message, and the download route searches by it.
      world.files.set(id, stored);
      const levels = text(body.waveform);
      // Fields that come with an upload are text, hence the comparisons with '1' where the JSON
      // routes compare with true. A viewOnce that is an empty set means nobody has opened it, and
      // null means it may be seen freely.
      const message = world.addMessage(place.conversation, {
        type: kind,
        userId: place.account.id,
        body: text(body.caption) || null,
        clientUuid: uuid || null,
        replyTo: Number(body.reply_to_id) || null,
        file: stored,
        durationMs: Number(body.duration_ms) || null,
        waveform: levels ? readLevels(levels) : null,
        viewOnce: body.view_once === '1' ? new Set() : null,
        silent: body.silent === '1',
      });
      return show(place, message);
    }),
  );

  core.route(
    'GET',
    '/chat/conversations/{}/attachments/{}',
    inside(({ account, conversation }, { params, query }) => {
      const id = Number(params[1]);
      const message = conversation.messages.find((one) => one.file?.id === id);
      const once = message?.viewOnce;
      // A deleted message and a missing file answer alike. A view-once file also needs a once
      // value ending in x and the asking account's id, the form that the open route builds.
      if (!message?.file || message.deletedAt !== null || (once && !query.get('once')?.endsWith(`x${account.id}`)))
        throw new Refusal(404, 'Dosya bulunamadı.');
      return new FileAnswer(message.file.bytes, message.file.mime);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages/{}/open',
    inside((place, call) => {
      const message = target(place, call);
      // Opening works once per person and not for the sender. Messages without a file or without
      // view-once get the same refusal.
      if (
        !message.viewOnce ||
        !message.file ||
        message.viewOnce.has(place.account.id) ||
        message.userId === place.account.id
      )
        throw new Refusal(409, 'Bu fotoğraf daha önce açıldı.', 'already_opened');
      // Recorded before changed builds its answer, so the view already counts this opening.
      message.viewOnce.add(place.account.id);
      changed(place, message);
      // Forty characters: for account 7 that is 38 zeros and 'x7'. The x marks where the id
      // begins, so a key for 17 does not end in 'x7'.
      const key = `x${place.account.id}`.padStart(40, '0');
      return { url: `/mesajlar/${place.conversation.id}/ekler/${message.file.id}?once=${key}`, expires_in: 60 };
    }),
  );

  core.route(
    'PATCH',
    '/chat/conversations/{}/messages/{}',
    inside((place, call) => {
      const message = target(place, call);
      if (message.userId !== place.account.id) throw new Refusal(403, 'Bu mesajı düzenleyemezsiniz.');
      message.body = text(call.body.body).trim();
      message.editedAt = world.tick();
      return changed(place, message);
    }),
  );

  const deleteForAll = (place: Place, message: StoredMessage) => {
    if (message.userId !== place.account.id) throw new Refusal(403, 'Bu mesajı silemezsiniz.');
    // The message stays in the list with a time of deletion, so ids and positions do not move. Its
    // pin goes with it.
    message.deletedAt = world.tick();
    place.conversation.pins = place.conversation.pins.filter((pin) => pin.messageId !== message.id);
    return changed(place, message);
  };
  core.route(
    'DELETE',
    '/chat/conversations/{}/messages/{}',
    inside((place, call) => deleteForAll(place, target(place, call))),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages/delete',
    inside((place, { body }) => {
      const mode = body.mode as DeleteMode;
      const ids = numbers(body.ids);
      // Deleting for everyone takes the same path as the single delete and demands that the
      // message is one's own. Any other mode hides it for the asking account alone.
      for (const id of ids) {
        const message = world.messageOf(place.conversation, id);
        if (mode === 'everyone') deleteForAll(place, message);
        else message.hiddenFor.set(place.account.id, world.tick());
      }
      world.wake(place.account.id);
      return { removed: ids, mode };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/clear',
    inside(({ account, conversation, membership }, { body }) => {
      // An empty conversation gives 0, which is below every real id and so clears nothing.
      const upto = conversation.messages.at(-1)?.id ?? 0;
      const concerned = body.both === true ? [...conversation.members.values()] : [membership];
      for (const one of concerned) {
        one.clearedUpto = upto;
        one.clearedAt = world.tick();
        // Cleared messages count as read. The maximum keeps a read position that is already
        // further from moving back.
        one.readUpto = Math.max(one.readUpto, upto);
      }
      world.touch(conversation);
      return { cleared_upto: upto, total: unreadTotal(world, account.id) };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages/{}/reactions',
    inside((place, call) => {
      const message = target(place, call);
      const emoji = text(call.body.emoji);
      // Has to be read before the loop, which takes away all of this person's reactions.
      // Afterwards it could not be told whether the same emoji was sent again to remove it.
      const mine = message.reactions.get(emoji)?.has(place.account.id);
      for (const [e, users] of message.reactions) {
        users.delete(place.account.id);
        // An emoji without users is dropped, so the map holds only reactions that somebody has.
        if (!users.size) message.reactions.delete(e);
      }
      // Each person has at most one reaction: a different emoji replaces the old one, and the same
      // emoji only removes it.
      if (!mine) message.reactions.set(emoji, (message.reactions.get(emoji) ?? new Set()).add(place.account.id));
      return changed(place, message);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/read',
    inside(({ account, conversation, membership }, { body }) => {
      // Without a position, or with 0, everything up to the newest message is read.
      const upto = Number(body.upto) || (conversation.messages.at(-1)?.id ?? 0);
      // A request that moves nothing does not touch the conversation, which spares the others a
      // wake-up. A conversation marked unread by hand gets through with an old position too, so
      // that the mark can be removed.
      if (upto > membership.readUpto || membership.markedUnread) {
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
      // Typing ends by itself: typingIn compares this time with the clock, so a client that falls
      // silent disappears after six seconds. 0 ends it at once.
      membership.typingUntil = body.stop === true ? 0 : Date.now() + TYPING_MS;
      for (const id of conversation.members.keys()) if (id !== account.id) world.wake(id);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/mute',
    inside(({ account, membership }, { body }) => {
      const ms = MUTE_MS[text(body.duration)];
      // Null is not muted, a number is the end in milliseconds, and 'forever' has no end. '8h'
      // gives now plus 28,800,000; a missing or unknown duration gives 'forever'.
      membership.mutedUntil = body.muted !== true ? null : ms ? Date.now() + ms : 'forever';
      world.wake(account.id);
      return {
        muted: body.muted === true,
        muted_until: typeof membership.mutedUntil === 'number' ? iso(membership.mutedUntil) : null,
        total: unreadTotal(world, account.id),
      };
    }),
  );

  // A line without an author, such as somebody joining or leaving. Its text is fixed when written,
  // so later changes of name do not alter it.
  const systemLine = (conversation: Conversation, body: string) =>
    world.addMessage(conversation, { type: 'system', userId: null, body });

  core.route(
    'POST',
    '/chat/conversations/{}/leave',
    inside(({ account, conversation }) => {
      world.leave(conversation, account.id);
      systemLine(conversation, `${account.name} gruptan ayrıldı`);
    }),
  );

  // Has to be the first step of each route that changes a group's name or members, before anything
  // is altered.
  const guardAdmin = (place: Place) => {
    if (!detailView(world, place.conversation, place.account.id).is_admin)
      throw new Refusal(403, 'Bu işlem için yönetici olmalısınız.');
  };
  core.route(
    'PATCH',
    '/chat/conversations/{}',
    inside((place, { body }) => {
      guardAdmin(place);
      place.conversation.title = text(body.name).trim();
      systemLine(place.conversation, `${place.account.name} grubun adını değiştirdi`);
      return detail(place);
    }),
  );
  core.route(
    'POST',
    '/chat/conversations/{}/members',
    inside((place, { body }) => {
      guardAdmin(place);
      for (const id of numbers(body.members)) {
        // People who are already members are passed over, so no second line announces them.
        if (place.conversation.members.has(id)) continue;
        world.join(place.conversation, id);
        systemLine(place.conversation, `${place.account.name}, ${world.account(id).name} kişisini ekledi`);
      }
      return detail(place);
    }),
  );
  core.route(
    'DELETE',
    '/chat/conversations/{}/members/{}',
    inside((place, { params }) => {
      guardAdmin(place);
      const id = Number(params[1]);
      world.leave(place.conversation, id);
      systemLine(place.conversation, `${place.account.name}, ${world.account(id).name} kişisini çıkardı`);
      return detail(place);
    }),
  );
  core.route(
    'PATCH',
    '/chat/conversations/{}/members/{}',
    inside((place, { params, body }) => {
      guardAdmin(place);
      const member = place.conversation.members.get(Number(params[1]));
      if (!member) throw new Refusal(404, 'Üye bulunamadı.');
      // Every role other than 'admin' makes a plain member.
      member.admin = body.role === 'admin';
      world.touch(place.conversation);
      return detail(place);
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
      // Tests with in, so fields that were not sent keep their value; a plain test could not tell
      // false from missing. Pinning stores a time and unpinning stores null.
      if ('pinned' in body) membership.pinnedAt = body.pinned === true ? world.tick() : null;
      if ('archived' in body) membership.archived = body.archived === true;
      if ('marked_unread' in body) membership.markedUnread = body.marked_unread === true;
      if ('sound' in body) membership.sound = text(body.sound) || null;
      // These settings belong to one member, so just this account is woken.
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
      // Other values are ignored and the old policy stays.
      if (body.pin_policy === 'all' || body.pin_policy === 'admins') place.conversation.pinPolicy = body.pin_policy;
      world.touch(place.conversation);
      return detail(place);
    }),
  );

  // Pins, saved messages, forwarding ------------------------------------------

  const pins = ({ conversation }: Place) => ({ pins: pinsView(world, conversation) });
  const setPin = (place: Place, messageId: number, on: boolean) => {
    const message = world.messageOf(place.conversation, messageId);
    // An earlier pin of the same message is taken out first. Pinning again therefore moves it to
    // the end with a new time instead of listing it twice, and unpinning something that is not
    // pinned does no harm.
    place.conversation.pins = place.conversation.pins.filter((pin) => pin.messageId !== messageId);
    if (on) place.conversation.pins.push({ messageId, by: place.account.id, at: world.tick() });
    world.changeMessage(place.conversation, message);
    return pins(place);
  };
  core.route('GET', '/chat/conversations/{}/pins', inside(pins));
  core.route(
    'POST',
    '/chat/conversations/{}/pins',
    inside((place, { body }) => setPin(place, Number(body.message_id), true)),
  );
  core.route(
    'DELETE',
    '/chat/conversations/{}/pins/{}',
    inside((place, { params }) => setPin(place, Number(params[1]), false)),
  );

  const reference = (conversation: Conversation, userId: number) => {
    const { id, kind, title } = summaryView(world, conversation, userId);
    return { id, kind, title };
  };
  // Everything a user can still see in all their conversations, newest first. Deleted, hidden and
  // cleared messages are sifted out here, so saved messages, mentions, media and search need not
  // do it. The order by falling id is what page relies on.
  const everyMessage = (userId: number) =>
    conversationsOf(world, userId)
      .flatMap((conversation) => {
        const membership = conversation.members.get(userId) as Membership;
        const now = world.tick();
        return conversation.messages
          .filter((one) => one.deletedAt === null && visible(one, userId, membership, now))
          .map((message) => ({ conversation, message }));
      })
      .sort((a, b) => b.message.id - a.message.id);
  // One page of a list sorted by falling id, with the id from which to go on. Of 65 items, the
  // first page holds 30 and gives the id of the 30th, the second likewise, and the third holds 5
  // and gives null. Exactly 30 remaining items also give null, so no empty page follows.
  const page = <T>(all: T[], idOf: (item: T) => number, before: number | null, size = 30) => {
    const rest = before === null ? all : all.filter((item) => idOf(item) < before);
    const items = rest.slice(0, size);
    const last = items.at(-1);
    return { items, next_before: rest.length > size && last ? idOf(last) : null };
  };

  core.route(
    'GET',
    '/chat/saved',
    signed(({ query }, account) => {
      const all = everyMessage(account.id).filter(({ message }) => message.savedBy.has(account.id));
      const { items, next_before } = page(all, ({ message }) => message.id, numberOf(query.get('before')));
      return {
        next_before,
        items: items.map(({ conversation, message }) => ({
          message_id: message.id,
          saved_at: iso(message.changedAt),
          conversation: reference(conversation, account.id),
          message: messageView(world, conversation, message, account.id),
        })),
      };
    }),
  );
  const setSaved = (account: Account, conversation: Conversation, message: StoredMessage, saved: boolean) => {
    if (saved) message.savedBy.add(account.id);
    else message.savedBy.delete(account.id);
    // The list of saved messages gives this time as saved_at, so it has to be set here.
    message.changedAt = world.tick();
    world.wake(account.id);
    return { ok: true, saved, id: conversation.id };
  };
  core.route(
    'POST',
    '/chat/saved',
    signed(({ body }, account) => {
      const { conversation } = world.conversationOf(account.id, Number(body.conversation_id));
      return setSaved(account, conversation, world.messageOf(conversation, Number(body.message_id)), true);
    }),
  );
  core.route(
    'DELETE',
    '/chat/saved/{}',
    signed(({ params }, account) => {
      // The path names only the message, so its conversation is found by searching all that the
      // account can see.
      const found = everyMessage(account.id).find(({ message }) => message.id === Number(params[0]));
      if (!found) throw new Refusal(404, 'Mesaj bulunamadı.');
      return setSaved(account, found.conversation, found.message, false);
    }),
  );

  core.route(
    'POST',
    '/chat/forward',
    signed(({ body }, account) => {
      const source = world.conversationOf(account.id, Number(body.conversation_id)).conversation;
      // The originals are looked up once, before the first target is written to, so each target
      // gets the same selection in the order it was sent.
      const originals = numbers(body.message_ids).map((id) => world.messageOf(source, id));
      const sent: { conversation_id: number; message_ids: number[] }[] = [];
      const failed: { conversation_id: number; message: string }[] = [];
      for (const id of numbers(body.targets)) {
        const conversation = world.conversations.get(id);
        // A target that cannot be written to is noted and skipped, and the others still get their
        // copies.
        if (!conversation?.members.has(account.id) || !detailView(world, conversation, account.id).can_post) {
          failed.push({ conversation_id: id, message: 'Bu sohbete yazamazsınız.' });
          continue;
        }
        // A copy belongs to the person who forwards it. A poll arrives as plain text with its
        // question, without options or votes. Files are not copied: the new message points to the
        // same stored object with the same id.
        const copies = originals.map((one) =>
          world.addMessage(conversation, {
            type: one.type === 'poll' ? 'text' : one.type,
            userId: account.id,
            body: one.body ?? one.poll?.question ?? null,
            file: one.file,
            durationMs: one.durationMs,
            waveform: one.waveform,
            forwarded: true,
            silent: body.silent === true,
          }),
        );
        sent.push({ conversation_id: id, message_ids: copies.map((one) => one.id) });
      }
      return { sent, failed };
    }),
  );

  core.route(
    'GET',
    '/chat/mentions',
    signed(({ query }, account) => {
      // Mentions of everyone count as well, but nobody is told of their own messages.
      const all = everyMessage(account.id).filter(
        ({ message }) =>
          message.userId !== account.id && (message.mentionAll || message.mentions.some(({ id }) => id === account.id)),
      );
      const { items, next_before } = page(all, ({ message }) => message.id, numberOf(query.get('before')));
      return {
        next_before,
        items: items.map(({ conversation, message }) => ({
          message: messageView(world, conversation, message, account.id),
          conversation: reference(conversation, account.id),
        })),
      };
    }),
  );
  core.route(
    'GET',
    '/chat/conversations/{}/mentionable',
    inside(({ account, conversation }, { query }) => {
      const q = (query.get('q') ?? '').toLocaleLowerCase('tr');
      return {
        everyone: detailView(world, conversation, account.id).can_mention_all,
        people: [...conversation.members.keys()]
          .filter((id) => id !== account.id)
          .map((id) => world.account(id))
          .filter((one) => `${one.name} ${one.username}`.toLocaleLowerCase('tr').includes(q))
          .map(({ id, name, username, avatar }) => ({ id, name, username, avatar })),
      };
    }),
  );

  // Polls ---------------------------------------------------------------------

  core.route(
    'POST',
    '/chat/conversations/{}/polls',
    inside((place, { body }) => {
      const uuid = text(body.client_uuid);
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      const options = Array.isArray(body.options) ? body.options.map(text) : [];
      // The poll has an id of its own, apart from its message, and so has each option. Votes refer
      // to option ids, so two options with the same text stay distinct.
      const message = world.addMessage(place.conversation, {
        type: 'poll',
        userId: place.account.id,
        clientUuid: uuid || null,
        poll: {
          id: world.nextId(),
          question: text(body.question),
          options: options.map((option) => ({ id: world.nextId(), text: option })),
          multiple: body.multiple === true,
          anonymous: body.anonymous === true,
          votes: new Map(),
          closedAt: null,
        },
      });
      return show(place, message);
    }),
  );
  const pollMessage = ({ conversation }: Place, { params }: Call) => {
    // The path carries the poll's id, not that of the message, so target cannot be used here.
    const message = conversation.messages.find((one) => one.poll?.id === Number(params[1]));
    if (!message?.poll) throw new Refusal(404, 'Anket bulunamadı.');
    return { message, poll: message.poll };
  };
  core.route(
    'POST',
    '/chat/conversations/{}/polls/{}/vote',
    inside((place, call) => {
      const { message, poll } = pollMessage(place, call);
      if (poll.closedAt !== null) throw new Refusal(409, 'Anket kapandı.');
      // A new vote replaces the person's earlier one as a whole; choices are not added up.
      poll.votes.set(place.account.id, numbers(call.body.option_ids));
      return changed(place, message);
    }),
  );
  core.route(
    'POST',
    '/chat/conversations/{}/polls/{}/close',
    inside((place, call) => {
      const { message, poll } = pollMessage(place, call);
      if (message.userId !== place.account.id) throw new Refusal(403, 'Anketi yalnızca soran kapatabilir.');
      poll.closedAt = world.tick();
      return changed(place, message);
    }),
  );

  // Receipts, media, search -----------------------------------------------------

  core.route(
    'GET',
    '/chat/conversations/{}/messages/{}/receipts',
    inside((place, call) => {
      const message = target(place, call);
      const people = [...place.conversation.members]
        .filter(([id]) => id !== message.userId)
        .map(([id, member]) => ({ member, account: world.account(id) }));
      const person = ({ account }: (typeof people)[number]) => ({
        id: account.id,
        name: account.name,
        avatar: account.avatar,
      });
      // Someone who has receipts turned off is never listed as read. For message 50, such a person
      // with readUpto 60 falls into rest and appears as delivered or pending, by deliveredUpto.
      // They also count in hidden, so the groups and that number overlap.
      const read = people.filter(({ account, member }) => account.readReceipts && member.readUpto >= message.id);
      const rest = people.filter((one) => !read.includes(one));
      return {
        read: read.map(person),
        delivered: rest.filter(({ member }) => member.deliveredUpto >= message.id).map(person),
        pending: rest.filter(({ member }) => member.deliveredUpto < message.id).map(person),
        hidden: people.filter(({ account }) => !account.readReceipts).length,
      };
    }),
  );
  core.route(
    'GET',
    '/chat/conversations/{}/media',
    inside(({ account, conversation }, { query }) => {
      // A missing type or any other, such as links, gives undefined, and the filter below then
      // looks for messages with a web address in their text.
      const wanted = { photo: 'image', voice: 'voice', file: 'file' }[query.get('type') ?? ''];
      const all = everyMessage(account.id)
        .filter((one) => one.conversation === conversation)
        .map(({ message }) => message)
        .filter((one) => (wanted ? one.type === wanted : /https?:\/\//.test(one.body ?? '')));
      const { items, next_before } = page(all, (one) => one.id, numberOf(query.get('before')));
      return { next_before, items: items.map((one) => messageView(world, conversation, one, account.id)) };
    }),
  );
  core.route(
    'GET',
    '/chat/search/messages',
    signed(({ query }, account) => {
      const q = (query.get('q') ?? '').toLocaleLowerCase('tr');
      const inConversation = numberOf(query.get('conversation_id'));
      const from = numberOf(query.get('from'));
      // The client says photo where messages are stored as image. Without the parameter the result
      // is undefined, which lets every type through.
      const type = query.get('type')?.replace('photo', 'image');
      // All conditions must hold, and those not given are passed. An empty search text is
      // contained in every message, so the filters can be used alone.
      const all = everyMessage(account.id).filter(
        ({ conversation, message }) =>
          (message.body ?? '').toLocaleLowerCase('tr').includes(q) &&
          message.type !== 'system' &&
          (!type || message.type === type) &&
          (inConversation === null || conversation.id === inConversation) &&
          (from === null || message.userId === from),
      );
      const { items, next_before } = page(all, ({ message }) => message.id, numberOf(query.get('before')));
      return {
        next_before,
        messages: items.map(({ conversation, message }) => {
          const view = messageView(world, conversation, message, account.id);
          const { title, kind } = reference(conversation, account.id);
          return { ...view, body: view.body ?? '', conversation: title, kind };
        }),
      };
    }),
  );

  // Folders and scheduled messages ---------------------------------------------

  const folder = (account: Account, id: number): ChatFolder => {
    const found = account.folders.find((one) => one.id === id);
    if (!found) throw new Refusal(404, 'Klasör bulunamadı.');
    return found;
  };
  core.route(
    'GET',
    '/chat/folders',
    signed((_call, account) => ({ folders: account.folders })),
  );
  core.route(
    'POST',
    '/chat/folders',
    signed(({ body }, account) => {
      // Defaults stand before the body and give way to it. id and position stand after it, so a
      // client cannot choose them when creating a folder.
      const made = {
        conversation_ids: [],
        include: [],
        name: '',
        ...body,
        id: world.nextId(),
        position: account.folders.length,
      };
      account.folders.push(made);
      return { folder: made };
    }),
  );
  core.route(
    'PATCH',
    '/chat/folders/{}',
    signed(({ params, body }, account) => ({ folder: Object.assign(folder(account, Number(params[0])), body) })),
  );
  core.route(
    'DELETE',
    '/chat/folders/{}',
    signed(({ params }, account) => {
      // While the filter runs, account.folders is still the old list, so folder finds the entry on
      // each round. An id that is not in the list is refused there.
      account.folders = account.folders.filter((one) => one !== folder(account, Number(params[0])));
    }),
  );

  const scheduledOf = (account: Account) =>
    world.scheduled.filter((one) => one.userId === account.id && one.status === 'pending');
  const plan = (account: Account, id: number) => {
    // Searches only the account's own pending messages, so one that is already sent or cancelled
    // cannot be changed and gives 404.
    const found = scheduledOf(account).find((one) => one.id === id);
    if (!found) throw new Refusal(404, 'Planlı mesaj bulunamadı.');
    return found;
  };
  const arm = (entry: ScheduledMessage & { userId: number }) => {
    // The time for which this timer was set. Timers are not cancelled when a message is edited, so
    // each must later recognise whether it still applies.
    const due = entry.send_at;
    setTimeout(
      () => {
        const conversation = world.conversations.get(entry.conversation_id);
        // A timer does nothing if the message was cancelled or sent, if its time was changed, or
        // if the sender has left. Moving a message from 10:00 to 11:00 leaves two timers: the
        // first finds a different send_at and stops, the second sends.
        if (entry.status !== 'pending' || entry.send_at !== due || !conversation?.members.has(entry.userId)) return;
        // Set before sending, so a second timer for the same time, as left by an edit of the text
        // alone, finds the message no longer pending.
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
      // Changes the stored entry itself, so timers set before see the new values. arm is called
      // again because the old timer holds good only for the old time.
      const entry = Object.assign(plan(account, Number(params[0])), body);
      arm(entry);
      return { scheduled: entry };
    }),
  );
  core.route(
    'DELETE',
    '/chat/scheduled/{}',
    signed(({ params }, account) => {
      // Marking is enough: the timer still runs, finds the status changed and sends nothing.
      plan(account, Number(params[0])).status = 'cancelled';
    }),
  );
}

/**
 * Accepts a waveform in two forms. '[1,5,3]' is JSON and becomes a list of numbers, while '1,5,3'
 * fails to parse and is split at the commas. A single '7' is valid JSON but no list, so it gives
 * null.
 */
function readLevels(field: string): number[] | null {
  try {
    const value: unknown = JSON.parse(field);
    return Array.isArray(value) ? value.map(Number) : null;
  } catch {
    return field.split(',').map(Number);
  }
}

/**
 * Names of the others who are typing now. The asking user is left out, and an expired time needs
 * no clearing because it is compared with the clock on each call.
 */
export const typingIn = (world: World, conversation: Conversation, userId: number): string[] =>
  [...conversation.members]
    .filter(([id, member]) => id !== userId && member.typingUntil > Date.now())
    .map(([id]) => world.account(id).name);

export const presenceOf = (world: World, userId: number) => ({
  online: isOnline(world, userId),
  last_seen: iso(world.account(userId).lastSeen),
});
