import type { CardKind, CardSearchItem, Message, ShareCardInput } from '@/api/records/chat';
import { foldTurkish as fold } from '@/chat/engine/messages/turkishFold';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { forbidden, msg } from '../chatBuilders';
import { cardOf, cardsOf } from '../demoCards';
import type { MockPro } from '../MockPro';

/** Customers are found by their whole phone number only. */
const PHONE_DIGITS = 10;

function refusePersonal(pro: MockPro): void {
  if (pro.personal()) throw forbidden('Kişisel hesaplar iş kartı paylaşamaz.');
}

export function cardSearch(pro: MockPro, kind: CardKind, text: string): CardSearchItem[] {
  refusePersonal(pro);
  const wanted = fold(text.trim());
  const isWholeNumber = text.replace(/[^0-9]/g, '').length >= PHONE_DIGITS;
  return cardsOf(kind)
    .filter(({ title, subtitle, ref_id }) =>
      kind === 'loyalty_customer' ? isWholeNumber : fold(`${title} ${subtitle} ${ref_id}`).includes(wanted),
    )
    .map(({ ref_id, title, subtitle }) => ({ kind, ref_id, title, subtitle }));
}

export function shareCard(pro: MockPro, conversationId: number, input: ShareCardInput): Message {
  refusePersonal(pro);
  const { s } = pro;
  if (!pro.detail(conversationId).cards_allowed) throw forbidden('Bu sohbette kart paylaşılamaz.');
  const earlier = s.sentAs(conversationId, input.client_uuid);
  if (earlier) return earlier;
  const message = msg(s.takeId(), conversationId, MOCK_ME_ID, pro.meName(), input.comment?.trim() || null, 0, {
    type: 'card',
    card: cardOf(input.kind, input.ref_id),
    client_uuid: input.client_uuid || null,
    delivery: 'sent',
    silent: input.silent === true,
  });
  s.push(conversationId, message);
  return message;
}
