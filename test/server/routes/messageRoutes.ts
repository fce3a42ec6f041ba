/*
 * Registers the routes that page through, send, edit, delete, react to and forward messages, all
 * acting on the shared `world`. Routes below a conversation run inside `inside`, which hands the
 * handler a `place` with the account, conversation and membership; forwarding uses `signed`,
 * because it spans several conversations. Sending answers with `show`, while edits, reactions and
 * deletions for everyone answer with `showChanged`. Handlers refuse by throwing a `Refusal` with
 * the HTTP status, so nothing after the throw runs.
 */
import type { DeleteMode } from '@/api/records/chat';
import { type ChatAccess, numberOf, numbers, type Place, text } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import { detailView, iso, messageView, visible } from '../views.ts';
import type { StoredMessage } from '../world.ts';

const PAGE = 50;

export function addMessageRoutes(chat: ChatAccess): void {
  const { core, world, signed, inside, target, show, showChanged, detail, guardPost, sentBefore } = chat;

  core.route(
    'GET',
    '/chat/conversations/{}/messages',
    inside((place, { query }) => {
      const { account, conversation, membership } = place;
      const now = world.tick();
      // Filtering comes before paging, so page sizes and the `has_before` and `has_after` flags
      // count just what this account can see.
      const all = conversation.messages.filter((one) => visible(one, account.id, membership, now));
      const before = numberOf(query.get('before'));
      const after = numberOf(query.get('after'));
      const around = numberOf(query.get('around'));
      // Finds the first visible message with this id or a higher one, so a cursor naming a hidden
      // message still lands on its successor. It relies on messages lying in ascending id order
      // and gives -1 when nothing is that new.
      const place0 = (id: number) => all.findIndex((one) => one.id >= id);
      // Without a cursor the newest page is taken: 120 visible messages give start 70 and end 120.
      let start = Math.max(0, all.length - PAGE);
      let end = all.length;
      if (before !== null) {
        // The named message itself is left out, because `slice` excludes its end. With ids 1 to
        // 120, `before=71` gives end 70 and start 20, so ids 21 to 70 are sent.
        end = place0(before) === -1 ? all.length : place0(before);
        start = Math.max(0, end - PAGE);
      } else if (after !== null) {
        // Adding 1 leaves out the message the client already has. When nothing is newer, start
        // equals the length and the page is empty.
        start = place0(after + 1) === -1 ? all.length : place0(after + 1);
        end = Math.min(all.length, start + PAGE);
      } else if (around !== null) {
        const middle = Math.max(0, place0(around));
        // Half a page lies on each side: index 60 of 120 gives 35 to 85. Near an end the page is
        // shorter, as index 10 gives 0 to 35.
        start = Math.max(0, middle - PAGE / 2);
        end = Math.min(all.length, middle + PAGE / 2);
      }
      // The conversation's detail goes along just with the first load, when no cursor is given;
      // spreading `false` adds no field.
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
      // A resend with a known client uuid gets the stored message back instead of a second copy.
      // This stands before `guardPost`, so a resend is still answered where a new message would
      // now be refused.
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      const sticker = text(body.sticker);
      // A sticker wins over text and travels in the same `body` field. Text of nothing but spaces
      // trims to an empty string and is refused with 422.
      const content = sticker || text(body.body).trim();
      if (!content) throw new Refusal(422, 'Mesaj boş olamaz.', null, { body: ['Mesaj boş olamaz.'] });
      // `|| null` turns a missing, zero or non-numeric reply id into null, and an empty uuid
      // likewise.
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
    'PATCH',
    '/chat/conversations/{}/messages/{}',
    inside((place, call) => {
      const message = target(place, call);
      if (message.userId !== place.account.id) throw new Refusal(403, 'Bu mesajı düzenleyemezsiniz.');
      message.body = text(call.body.body).trim();
      message.editedAt = world.tick();
      return showChanged(place, message);
    }),
  );

  // Shared by the single and the batch deletion, so both keep the rule that just the sender may
  // delete for everyone. The message stays in the list with a `deletedAt` mark, but its pin has to
  // go, or the pin list would still point at it.
  const deleteForAll = (place: Place, message: StoredMessage) => {
    if (message.userId !== place.account.id) throw new Refusal(403, 'Bu mesajı silemezsiniz.');
    message.deletedAt = world.tick();
    place.conversation.pins = place.conversation.pins.filter((pin) => pin.messageId !== message.id);
    return showChanged(place, message);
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
      for (const id of ids) {
        const message = world.messageOf(place.conversation, id);
        // Any mode other than `everyone` just notes when this account hid the message; other
        // members keep seeing it.
        if (mode === 'everyone') deleteForAll(place, message);
        else message.hiddenFor.set(place.account.id, world.tick());
      }
      // Hiding does not pass through `showChanged`, so the caller's own account is woken here.
      world.wake(place.account.id);
      return { removed: ids, mode };
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages/{}/reactions',
    inside((place, call) => {
      const message = target(place, call);
      const emoji = text(call.body.emoji);
      // Has to be read before the loop, which takes this account out of every emoji. Sending the
      // same emoji again therefore removes it, while a different one replaces the old, so an
      // account has at most one reaction per message.
      const mine = message.reactions.get(emoji)?.has(place.account.id);
      // A `Map` allows deleting the current entry while it is iterated. Emptied sets are dropped
      // so that no emoji stays behind without users.
      for (const [e, users] of message.reactions) {
        users.delete(place.account.id);
        if (!users.size) message.reactions.delete(e);
      }
      // The loop may just have dropped this emoji's set, hence the fallback to a new one.
      if (!mine) message.reactions.set(emoji, (message.reactions.get(emoji) ?? new Set()).add(place.account.id));
      return showChanged(place, message);
    }),
  );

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
      // `readUpto` is a high-water mark: with 42, message 40 counts as read. Someone who has
      // turned read receipts off is never listed here and falls through to delivered or pending.
      const read = people.filter(({ account, member }) => account.readReceipts && member.readUpto >= message.id);
      const rest = people.filter((one) => !read.includes(one));
      // Read, delivered and pending together hold each person once. `hidden` is a separate count
      // that overlaps the last two.
      return {
        read: read.map(person),
        delivered: rest.filter(({ member }) => member.deliveredUpto >= message.id).map(person),
        pending: rest.filter(({ member }) => member.deliveredUpto < message.id).map(person),
        hidden: people.filter(({ account }) => !account.readReceipts).length,
      };
    }),
  );

  core.route(
    'POST',
    '/chat/forward',
    signed(({ body }, account) => {
      const source = world.conversationOf(account.id, Number(body.conversation_id)).conversation;
      // The originals are looked up once, before the first target, and all come from the one
      // source conversation.
      const originals = numbers(body.message_ids).map((id) => world.messageOf(source, id));
      const sent: { conversation_id: number; message_ids: number[] }[] = [];
      const failed: { conversation_id: number; message: string }[] = [];
      for (const id of numbers(body.targets)) {
        const conversation = world.conversations.get(id);
        // A target that is unknown, not joined or closed to this account is noted in `failed` and
        // the loop goes on, so the other targets still get their copies.
        if (!conversation?.members.has(account.id) || !detailView(world, conversation, account.id).can_post) {
          failed.push({ conversation_id: id, message: 'Bu sohbete yazamazsınız.' });
          continue;
        }
        // Each copy is a new message by the forwarding account. A poll is not copied as a poll: it
        // becomes a text holding its question, without options or votes.
        const copies = originals.map((one) =>
          world.addMessage(conversation, {
            type: one.type === 'poll' ? 'text' : one.type,
            userId: account.id,
            body: one.body ?? one.poll?.question ?? null,
            file: one.file,
            card: one.card,
            cardTitle: one.cardTitle,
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
}
