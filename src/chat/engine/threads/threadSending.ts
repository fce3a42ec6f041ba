import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, isUnanswered } from '@/api/errors';
import { clientId, tempId } from '@/api/ids';
import type { Message, OutgoingUpload, SendInput, UploadInput } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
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
type Kind = 'texts' | 'files';

/** Milliseconds of silence after which a text, poll or card is sent a second time. */
const SILENCE_MS = 4000;
/** Milliseconds that such a message may keep those behind it waiting: longer than one attempt and the pause after it. */
const TEXT_TURN_MS = 30_000;

/** Milliseconds for a look whether the server can be reached. */
const LOOK_MS = 3000;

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

/** Polls and cards leave the thread when they fail. */
const isOfKind = ({ retry }: Message, kind: Kind): boolean => Boolean(retry && isUpload(retry) === (kind === 'files'));

/**
 * The answer to a request, or to a second one that does not wait for the end of the first: that may hang for long. By
 * its key the server knows a message that has arrived already. Gives null when the message needs no answer any more: the
 * long poll has brought it, or it was discarded.
 */
function answerSoon(send: () => Promise<Message>, isWanted: () => boolean): Promise<Message | null> {
  return new Promise((resolve, reject) => {
    const again = setTimeout(() => {
      // When the second one fails, the first one's end decides.
      if (isWanted()) send().then(resolve, () => {});
      else resolve(null);
    }, SILENCE_MS);
    send()
      .then(resolve, reject)
      .finally(() => clearTimeout(again));
  });
}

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
  /** Sends again, in their order, what got no answer. */
  function sendUnanswered(thread: ThreadAccess, messages: readonly Message[]): void {
    for (const message of messages) {
      if (message.pending === 'failed' && !message.refused) void sendAgain(thread, message);
    }
  }

  /**
   * Whether a file that got no answer failed for a reason of its own: it has broken the line, or cannot be read any more,
   * which looks as if there were no line.
   */
  async function hasFailedAlone(thread: ThreadAccess, clientId: string): Promise<boolean> {
    if (outgoing(thread, clientId)?.progress) return true;
    try {
      await within(LOOK_MS, getApi().presence(thread.id));
      return true;
    } catch {
      return false;
    }
  }

  /**
   * The message itself shows its failure. Without a line those of its kind behind it fail with it: they could pass it as
   * soon as the line is back. Their writer is told once, however often the phone tries again by itself.
   */
  function showFailure(thread: ThreadAccess, clientId: string, error: unknown, kind: Kind, alone: boolean): void {
    const failsAll = !alone && error instanceof ApiError && error.isNetwork;
    const isFailing = (one: Message) =>
      one.client_id === clientId || (failsAll && isOfKind(one, kind) && !one.progress);
    const failing = (thread.read()?.messages ?? []).filter((one) => one.pending === 'sending' && isFailing(one));
    for (const { client_id } of failing) {
      changeOutgoing(thread, client_id!, {
        pending: 'failed',
        failure: errorMessage(error),
        refused: !isUnanswered(error),
        alone,
        progress: undefined,
      });
    }
    const news = failing.find(({ retry, failure }) => retry && !failure);
    if (news) unsent.tell?.(news);
  }

  /**
   * Sends a message after those before it, and again when no answer comes: by its key the server knows one that has
   * arrived after all. Gives null when it has been discarded by then, or has failed with the one before it.
   * Texts and files have a line each, so that a large photo holds up no text.
   */
  function sendInTurn(
    thread: ThreadAccess,
    kind: Kind,
    clientId: string,
    send: (moving: () => void) => Promise<Message>,
  ): Promise<Message | null> {
    const isFile = kind === 'files';
    const isWaiting = () => thread.isCurrent() && outgoing(thread, clientId)?.pending === 'sending';
    const { messages = [] } = thread.read() ?? {};
    // The others are to read them in the order in which they were written.
    const before = messages.slice(0, findOutgoing(messages, clientId));
    sendUnanswered(
      thread,
      before.filter((one) => isOfKind(one, kind) && !one.alone),
    );

    const takeTurn = async (moving: () => void) => {
      if (!isWaiting()) return null;
      const attempt = (): Promise<Message | null> => {
        moving();
        // A file keeps its turn during the pause before its next attempt.
        return isFile ? send(moving).finally(moving) : answerSoon(() => send(moving), isWaiting);
      };
      let alone = false;
      try {
        return await repeated(attempt, isWaiting).catch(async (error) => {
          alone = isFile && isUnanswered(error) && (await hasFailedAlone(thread, clientId));
          // The line may have come back only just now.
          if (!alone || outgoing(thread, clientId)?.progress || !isWaiting()) throw error;
          return attempt();
        });
      } catch (error) {
        // Before the next one has its turn.
        if (isWaiting()) showFailure(thread, clientId, error, kind, alone);
        throw error;
      }
    };
    return sendInOrder(`${thread.id} ${kind}`, takeTurn, isFile ? undefined : TEXT_TURN_MS);
  }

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
        ? await sendInTurn(thread, 'files', client_id, (moving) => {
            // Each attempt begins anew.
            changeOutgoing(thread, client_id, { progress: 0 });
            return getApi().upload(conversationId, payload, (progress) => {
              moving();
              changeOutgoing(thread, client_id, { progress });
            });
          })
        : await sendInTurn(thread, 'texts', client_id, () => getApi().send(conversationId, payload));
    } catch (error) {
      // Perhaps the user is no longer in the conversation.
      if (error instanceof ApiError && error.status === 404) await load(conversationId);
      return;
    }
    if (answer) await settle(thread, { ...answer, client_id, ...(isUpload(payload) && { local_uri: payload.uri }) });
  }

  async function sendAgain(thread: ThreadAccess, { client_id, retry }: Message): Promise<void> {
    if (!retry || !client_id) return;
    // A second tap, or one on a message that has arrived after all, sends nothing.
    if (outgoing(thread, client_id)?.pending !== 'failed') return;
    changeOutgoing(thread, client_id, { pending: 'sending', refused: false, progress: 0 });
    await post(thread.id, retry);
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
        const shown: Message = {
          ...message,
          id: tempId(),
          ...(!refused && { pending: 'sending', failure: undefined }),
        };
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

    sendAgain(conversationId) {
      const thread = openThread(conversationId);
      sendUnanswered(thread, thread.read()?.messages ?? []);
    },

    retry(conversationId, message) {
      const thread = openThread(conversationId);
      // Also where the phone tries again by itself just now.
      if (message.client_id) changeOutgoing(thread, message.client_id, { failure: undefined });
      return sendAgain(thread, message);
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
