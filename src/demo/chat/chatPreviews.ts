import type { ListPreview, Message, ReplyPreview } from '@/api/records/chat';
import { legacyType } from '@/chat/engine/messages/messageDelivery';
import { plainText } from '@/chat/engine/messages/richText';
import { MOCK_ME_ID } from '../people/demoPeople';

/** A message of the newer kinds in one line; of any other kind its text without marks. */
export function proPreview(message: Message): string {
  if (message.view_once) return '📷 Tek seferlik fotoğraf';
  if (message.type === 'poll') return `📊 ${message.poll?.question || 'Anket'}`;
  if (message.type === 'card') return `🗂 ${message.card?.title || 'Kart'}`;
  return plainText(message.body);
}

/** As the server writes it: unlike the app's own previews, with the text's marks left in. */
function serverPreview(message: Message): string {
  const { type, body, attachment } = message;
  if (message.view_once || type === 'poll' || type === 'card') return proPreview(message);
  switch (type) {
    case 'sticker':
      return 'Pemmo-san çıkartması';
    case 'image':
      return `📷 ${body || 'Fotoğraf'}`;
    case 'voice':
      return '🎤 Sesli mesaj';
    case 'file':
      return `📄 ${body || attachment?.name || 'Belge'}`;
    default:
      return body ?? '';
  }
}

export const listPreview = (
  message: Message,
  text = serverPreview(message),
  who = message.user_id === MOCK_ME_ID ? 'Sen' : '',
): ListPreview => ({ text, who, system: message.type === 'system', deleted: false, type: legacyType(message.type) });

export const replyRef = (quoted: Message): ReplyPreview => ({
  id: quoted.id,
  user_id: quoted.user_id,
  user_name: quoted.user_name,
  body: serverPreview(quoted),
  type: legacyType(quoted.type),
  deleted: quoted.deleted,
});
