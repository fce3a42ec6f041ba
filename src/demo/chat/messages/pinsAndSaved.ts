/*
 * Keeps pinned and saved messages and copies messages into other conversations. Pins are lists per
 * conversation and saved messages one list for the user, both held on the shared pro object; the
 * flags pinned and saved on the message repeat that state and have to change together with the
 * lists. Forwarding checks each target by itself, so one request can partly succeed.
 */
import type {
  ConversationRef,
  ForwardInput,
  ForwardResult,
  Message,
  MessagePin,
  SavedPage,
  SaveResult,
} from '@/api/records/chat';
import { invalid, isoTime } from '../../answering';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { forbidden, msg } from '../chatBuilders';
import { firstWord, type MockPro } from '../MockPro';

const PINS_MAX = 10;
const FORWARD_MESSAGES_MAX = 20;
const FORWARD_TARGETS_MAX = 10;

/** A conversation as lists of messages name it; null when it is gone. */
function conversationRef({ s }: MockPro, conversationId: number): ConversationRef | null {
  const found = s.convs.find(({ id }) => id === conversationId);
  return found ? { id: found.id, kind: found.kind, title: found.title } : null;
}

function requirePinRight(pro: MockPro, conversationId: number): void {
  if (!pro.detail(conversationId).can_pin) throw forbidden('Bu sohbette mesaj sabitleme yetkiniz yok.');
}

export function pin(pro: MockPro, conversationId: number, messageId: number): MessagePin[] {
  requirePinRight(pro, conversationId);
  const message = pro.s.findMessage(conversationId, messageId);
  if (message.type === 'system' || message.view_once || message.deleted) {
    throw invalid('Bu mesaj sabitlenemez.', undefined, 'invalid_request');
  }
  // The check for an existing pin comes before the limit. Pinning one of ten pinned messages again
  // therefore returns the list unchanged, with no error and no second announcement.
  const live = pro.pins(conversationId);
  if (live.some(({ message_id }) => message_id === messageId)) return live;
  if (live.length >= PINS_MAX) throw invalid('En fazla 10 mesaj sabitlenebilir. Önce birini kaldırın.');
  // The newest pin goes to the front, and a new array replaces the stored one: 402 pinned onto 404
  // and 401 gives 402, 404, 401.
  pro.pinsBy.set(conversationId, [pro.pinFor(conversationId, messageId)!, ...live]);
  message.pinned = true;
  pro.note(conversationId, `${firstWord(pro.meName())} bir mesajı sabitledi`);
  return pro.pins(conversationId);
}

export function unpin(pro: MockPro, conversationId: number, messageId: number): MessagePin[] {
  requirePinRight(pro, conversationId);
  // A conversation without stored pins counts as an empty list, and an id that is not pinned
  // simply removes nothing.
  const kept = (pro.pinsBy.get(conversationId) ?? []).filter(({ message_id }) => message_id !== messageId);
  pro.pinsBy.set(conversationId, kept);
  const message = pro.s.messagesOf(conversationId).find(({ id }) => id === messageId);
  if (message) message.pinned = false;
  pro.s.version += 1;
  return pro.pins(conversationId);
}

// Saved messages -------------------------------------------------------------

export const saved = (pro: MockPro): SavedPage => ({
  items: [...pro.savedList]
    .sort((a, b) => Date.parse(b.saved_at) - Date.parse(a.saved_at))
    .map(({ saved_at, conversation_id, message_id }) => ({
      saved_at,
      message_id,
      conversation: conversationRef(pro, conversation_id),
      message: pro.visible(conversation_id).find(({ id }) => id === message_id) ?? null,
    })),
  next_before: null,
});

export function save(pro: MockPro, conversationId: number, messageId: number): SaveResult {
  const message = pro.s.findMessage(conversationId, messageId);
  if (message.view_once) throw invalid('Tek seferlik fotoğraf kaydedilemez.', undefined, 'invalid_request');
  // The message id alone decides whether it is already saved. Saving again keeps the first
  // saved_at, and with it the place in the list.
  if (!pro.savedList.some(({ message_id }) => message_id === messageId)) {
    pro.savedList.push({ saved_at: isoTime(), conversation_id: conversationId, message_id: messageId });
  }
  message.saved = true;
  pro.s.version += 1;
  return { ok: true, saved: true };
}

export function unsave(pro: MockPro, messageId: number): SaveResult {
  // This loop must run before the entry is removed: the caller gives only a message id, and the
  // entry is what tells which conversation holds the message.
  for (const { conversation_id, message_id } of pro.savedList) {
    const message = pro.s.messagesOf(conversation_id).find(({ id }) => id === message_id);
    if (message_id === messageId && message) message.saved = false;
  }
  pro.savedList = pro.savedList.filter(({ message_id }) => message_id !== messageId);
  pro.s.version += 1;
  return { ok: true, saved: false };
}

// Forwarding -----------------------------------------------------------------

const canTravel = (message: Message, cardsAllowed: boolean): boolean =>
  message.type !== 'system' &&
  message.type !== 'poll' &&
  !message.view_once &&
  !message.deleted &&
  (message.type !== 'card' || cardsAllowed);

export function forward(pro: MockPro, { conversation_id, message_ids, targets, silent }: ForwardInput): ForwardResult {
  const { s } = pro;
  if (message_ids.length < 1 || message_ids.length > FORWARD_MESSAGES_MAX) throw invalid('1–20 mesaj iletilebilir.');
  if (targets.length < 1 || targets.length > FORWARD_TARGETS_MAX) throw invalid('En fazla 10 sohbete iletilebilir.');
  // Filtering the conversation, not walking the ids, keeps its own order and drops repeated or
  // unknown ids: 402, 401, 404, 405, 401 becomes 401, 402, 404, 405.
  const sources = s.messagesOf(conversation_id).filter(({ id }) => message_ids.includes(id));

  // Returns the new ids on success and a reason as a string on refusal. A refusal is not thrown,
  // so the remaining targets still get their turn.
  const sendTo = (target: number): number[] | string => {
    if (!s.convs.some(({ id }) => id === target)) return 'Sohbet bulunamadı.';
    const { can_post, cards_allowed } = pro.detail(target);
    if (!can_post) return 'Bu sohbete yazamazsınız.';
    // What may travel is decided per target, since cards depend on it; only an explicit false bars
    // them. Each copy gets its own id and my name, and forwarded_many is set only if the source
    // was itself a forwarded message.
    const copies = sources
      .filter((source) => canTravel(source, cards_allowed !== false))
      .map(({ type, body, attachment, card, link, forwarded }) =>
        msg(s.takeId(), target, MOCK_ME_ID, pro.meName(), body, 0, {
          type,
          attachment,
          card: card ?? null,
          link: link ?? null,
          forwarded: true,
          forwarded_many: forwarded === true,
          delivery: 'sent',
          silent: silent === true,
        }),
      );
    // Pushing starts only after the copies for this target are complete.
    for (const copy of copies) s.push(target, copy);
    return copies.length ? copies.map(({ id }) => id) : 'İletilebilir mesaj yok.';
  };

  const result: ForwardResult = { sent: [], failed: [] };
  for (const target of targets) {
    const outcome = sendTo(target);
    if (typeof outcome === 'string') result.failed.push({ conversation_id: target, message: outcome });
    else result.sent.push({ conversation_id: target, message_ids: outcome });
  }
  // There is at least one target, so an empty sent list means that failed has a first entry to
  // take the reason from.
  if (!result.sent.length) throw forbidden(result.failed[0]!.message);
  return result;
}
