/*
 * Answers three kinds of request about a conversation: a summary, a translation and a transcript.
 * The texts come from fixed strings or are built from the messages, so no model is called. Each
 * exported function passes the gate first, then reads the messages, and wraps its text in the same
 * labelled answer. Nothing here changes the conversation.
 */
import type { KioSummary, KioTranscript, KioTranslation, Message } from '@/api/records/chat';
import { KIO_LABEL } from '@/chat/engine/config/proDefaults';
import { plainText } from '@/chat/engine/messages/richText';
import { invalid } from '../../answering';
import { forbidden } from '../chatBuilders';
import type { MockPro } from '../MockPro';

const SUMMARISED_MAX = 60;
const UNREAD_MAX = 6;
const BRANCH_CHAT_ID = 4;

const BRANCH_SUMMARY = [
  '• Kişi 1 cumartesi erken gelecekleri belirlemek için anket açtı; şu an "08:00" önde.',
  '• Malzeme talebi #51 onaylandı, yarın sevk edilecek.',
  '• Süt stoğu kritik seviyede (4 / 12 adet).',
  '• Senden bugün gün sonu raporunu paylaşman istendi.',
];

/**
 * The key must equal the plain text of a message exactly, down to the curly apostrophe; otherwise
 * the translation falls back to the prefixed original.
 */
const ENGLISH = new Map([
  ['Günaydın! Bugün somon az geldi.', 'Good morning! We got less salmon today.'],
  ['Olur, 6’da oradayım 👍', 'Sure, I’ll be there at 6 👍'],
]);

const TRANSCRIPT =
  'Merhaba, yarın sabah teslimat dokuzda gelecek. Kasaya not bırakıyorum, gelen ürünleri sayıp sisteme girelim.';

const answer = (text: string) => ({ ai: true as const, label: KIO_LABEL, text });

/**
 * Refuses when the detail holds no kio entry as well as when it is not allowed. An empty reason
 * also gives way to the default text.
 */
function kioGate(pro: MockPro, conversationId: number): void {
  const { kio } = pro.detail(conversationId);
  if (!kio?.allowed) throw forbidden(kio?.reason || 'Kio bu sohbette kapalı.');
}

const findMessage = (pro: MockPro, conversationId: number, messageId: number): Message | undefined =>
  pro.s.messagesOf(conversationId).find(({ id }) => id === messageId);

export function kioSummary(pro: MockPro, conversationId: number, scope?: 'unread' | 'recent'): KioSummary {
  kioGate(pro, conversationId);
  // System messages go before the cut, so they use up none of the 60 places.
  const messages = pro
    .visible(conversationId)
    .filter(({ type }) => type !== 'system')
    .slice(-SUMMARISED_MAX);
  const people = new Set(messages.map(({ user_name }) => user_name).filter(Boolean));
  const lines =
    conversationId === BRANCH_CHAT_ID && !pro.personal()
      ? BRANCH_SUMMARY
      : [
          `• ${messages.length} mesaj, ${people.size} kişi.`,
          '• Konuşma ağırlıkla planlama ve teslimat saatleri üzerine.',
          '• Açık bir soru: cumartesi buluşma saati netleşmedi.',
        ];
  // Only the count is capped for unread: with 10 messages it is 6, while the text still speaks of
  // 10.
  const count = scope === 'unread' ? Math.min(messages.length, UNREAD_MAX) : messages.length;
  return { ...answer(lines.join('\n')), count };
}

export function kioTranslate(pro: MockPro, conversationId: number, messageId: number, lang: string): KioTranslation {
  kioGate(pro, conversationId);
  const text = plainText(findMessage(pro, conversationId, messageId)?.body);
  if (!text) throw invalid('Çevrilecek metin yok.', undefined, 'invalid_request');
  const known = lang === 'en' ? ENGLISH.get(text) : undefined;
  return { ...answer(known ?? `(${lang.toUpperCase()}) ${text}`), lang };
}

export function kioTranscribe(pro: MockPro, conversationId: number, messageId: number): KioTranscript {
  kioGate(pro, conversationId);
  // A message that is not found has no type, so it ends in the same error as one of another type.
  if (findMessage(pro, conversationId, messageId)?.type !== 'voice') {
    throw invalid('Yalnızca sesli mesajlar yazıya çevrilebilir.', undefined, 'invalid_request');
  }
  return answer(TRANSCRIPT);
}
