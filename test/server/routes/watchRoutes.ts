import { readFileSync } from 'node:fs';
import type { WatchAction, WatchSession } from '@/api/records/watch';
import { watchAllowedKind } from '@/watch/core/watchRules';
import { type ChatAccess, text } from '../chatAccess.ts';
import { type Call, FileAnswer, type Handler, Refusal } from '../core.ts';
import { manages, type Spaces } from '../spaces.ts';
import { conversationsOf, detailView } from '../views.ts';
import type { WatchPlace, WatchRooms } from '../watchRooms.ts';
import type { Account } from '../world.ts';
import { SPACES } from './spacesRoutes.ts';

const CATALOG = {
  platforms: [{ key: 'youtube', name: 'YouTube', url: 'https://www.youtube.com', color: '#ff0000', group: 'Video' }],
  free: [{ url: 'https://film.mirelo.test/sessiz-sokak.mp4', title: 'Sessiz sokak', thumb: null, year: 1924 }],
};

/** Gives back what the long poll tells about an open conversation. */
export function addWatchRoutes(
  chat: ChatAccess,
  spaces: Spaces,
  watching: WatchRooms,
): (account: Account, conversationId: number) => WatchSession | null {
  const { core, world, inside, signed } = chat;

  type Below = (handler: (place: WatchPlace, call: Call) => unknown) => Handler;
  const inConversation: Below = (handler) =>
    inside(({ account, conversation }, call) => {
      if (!watchAllowedKind(conversation.kind)) throw new Refusal(403, 'Burada birlikte izlenemez.', 'forbidden');
      const { is_admin } = detailView(world, conversation, account.id);
      return handler({ account, key: conversation.id, admin: is_admin }, call);
    });
  const inRoom: Below = (handler) =>
    signed((call, account) => {
      const { room, member } = spaces.roomPlaceOf(account, Number(call.params[0]));
      return handler({ account, key: -room.id, admin: manages(member) }, call);
    });

  for (const [base, below] of [
    ['/chat/conversations/{}/watch', inConversation],
    [`${SPACES}/rooms/{}/watch`, inRoom],
  ] as const) {
    core.route(
      'GET',
      base,
      below((place) => ({ watch: watching.view(place), server_ms: watching.now() })),
    );
    core.route(
      'POST',
      base,
      below((place, { body }) => ({
        watch: watching.start(place, body.url, body.control === 'all' ? 'all' : 'host'),
      })),
    );
    core.route(
      'POST',
      `${base}/control`,
      below((place, { body }) => ({ watch: watching.control(place, body as unknown as WatchAction) })),
    );
    core.route(
      'POST',
      `${base}/presence`,
      below((place, { body }) => ({ watch: watching.presence(place, body.leave === true) })),
    );
    core.route(
      'POST',
      `${base}/reactions`,
      below((place, { body }) => watching.react(place, text(body.emoji))),
    );
    core.route(
      'GET',
      `${base}/history`,
      below(({ key }) => ({ items: watching.history(key) })),
    );
  }

  core.route(
    'GET',
    '/chat/watch/catalog',
    signed(() => CATALOG),
  );
  core.route(
    'GET',
    '/chat/watch/live',
    signed((_call, account) => ({
      live: conversationsOf(world, account.id).flatMap((conversation) => {
        const session = watching.inBrief(conversation.id);
        return session ? [{ conversation_id: conversation.id, ...session }] : [];
      }),
    })),
  );

  // Ten minutes that show their own time, under any name.
  core.openFile('/film/{}.webm', () => new FileAnswer(readFileSync('test/film.webm'), 'video/webm'));

  return (account, key) => watching.view({ account, key, admin: false });
}
