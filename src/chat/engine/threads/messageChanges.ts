import { ApiError, getApi } from '@/api/apiFactory';
import type { Message, Reaction } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { applyVote } from '@/chat/engine/messages/pollRules';
import { isLocal, mergeMessages, withLocalFields } from './mergeMessages';
import type { OpenThread, ThreadAccess } from './threadAccess';
import { deleteChoice, REMOVE_MS, withoutIds } from './threadRules';
import type { MessageChanges } from './threadState';

function toggleReaction(reactions: readonly Reaction[], emoji: string): Reaction[] {
  const mine = reactions.find(({ e }) => e === emoji);
  if (!mine) return [...reactions, { e: emoji, n: 1, me: true }];
  const changed = { ...mine, n: mine.n + (mine.me ? -1 : 1), me: !mine.me };
  return reactions.map((one) => (one === mine ? changed : one)).filter(({ n }) => n > 0);
}

/** A message that has left the thread meanwhile does not come back. */
function changeMessage(thread: ThreadAccess, id: number, change: (message: Message) => Message): void {
  if (!thread.read()?.messages.some((one) => one.id === id)) return;
  thread.write(({ messages }) => ({ messages: messages.map((one) => (one.id === id ? change(one) : one)) }));
}

export function messageChanges(openThread: OpenThread): MessageChanges {
  const messageNow = (thread: ThreadAccess, message: Message): Message =>
    thread.read()?.messages.find(({ id }) => id === message.id) ?? message;

  /** Shows the changes at once. They go when the server refuses; whatever else has changed meanwhile stays. */
  async function optimistic<T>(
    thread: ThreadAccess,
    before: Message,
    changes: Partial<Message>,
    request: () => Promise<T>,
  ): Promise<T> {
    changeMessage(thread, before.id, (message) => ({ ...message, ...changes }));
    try {
      return await request();
    } catch (error) {
      const earlier = Object.fromEntries(Object.keys(changes).map((key) => [key, before[key as keyof Message]]));
      changeMessage(thread, before.id, (message) => ({ ...message, ...earlier }));
      throw error;
    }
  }

  /** The same for a request that answers with the message. */
  async function edited(
    conversationId: number,
    message: Message,
    change: (message: Message) => Partial<Message>,
    request: () => Promise<Message>,
  ): Promise<void> {
    const thread = openThread(conversationId);
    const before = messageNow(thread, message);
    const answer = await optimistic(thread, before, change(before), request);
    changeMessage(thread, message.id, (held) => withLocalFields(answer, held));
  }

  return {
    edit: (id, message, body) =>
      edited(
        id,
        message,
        () => ({ body, edited: true }),
        () => getApi().edit(id, message.id, body),
      ),

    react: (id, message, emoji) =>
      edited(
        id,
        message,
        ({ reactions }) => ({ reactions: toggleReaction(reactions, emoji) }),
        () => getApi().react(id, message.id, emoji),
      ),

    dropLink: (id, message) =>
      edited(
        id,
        message,
        () => ({ link: null }),
        () => getApi().dropLinkPreview(id, message.id),
      ),

    remove: (id, message) =>
      edited(
        id,
        message,
        () => ({ deleted: true, body: null, attachment: null, reactions: [] }),
        () => getApi().remove(id, message.id),
      ),

    async vote(id, message, optionIds) {
      const { poll } = message;
      if (!poll) return;
      const user = useSession.getState().me?.user;
      const me = { id: user?.id ?? 0, name: user?.name ?? '' };
      await edited(
        id,
        message,
        (now) => ({ poll: applyVote(now.poll ?? poll, optionIds, me) }),
        () => getApi().vote(id, poll.id, optionIds),
      );
    },

    async closePoll(id, message) {
      const { poll } = message;
      if (!poll) return;
      await edited(
        id,
        message,
        () => ({}),
        () => getApi().closePoll(id, poll.id),
      );
    },

    async togglePin(id, message) {
      const thread = openThread(id);
      const now = messageNow(thread, message);
      const isPinned =
        now.pinned === true || thread.read()?.pins.some(({ message_id }) => message_id === now.id) === true;
      const before = { ...now, pinned: isPinned };
      const pins = await optimistic(thread, before, { pinned: !isPinned }, () =>
        isPinned ? getApi().unpin(id, now.id) : getApi().pin(id, now.id),
      );
      thread.write(() => ({ pins }));
      return !isPinned;
    },

    async unpinById(id, messageId) {
      const thread = openThread(id);
      const before = thread.read();
      const message = before?.messages.find((one) => one.id === messageId);
      const request = () => getApi().unpin(id, messageId);
      thread.write(({ pins }) => ({ pins: pins.filter(({ message_id }) => message_id !== messageId) }));
      try {
        const pins = await (message ? optimistic(thread, message, { pinned: false }, request) : request());
        thread.write(() => ({ pins }));
      } catch (error) {
        if (before) thread.write(() => ({ pins: before.pins }));
        throw error;
      }
    },

    async toggleSave(id, message) {
      const thread = openThread(id);
      const before = messageNow(thread, message);
      const { saved } = await optimistic(thread, before, { saved: !before.saved }, () =>
        before.saved ? getApi().unsave(before.id) : getApi().save(id, before.id),
      );
      changeMessage(thread, before.id, (now) => (now.saved === saved ? now : { ...now, saved }));
      return saved;
    },

    async deleteMessages(id, chosen, mode) {
      const thread = openThread(id);
      const { localOnly, everyone, ids } = deleteChoice(chosen);
      if (localOnly.length) {
        const keys = new Set(localOnly.map((one) => one.client_id ?? one.id));
        thread.write(({ messages }) => ({
          messages: messages.filter((one) => !isLocal(one) || !keys.has(one.client_id ?? one.id)),
        }));
      }
      if (!ids.length) return;
      if (mode === 'everyone' && !everyone)
        throw new ApiError('Bu mesajları yalnızca kendinizden silebilirsiniz.', 403, 'forbidden');

      const wanted = new Set(ids);
      const kept = (thread.read()?.messages ?? []).filter((one) => wanted.has(one.id));
      thread.write(({ messages }) => ({
        messages: messages.map((one) => (wanted.has(one.id) ? { ...one, removing: true } : one)),
      }));
      setTimeout(() => {
        thread.write(({ messages }) => ({
          messages: messages.filter((one) => !(one.removing && wanted.has(one.id))),
        }));
      }, REMOVE_MS);

      const putBack = (messages: Message[]) =>
        thread.write((now) => ({ messages: mergeMessages(withoutIds(now.messages, ids), messages) }));
      try {
        await getApi().deleteMessages(id, ids, mode);
      } catch (error) {
        const isUnknown = error instanceof ApiError && (error.status === 404 || error.status === 405);
        const [single] = kept;
        // A server without the deletion of several messages still deletes one.
        if (isUnknown && mode === 'everyone' && single && kept.length === 1) {
          const deleted = await getApi()
            .remove(id, single.id)
            .catch(() => null);
          if (deleted) return putBack([deleted]);
        }
        putBack(kept.map((one) => ({ ...one, removing: false })));
        throw error;
      }
      if (thread.isCurrent()) await refreshConversations();
    },
  };
}
