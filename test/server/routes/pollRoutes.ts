/*
 * Registers the routes that create, vote on and close polls. A poll lives inside a message, so
 * creating one follows the same steps as sending a text, and votes and closing answer with the
 * changed message. Voting needs `closedAt` to be null, and closing sets it.
 */
import { type ChatAccess, numbers, type Place, text } from '../chatAccess.ts';
import { type Call, Refusal } from '../core.ts';

export function addPollRoutes(chat: ChatAccess): void {
  const { core, world, inside, show, showChanged, guardPost, sentBefore } = chat;

  core.route(
    'POST',
    '/chat/conversations/{}/polls',
    inside((place, { body }) => {
      const uuid = text(body.client_uuid);
      // The lookup by client uuid precedes `guardPost`, so a resend returns the first poll instead
      // of making another.
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      const options = Array.isArray(body.options) ? body.options.map(text) : [];
      // The poll and each option get their own ids, distinct from the message's id; votes refer to
      // those option ids.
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
  // The path carries the poll's id, not the message's, and the search stays within this
  // conversation. A poll from elsewhere is thus a 404.
  const pollMessage = ({ conversation }: Place, { params }: Call) => {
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
      // A vote replaces the account's earlier one: option 1 and later option 2 leaves just 2. An
      // empty list keeps an entry without options.
      poll.votes.set(place.account.id, numbers(call.body.option_ids));
      return showChanged(place, message);
    }),
  );
  core.route(
    'POST',
    '/chat/conversations/{}/polls/{}/close',
    inside((place, call) => {
      const { message, poll } = pollMessage(place, call);
      if (message.userId !== place.account.id) throw new Refusal(403, 'Anketi yalnızca soran kapatabilir.');
      poll.closedAt = world.tick();
      return showChanged(place, message);
    }),
  );
}
