/*
 * Handles membership and naming of group chats. `inside` supplies the conversation and the
 * caller's account; all routes but leaving then pass guardAdmin before anything changes. Apart
 * from role changes, each change also adds a system message naming who did it, and the admin
 * routes answer with the fresh detail view.
 */
import { type ChatAccess, numbers, type Place, text } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import { detailView } from '../views.ts';
import type { Conversation } from '../world.ts';

export function addGroupRoutes(chat: ChatAccess): void {
  const { core, world, inside, detail } = chat;

  // A system message has no author, so the name has to be part of the text.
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

  const guardAdmin = (place: Place) => {
    // Asks the same view that clients get, so what they are shown as `is_admin` and what is
    // allowed here agree.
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
        // Somebody already in the group is skipped, so they neither join twice nor cause a second
        // message. An id repeated in the request is caught the same way if join adds it to
        // `members`.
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
      // Any role other than "admin" takes the rights away, including a missing one.
      member.admin = body.role === 'admin';
      world.touch(place.conversation);
      return detail(place);
    }),
  );
}
