/*
 * Tells who has seen a message of mine and opens view-once photos. Receipts are not recorded per
 * person: they are worked out from the message's delivery state and the order of the members.
 * Opening a photo changes the message for good, so a second attempt fails.
 */
import { ApiError } from '@/api/errors';
import type { ReadReceipts, ViewOnceOpening } from '@/api/records/chat';
import { notFound } from '../../answering';
import { deliveryNote } from '../../demoDrawings';
import { demoImage } from '../../demoPictures';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { forbidden } from '../chatBuilders';
import type { MockPro } from '../MockPro';

const OPEN_SECONDS = 60;

/** Who has seen a message of mine. */
export function receipts({ s }: MockPro, conversationId: number, messageId: number): ReadReceipts {
  const message = s.messagesOf(conversationId).find(({ id }) => id === messageId);
  // A message that is not found has no user_id and is refused here too.
  if (message?.user_id !== MOCK_ME_ID) throw forbidden('Yalnızca kendi mesajlarınızın görenlerini görebilirsiniz.');
  const people = s
    .find(conversationId)
    .detail.members.filter(({ id }) => id !== MOCK_ME_ID)
    .map(({ id, name, avatar }) => ({ id, name, avatar }));

  if (message.delivery === 'read') return { read: people, delivered: [], pending: [], hidden: 0 };
  if (message.delivery === 'delivered') {
    // Half of the others, rounded up, count as readers: 2 of 3, 1 of 2. A single other person
    // stays under delivered, since one reader would contradict the state.
    const readers = people.length > 1 ? Math.ceil(people.length / 2) : 0;
    return { read: people.slice(0, readers), delivered: people.slice(readers), pending: [], hidden: 0 };
  }
  // In the remaining states the first person has it and the rest wait; with two others that is one
  // each and nobody hidden.
  return { read: [], delivered: people.slice(0, 1), pending: people.slice(1), hidden: people.length > 2 ? 1 : 0 };
}

export function openViewOnce({ s }: MockPro, conversationId: number, messageId: number): ViewOnceOpening {
  const message = s.messagesOf(conversationId).find(({ id }) => id === messageId);
  if (!message?.view_once) throw notFound('Fotoğraf bulunamadı.');
  if (message.user_id === MOCK_ME_ID) throw forbidden('Gönderdiğiniz tek seferlik fotoğrafı açamazsınız.');
  if (message.view_once.opened || !message.view_once.can_open) {
    throw new ApiError('Bu fotoğraf zaten açıldı.', 410, 'gone');
  }
  // Marked as opened before the picture is returned, so the next call ends in the 410 above.
  message.view_once = { opened: true, can_open: false };
  s.version += 1;
  return { url: demoImage('#f59e0b', '#ef4444', 'Tek seferlik · tanıtım', deliveryNote), expires_in: OPEN_SECONDS };
}
