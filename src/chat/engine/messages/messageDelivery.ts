import type { Message, MessageType, PreviewType } from '@/api/records/chat';
import { plainText } from './richText';

type Previewed = Pick<Message, 'type' | 'body'> & {
  deleted?: boolean;
  view_once?: unknown;
  attachment?: { name?: string | null } | null;
  poll?: { question: string } | null;
  card?: { title: string } | null;
};

/** A message in one line, for list rows and quotes. */
export function previewText(message: Previewed): string {
  if (message.deleted) return 'Silinmiş mesaj';
  if (message.view_once) return '📷 Tek seferlik fotoğraf';
  const body = plainText(message.body);
  switch (message.type) {
    case 'sticker':
      return 'Pemmo-san çıkartması';
    case 'image':
      return `📷 ${body || 'Fotoğraf'}`;
    case 'voice':
      return '🎤 Sesli mesaj';
    case 'file':
      return `📄 ${body || message.attachment?.name || 'Belge'}`;
    case 'poll':
      return `📊 ${message.poll?.question ?? 'Anket'}`;
    case 'card':
      return `🗂 ${message.card?.title ?? 'Kart'}${message.body ? ` · ${body}` : ''}`;
    default:
      return body;
  }
}

/** The type that list previews and quotes carry: those who read them know no polls and cards. */
export const legacyType = (type: MessageType): PreviewType => (type === 'poll' || type === 'card' ? 'text' : type);

export type DeliveryState = 'sending' | 'failed' | 'sent' | 'delivered' | 'read';

const ORDER: readonly DeliveryState[] = ['sent', 'delivered', 'read'];

/** The highest message ids that the other side has read and received. */
export interface DeliveryMarks {
  peerRead: number | null;
  peerDelivered: number | null;
}

/**
 * Failed, also while the phone tries again by itself: without a line, notices that come and go with each attempt would
 * move the whole conversation.
 */
export const hasFailed = ({ pending, failure, progress }: Pick<Message, 'pending' | 'failure' | 'progress'>): boolean =>
  pending === 'failed' || (pending === 'sending' && Boolean(failure) && !progress);

/** How far one of the user's own messages has come. */
export function deliveryOf(
  message: Pick<Message, 'id' | 'pending' | 'failure' | 'progress' | 'delivery'>,
  { peerRead, peerDelivered }: DeliveryMarks,
): DeliveryState {
  if (hasFailed(message)) return 'failed';
  if (message.pending) return message.pending;
  if (message.id <= 0) return 'sending';
  const reached = (upto: number | null) => upto !== null && upto >= message.id;
  const byMarks = reached(peerRead) ? 'read' : reached(peerDelivered) ? 'delivered' : 'sent';
  const own = message.delivery ?? 'sent';
  return ORDER.indexOf(byMarks) > ORDER.indexOf(own) ? byMarks : own;
}

const LABELS: Record<DeliveryState, string> = {
  sending: 'Gönderiliyor',
  failed: 'Gönderilemedi',
  sent: 'Gönderildi',
  delivered: 'İletildi',
  read: 'Okundu',
};

export const deliveryLabel = (state: DeliveryState): string => LABELS[state];
