/*
 * Keeps each account's chat folders in its own `folders` array: changes alter that array and then
 * wake the account.
 */
import type { ChatFolder } from '@/api/records/chatExtras';
import type { ChatAccess } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import type { Account } from '../world.ts';

export function addFolderRoutes(chat: ChatAccess): void {
  const { core, world, signed } = chat;

  // Looks only among the account's own folders, so somebody else's folder id gives a 404 like an
  // unknown one.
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
      // The order matters: defaults come first, the body may replace them, and id and position
      // come last so that a client cannot choose them when creating. The first folder gets
      // position 0.
      const made = {
        conversation_ids: [],
        include: [],
        name: '',
        ...body,
        id: world.nextId(),
        position: account.folders.length,
      };
      account.folders.push(made);
      world.wake(account.id);
      return { folder: made };
    }),
  );
  core.route(
    'PATCH',
    '/chat/folders/{}',
    signed(({ params, body }, account) => {
      const changed = Object.assign(folder(account, Number(params[0])), body);
      world.wake(account.id);
      return { folder: changed };
    }),
  );
  core.route(
    'DELETE',
    '/chat/folders/{}',
    signed(({ params }, account) => {
      // Looked up first so that an unknown id is refused instead of quietly removing nothing.
      const gone = folder(account, Number(params[0]));
      account.folders = account.folders.filter((one) => one !== gone);
      world.wake(account.id);
    }),
  );
}
