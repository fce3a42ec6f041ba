/*
 * Simulates sending and uploading in the demo chat. Both operations wait first and only then read
 * `mock.s` and `mock.pro`, so they act on the world that is current after the wait; each then
 * takes an id, pushes the message and returns it through `copied`. `send` also recognises a
 * repeated client id and starts an automatic answer, which arrives later on a timer.
 */
import type { ChatCoreOperations, Message } from '@/api/records/chat';
import { resampleBars } from '@/api/voiceWaveform';
import { copied, isoTime, pause } from '../answering';
import type { MockApi } from '../MockApi';
import { MOCK_ME_ID } from '../people/demoPeople';
import { msg } from './chatBuilders';
import { replyRef } from './chatPreviews';

const EDITABLE_MS = 48 * 3_600_000;
const TYPING_MS = 2500;
/**
 * Comes 100 ms after the typing time has run out, so the answer does not appear while the other
 * person still seems to be typing.
 */
const REPLY_AFTER_MS = 2600;
const REPLIES = ['Tamamdır 👍', 'Anlaşıldı, teşekkürler!', 'Hemen bakıyorum.'] as const;

/** The other person types, answers, and has read everything by then. */
function answerBack({ s, pro }: MockApi, conversationId: number): void {
  // Only chats with a single other party answer; groups, branches and announcements stay quiet.
  if (!['direct', 'direct_x', 'support'].includes(s.find(conversationId).kind)) return;
  s.typingUntil = Date.now() + TYPING_MS;
  // Typing adds no message, so the version must grow here for clients to notice it.
  s.version += 1;
  s.later(REPLY_AFTER_MS, () => {
    // Looked up again because the conversation may be gone when the timer fires; the answer is
    // then dropped.
    const detail = s.convs.find(({ id }) => id === conversationId)?.detail;
    const other = detail?.members.find(({ id }) => id !== MOCK_ME_ID);
    if (!detail || !other) return;
    s.typingUntil = 0;
    const text = REPLIES[Math.floor(Math.random() * REPLIES.length)]!;
    s.push(
      conversationId,
      msg(s.takeId(), conversationId, other.id, other.name, text, 0, { user_mirelo: other.mirelo }),
    );
    // Read after the answer is pushed, so the marks also take in messages sent during the wait.
    detail.peer_read = s.nextId;
    detail.peer_delivered = s.nextId;
    pro.markDelivered(conversationId, 'read');
  });
}

export function sendOperations(mock: MockApi): Pick<ChatCoreOperations, 'send' | 'upload'> {
  return {
    async send(id, { body, sticker, reply_to_id, client_id, silent }) {
      await pause(350);
      const { s, pro } = mock;
      pro.ensure();
      // Must come before an id is taken: a retry with the same `client_id` gets the first message
      // back and causes neither a second message nor a second answer.
      const earlier = s.sentAs(id, client_id);
      if (earlier) return copied(earlier);

      const text = sticker ?? body ?? '';
      const extras = pro.decorateOwn(id, text, client_id, silent === true);
      // A reply id not found in this conversation leaves the message without a quote instead of
      // failing.
      const quoted = s.messagesOf(id).find((message) => message.id === reply_to_id);
      const message = msg(s.takeId(), id, MOCK_ME_ID, mock.meName(), text, 0, {
        type: sticker ? 'sticker' : 'text',
        editable_until: sticker ? null : isoTime(Date.now() + EDITABLE_MS),
        reply: quoted ? replyRef(quoted) : null,
        ...extras,
      });
      s.push(id, message);
      pro.afterSend(id, message);
      answerBack(mock, id);
      return copied(message);
    },

    async upload(id, input, onProgress) {
      // Five steps of 150 ms, so progress reaches 1 after 750 ms, before the message exists.
      for (const step of [0.2, 0.4, 0.6, 0.8, 1]) {
        await pause(150);
        onProgress?.(step);
      }
      const { s, pro } = mock;
      pro.ensure();
      // Called only for its check: an unknown conversation throws before an id is used up.
      s.find(id);
      const { kind, uri, mime, size, name, width, height, duration_ms, waveform, caption, view_once } = input;
      // A view-once message drops its caption, and `||` turns an empty caption into null.
      const message: Message = msg(s.takeId(), id, MOCK_ME_ID, mock.meName(), view_once ? null : caption || null, 0, {
        type: kind,
        client_uuid: input.client_id,
        delivery: 'sent',
        silent: input.silent === true,
        ...(view_once && { view_once: { opened: false, can_open: false } }),
        attachment: {
          id: s.nextId,
          kind,
          url: uri,
          thumb: kind === 'image' ? uri : null,
          mime,
          size: size ?? 0,
          name: kind === 'file' ? name : null,
          width: width ?? null,
          height: height ?? null,
          duration_ms: duration_ms ?? null,
          ...(kind === 'voice' && { waveform: resampleBars(waveform) }),
        },
      });
      s.push(id, message);
      return copied(message);
    },
  };
}
