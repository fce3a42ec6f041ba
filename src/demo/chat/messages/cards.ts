import type { CardKind, CardSearchItem, Message, ShareCardInput } from '@/api/records/chat';
import { findCards, seenCard } from '../../business/businessCards';
import type { MockApi } from '../../MockApi';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { forbidden, msg } from '../chatBuilders';
import type { MockPro } from '../MockPro';

function refusePersonal(pro: MockPro): void {
  if (pro.personal()) throw forbidden('Kişisel hesaplar iş kartı paylaşamaz.');
}

/** The back end, as far as cards need it. */
type Desk = Pick<MockApi, 'pro' | 'biz' | 'ctx'>;

export function cardSearch(mock: Desk, kind: CardKind, text: string): CardSearchItem[] {
  refusePersonal(mock.pro);
  return findCards(mock.biz, kind, text, mock.ctx());
}

export function shareCard(mock: Desk, conversationId: number, input: ShareCardInput): Message {
  const { pro } = mock;
  refusePersonal(pro);
  const { s } = pro;
  if (!pro.detail(conversationId).cards_allowed) throw forbidden('Bu sohbette kart paylaşılamaz.');
  const earlier = s.sentAs(conversationId, input.client_uuid);
  if (earlier) return earlier;
  const message = msg(s.takeId(), conversationId, MOCK_ME_ID, pro.meName(), input.comment?.trim() || null, 0, {
    type: 'card',
    card: seenCard(mock.biz, input.kind, input.ref_id, mock.ctx()),
    client_uuid: input.client_uuid || null,
    delivery: 'sent',
    silent: input.silent === true,
  });
  s.push(conversationId, message);
  return message;
}
