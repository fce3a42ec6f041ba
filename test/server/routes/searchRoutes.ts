/*
 * Registers the routes that look through messages and members: mentions, people to mention, media
 * and text search. The message routes start from `everyMessage` for the account, filter it, and
 * cut a page with `pageOf`, which takes the id cursor from `before`. The filters therefore run
 * before paging.
 */
import { type ChatAccess, numberOf, pageOf } from '../chatAccess.ts';
import { detailView, messageView } from '../views.ts';

export function addSearchRoutes(chat: ChatAccess): void {
  const { core, world, signed, inside, everyMessage, reference } = chat;

  core.route(
    'GET',
    '/chat/mentions',
    signed(({ query }, account) => {
      // The account's own messages are left out, even where it mentions everyone.
      const all = everyMessage(account.id).filter(
        ({ message }) =>
          message.userId !== account.id && (message.mentionAll || message.mentions.some(({ id }) => id === account.id)),
      );
      const { items, next_before } = pageOf(all, ({ message }) => message.id, numberOf(query.get('before')));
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
      // Turkish casing maps `I` to `ı` and `İ` to `i`, so query and names must both be lowered
      // with the same locale. An empty query lists all members but the caller.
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

  core.route(
    'GET',
    '/chat/conversations/{}/media',
    inside(({ account, conversation }, { query }) => {
      // A type outside these three, or none, leaves `wanted` undefined, and the list then holds
      // messages whose body contains a web address.
      const wanted = { photo: 'image', voice: 'voice', file: 'file' }[query.get('type') ?? ''];
      const all = everyMessage(account.id)
        .filter((one) => one.conversation === conversation)
        .map(({ message }) => message)
        .filter((one) => (wanted ? one.type === wanted : /https?:\/\//.test(one.body ?? '')));
      const { items, next_before } = pageOf(all, (one) => one.id, numberOf(query.get('before')));
      return { next_before, items: items.map((one) => messageView(world, conversation, one, account.id)) };
    }),
  );
  core.route(
    'GET',
    '/chat/search/messages',
    signed(({ query }, account) => {
      // An empty query matches every body, so the other filters can be used on their own.
      const q = (query.get('q') ?? '').toLocaleLowerCase('tr');
      const inConversation = numberOf(query.get('conversation_id'));
      const from = numberOf(query.get('from'));
      // The client says `photo` where messages are stored as `image`; other types pass unchanged.
      const type = query.get('type')?.replace('photo', 'image');
      // System messages are left out, and a message without a body is compared as empty text.
      // Filters that were not given let everything through.
      const all = everyMessage(account.id).filter(
        ({ conversation, message }) =>
          (message.body ?? '').toLocaleLowerCase('tr').includes(q) &&
          message.type !== 'system' &&
          (!type || message.type === type) &&
          (inConversation === null || conversation.id === inConversation) &&
          (from === null || message.userId === from),
      );
      const { items, next_before } = pageOf(all, ({ message }) => message.id, numberOf(query.get('before')));
      return {
        next_before,
        messages: items.map(({ conversation, message }) => {
          const view = messageView(world, conversation, message, account.id);
          const { title, kind } = reference(conversation, account.id);
          // The fields after the spread replace the view's own, so `body` is text even when the
          // message has none, and `conversation` is the title.
          return { ...view, body: view.body ?? '', conversation: title, kind };
        }),
      };
    }),
  );
}
