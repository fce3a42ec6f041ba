/*
 * Registers the routes for pinned and saved messages. A pin belongs to the conversation and is
 * kept in its `pins` list, while a save belongs to one account and is kept in the message's
 * `savedBy` set. `setPin` and `setSaved` each serve both the adding and the removing route.
 */
import { type ChatAccess, numberOf, type Place, pageOf } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import { iso, messageView, pinsView } from '../views.ts';
import type { Account, Conversation, StoredMessage } from '../world.ts';

export function addSavedRoutes(chat: ChatAccess): void {
  const { core, world, signed, inside, everyMessage, reference } = chat;

  const pins = ({ conversation }: Place) => ({ pins: pinsView(world, conversation) });
  // Any old pin of the message is removed first, so pinning twice does not list it twice but moves
  // it to the end with a new time and author. The full pin list is returned either way.
  const setPin = (place: Place, messageId: number, on: boolean) => {
    const message = world.messageOf(place.conversation, messageId);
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

  core.route(
    'GET',
    '/chat/saved',
    signed(({ query }, account) => {
      // Collects saved messages across the account's conversations; paging goes by message id, not
      // by the time of saving.
      const all = everyMessage(account.id).filter(({ message }) => message.savedBy.has(account.id));
      const { items, next_before } = pageOf(all, ({ message }) => message.id, numberOf(query.get('before')));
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
  // A new `changedAt` lets a waiting client receive the message again as changed. Just this
  // account is woken, as the save is its own. Saving twice leaves a single entry, because
  // `savedBy` is a set.
  const setSaved = (account: Account, conversation: Conversation, message: StoredMessage, saved: boolean) => {
    if (saved) message.savedBy.add(account.id);
    else message.savedBy.delete(account.id);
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
      // The path names just the message, so its conversation is found by searching everything this
      // account can reach. Saving gets both ids in the body and needs no such search.
      const found = everyMessage(account.id).find(({ message }) => message.id === Number(params[0]));
      if (!found) throw new Refusal(404, 'Mesaj bulunamadı.');
      return setSaved(account, found.conversation, found.message, false);
    }),
  );
}
