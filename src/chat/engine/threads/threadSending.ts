import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, isUnanswered } from '@/api/errors';
import { clientId, tempId } from '@/api/ids';
import type { Message, OutgoingUpload, SendInput, UploadInput } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { patchConversation } from '@/chat/engine/conversations/conversationList';
import { legacyType, previewText } from '@/chat/engine/messages/messageDelivery';
import { repeated } from '@/services/repeated';
import { sendInOrder } from '@/services/sendInOrder';
import { isLocal, isOutgoing, withLocalFields } from './mergeMessages';
import { refreshMessageLists } from './messageLists';
import { type OptimisticMessage, optimisticMessage, pollFields, replyId, uploadFields } from './optimisticMessage';
import type { OpenThread, ThreadAccess } from './threadAccess';
import type { ThreadLoading, ThreadSending } from './threadState';
import { isUpload, unsentMessages } from './unsentMessages';

type Payload = SendInput | UploadInput;

/** Who is told of a message that could not be sent. */
export const unsent: { tell: ((message: Message) => void) | null } = { tell: null };

/** Index of the local message with this client id, or -1. Local messages stand at the end, so the search is short. */
function findOutgoing(messages: readonly Message[], clientId: string): number {
  for (let place = messages.length - 1; place >= 0 && isLocal(messages[place]!); place -= 1) {
    if (messages[place]!.client_id === clientId) return place;
  }
  return -1;
}

const outgoing = (thread: ThreadAccess, clientId: string): Message | undefined => {
  const messages = thread.read()?.messages ?? [];
  return messages[findOutgoing(messages, clientId)];
};

function changeOutgoing(thread: ThreadAccess, clientId: string, changes: Partial<Message>): void {
  if (!outgoing(thread, clientId)) return;
  thread.write(({ messages }) => {
    const place = findOutgoing(messages, clientId);
    return { messages: messages.with(place, { ...messages[place]!, ...changes }) };
  });
}

const dropOutgoing = (thread: ThreadAccess, clientId: string): void =>
  thread.write(({ messages }) => ({ messages: messages.filter((message) => !isOutgoing(message, clientId)) }));

/** Shows the message just sent in the conversation list, unless the row has a newer one. */
function showInList(conversationId: number, message: Message): void {
  patchConversation(conversationId, (row) =>
    row.last_at > message.created_at
      ? row
      : {
          ...row,
          last_at: message.created_at,
          unread: 0,
          preview: {
            text: previewText(message),
            who: 'Sen',
            system: false,
            deleted: false,
            type: legacyType(message.type),
          },
        },
  );
}

export function threadSending(openThread: OpenThread, load: ThreadLoading['load']): ThreadSending {
  /**
   * Sends a message after those before it. Gives null when it has been discarded by then.
   * Texts and files have a line each, so that a large photo holds up no text.
   */
  const sendInTurn = (
    thread: ThreadAccess,
    kind: 'texts' | 'files',
    clientId: string,
    send: (moving: () => void) => Promise<Message>,
  ): Promise<Message | null> =>
    sendInOrder(`${thread.id} ${kind}`, async (moving) => (outgoing(thread, clientId) ? send(moving) : null));

  /** Puts the server's copy in the place of the local message, if the long poll has not done so already. */
  async function settle(thread: ThreadAccess, answer: Message) {
    const known = thread.read()?.messages.find((one) => one.id === answer.id);
    // What the long poll has brought already may have been changed since.
    thread.add(known ? withLocalFields(known, answer) : answer);
    showInList(thread.id, answer);
    if (answer.attachment || answer.link) refreshMessageLists(thread.id);
    // An old part of the conversation is shown: load its end.
    if (thread.read()?.hasAfter) await load(thread.id);
  }

  async function post(conversationId: number, payload: Payload): Promise<void> {
    const thread = openThread(conversationId);
    const { client_id } = payload;
    let answer: Message | null;
    try {
      answer = isUpload(payload)
        ? await sendInTurn(thread, 'files', client_id, (moving) =>
            getApi().upload(conversationId, payload, (progress) => {
              moving();
              changeOutgoing(thread, client_id, { progress });
            }),
          )
        : // By its key the server knows a text that has arrived after all.
          await sendInTurn(thread, 'texts', client_id, () => repeated(() => getApi().send(conversationId, payload)));
    } catch (error) {
      // The message itself shows the failure. If the long poll has confirmed it meanwhile, it is no longer local, and
      // counts as sent.
      changeOutgoing(thread, client_id, {
        pending: 'failed',
        failure: errorMessage(error),
        refused: !isUnanswered(error),
        progress: undefined,
      });
      const message = outgoing(thread, client_id);
      if (message) unsent.tell?.(message);
      // Perhaps the user is no longer in the conversation.
      if (error instanceof ApiError && error.status === 404) await load(conversationId);
      return;
    }
    if (answer) await settle(thread, { ...answer, client_id, ...(isUpload(payload) && { local_uri: payload.uri }) });
  }

  function append(conversationId: number, fields: Partial<Message>, replyTo?: Message | null): OptimisticMessage {
    const message = optimisticMessage(useSession.getState().me, conversationId, fields, replyTo);
    openThread(conversationId).write(({ messages }) => ({ messages: [...messages, message], firstUnreadId: null }));
    return message;
  }

  /** Shows a message, and sends it. */
  async function sendNew(
    conversationId: number,
    content: Omit<SendInput, 'client_id'> | OutgoingUpload,
    fields: Partial<Message>,
    replyTo?: Message | null,
  ): Promise<void> {
    const retry = { ...content, client_id: clientId(), reply_to_id: replyId(replyTo) };
    append(conversationId, { ...fields, client_id: retry.client_id, retry }, replyTo);
    await post(conversationId, retry);
  }

  /** For polls and cards, which leave the thread when they fail. */
  async function create(message: OptimisticMessage, request: () => Promise<Message>): Promise<void> {
    const thread = openThread(message.conversation_id);
    const { client_id } = message;
    let answer: Message | null;
    try {
      answer = await sendInTurn(thread, 'texts', client_id, request);
    } catch (error) {
      dropOutgoing(thread, client_id);
      // The answer was lost, but the long poll has brought the message.
      const isIt = (one: Message) => one.client_id === client_id || one.client_uuid === client_id;
      if (thread.read()?.messages.some(isIt)) return;
      throw error;
    }
    if (answer) await settle(thread, { ...answer, client_id });
  }

  return {
    async sendText(conversationId, text, replyTo, { silent } = {}) {
      const body = text.trim();
      if (!body) return;
      const created_at = new Date().toISOString();
      const content = { body, ...(silent && { silent }), client_sent_at: created_at };
      await sendNew(conversationId, content, { body, silent: Boolean(silent), created_at }, replyTo);
    },

    sendSticker: (conversationId, sticker, replyTo) =>
      sendNew(conversationId, { sticker }, { type: 'sticker', body: sticker }, replyTo),

    sendUpload: (conversationId, upload, replyTo) => sendNew(conversationId, upload, uploadFields(upload), replyTo),

    sendUnsent() {
      const me = useSession.getState().me?.user.id;
      for (const message of unsentMessages()) {
        const { conversation_id, client_id, retry, refused } = message;
        const thread = openThread(conversation_id);
        if (message.user_id !== me || outgoing(thread, client_id)) continue;
        const shown: Message = { ...message, id: tempId(), ...(!refused && { pending: 'sending' }) };
        thread.write(({ messages }) => ({ messages: [...messages, shown] }));
        if (!refused) void post(conversation_id, retry);
      }
    },

    keepUpload(conversationId, upload) {
      const client_id = clientId();
      const retry = { ...upload, client_id, reply_to_id: null };
      const waiting = { pending: 'failed', refused: true, progress: undefined } as const;
      append(conversationId, { ...uploadFields(upload), client_id, retry, ...waiting });
    },

    async retry(conversationId, { client_id, retry }) {
      if (!retry || !client_id) return;
      const thread = openThread(conversationId);
      // A second tap, or one on a message that has arrived after all, sends nothing.
      if (outgoing(thread, client_id)?.pending !== 'failed') return;
      changeOutgoing(thread, client_id, { pending: 'sending', refused: false, progress: 0 });
      await post(conversationId, retry);
    },

    discard(conversationId, { client_id }) {
      if (client_id) dropOutgoing(openThread(conversationId), client_id);
    },

    async sendPoll(conversationId, { client_id, ...poll }, replyTo) {
      const message = append(conversationId, { ...pollFields(poll), client_id }, replyTo);
      await create(message, () =>
        getApi().createPoll(conversationId, {
          ...poll,
          client_uuid: message.client_id,
          reply_to_id: replyId(replyTo) ?? undefined,
        }),
      );
    },

    async shareCard(conversationId, draft, comment = '', { silent } = {}) {
      const { client_id, kind, ref_id, title, subtitle } = draft;
      const body = comment.trim();
      const card = { kind, ref_id, available: true, title, subtitle };
      const message = append(conversationId, {
        type: 'card',
        body: body || null,
        silent: Boolean(silent),
        card,
        client_id,
      });
      await create(message, () =>
        getApi().shareCard(conversationId, {
          kind,
          ref_id,
          comment: body || undefined,
          silent: silent || undefined,
          client_uuid: message.client_id,
        }),
      );
    },
  };
}
