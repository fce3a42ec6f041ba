import { clientId, tempId } from '@/api/ids';
import type { Message, OutgoingUpload, ReplyPreview } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { resampleBars } from '@/api/voiceWaveform';
import { legacyType, previewText } from '@/chat/engine/messages/messageDelivery';
import type { PollDraft } from './threadState';

function replyPreview(message: Message): ReplyPreview {
  const { id, user_id, user_name, type, deleted } = message;
  return { id, user_id, user_name, body: previewText(message), type: legacyType(type), deleted };
}

/** A quoted message that the server does not have yet is shown, but not sent. */
export const replyId = (replyTo?: Message | null): number | null => (replyTo && replyTo.id > 0 ? replyTo.id : null);

export type OptimisticMessage = Message & { client_id: string };

/** What stands in the thread until the server has answered. */
export function optimisticMessage(
  me: Me | null,
  conversationId: number,
  fields: Partial<Message>,
  replyTo?: Message | null,
): OptimisticMessage {
  return {
    id: tempId(),
    conversation_id: conversationId,
    user_id: me?.user.id ?? null,
    user_name: me?.user.name ?? '',
    user_avatar: null,
    user_mirelo: false,
    type: 'text',
    body: null,
    deleted: false,
    edited: false,
    reply: replyTo ? replyPreview(replyTo) : null,
    attachment: null,
    reactions: [],
    created_at: new Date().toISOString(),
    editable_until: null,
    can_delete: false,
    auto: null,
    call: null,
    pending: 'sending',
    ...fields,
    client_id: fields.client_id ?? clientId(),
  };
}

export function uploadFields(upload: OutgoingUpload): Partial<Message> {
  const { kind, uri, name, mime, size, width, height, duration_ms, waveform, caption, view_once } = upload;
  return {
    type: kind,
    body: caption || null,
    local_uri: uri,
    progress: 0,
    ...(view_once && { view_once: { opened: false, can_open: false } }),
    attachment: {
      id: 0,
      kind,
      url: uri,
      thumb: null,
      mime,
      size: size ?? 0,
      name: kind === 'file' ? name : null,
      width: width ?? null,
      height: height ?? null,
      duration_ms: duration_ms ?? null,
      ...(kind === 'voice' && { waveform: resampleBars(waveform) }),
    },
  };
}

export function pollFields({ question, options, multiple, anonymous, silent }: PollDraft): Partial<Message> {
  return {
    type: 'poll',
    silent: Boolean(silent),
    poll: {
      id: 0,
      question,
      multiple: Boolean(multiple),
      anonymous: Boolean(anonymous),
      closed: false,
      closed_at: null,
      can_close: true,
      can_vote: false,
      total_voters: 0,
      my_votes: [],
      options: options.map((text, index) => ({ id: -1 - index, text, votes: 0, me: false, voters: [] })),
    },
  };
}
