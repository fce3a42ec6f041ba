/*
 * Finds business records and posts them into conversations as cards. A message keeps the card's
 * kind and id inside a function instead of fixed content.
 */
import type { CardKind } from '@/api/records/chat';
import { findCards, seenCard } from '@/demo/business/businessCards';
import type { MockBiz } from '@/demo/business/MockBiz';
import { type ChatAccess, text } from '../chatAccess.ts';
import { Refusal } from '../core.ts';
import { contextOf } from './businessRoutes.ts';

/** The business's records in its people's conversations. */
export function addCardRoutes({ core, world, signed, inside, show, guardPost, sentBefore }: ChatAccess, biz: MockBiz) {
  core.route(
    'GET',
    '/chat/cards/search',
    signed(({ query }, account) => {
      if (account.role === 'personal') throw new Refusal(403, 'Kişisel hesaplar iş kartı paylaşamaz.', 'forbidden');
      return { items: findCards(biz, query.get('kind') as CardKind, query.get('q') ?? '', contextOf(account)) };
    }),
  );
  core.route(
    'POST',
    '/chat/conversations/{}/cards',
    inside((place, { body }) => {
      const uuid = text(body.client_uuid);
      // Looked up before the guards, so a repeated request gets its first message back even if the
      // sender may no longer post.
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      if (place.account.role === 'personal')
        throw new Refusal(403, 'Kişisel hesaplar iş kartı paylaşamaz.', 'forbidden');
      const kind = text(body.kind);
      const id = Number(body.ref_id);
      const message = world.addMessage(place.conversation, {
        type: 'card',
        userId: place.account.id,
        body: text(body.comment) || null,
        clientUuid: uuid || null,
        silent: body.silent === true,
        // Worked out for each viewer with that person's own role and branch, so two members may
        // see different cards in one message. The title below is fixed at sending, as the sender
        // sees it.
        card: (viewer) => seenCard(biz, kind, id, contextOf(viewer)),
        cardTitle: `🗂 ${seenCard(biz, kind, id, contextOf(place.account)).title}`,
      });
      return show(place, message);
    }),
  );
}
