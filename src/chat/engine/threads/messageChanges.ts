import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { Message, MessagePin } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { applyVote } from '@/chat/engine/messages/pollRules';
import { hasReacted, toggleReaction } from '@/chat/engine/messages/reactionRules';
import { lookedFor, repeated } from '@/services/repeated';
import { isSending, newestGuard, sendInOrder } from '@/services/sendInOrder';
import { withLocalFields } from './mergeMessages';
import { deleteMessages } from './messageDeletion';
import { refreshMessageLists } from './messageLists';
import { hideQuotes } from './quotes';
import type { OpenThread, ThreadAccess } from './threadAccess';
import type { MessageChanges } from './threadState';
import { showTrueState } from './trueState';

/** Milliseconds that a reaction may keep the next one waiting: longer than its attempts. A late one would undo that. */
const TOGGLE_TURN_MS = 15_000;

interface Change<Answer> {
  /** What shows at once. */
  shown(message: Message): Partial<Message>;
  /** Without an answer it is sent again, unless the server turns something over with each request. */
  send(): Promise<Answer>;
  isToggle?: boolean;
  /** Whether the server's copy has the change; null stands for a message that is gone. */
  isDone?(copy: Message | null): boolean;
}

/** Call it with each change of a message. Gives whether nothing newer has been chosen for these fields of it since. */
export const newestChoice = (messageId: number, changes: Partial<Message>) =>
  newestGuard(`message ${messageId} ${Object.keys(changes)}`);

/** A message that has left the thread meanwhile does not come back. */
function changeMessage(thread: ThreadAccess, id: number, change: (message: Message) => Message): void {
  if (!thread.read()?.messages.some((one) => one.id === id)) return;
  thread.write(({ messages }) => ({ messages: messages.map((one) => (one.id === id ? change(one) : one)) }));
}

const messageNow = (thread: ThreadAccess, message: Message): Message =>
  thread.read()?.messages.find(({ id }) => id === message.id) ?? message;

/**
 * Changes a message on screen at once, and at the server after its earlier changes. A refusal takes back the change,
 * and nothing else. When no answer comes, the server is asked how the message is. Gives null when there is nothing more to
 * show: the server's copy has the change already, or a newer change is under way.
 */
async function changeAtOnce<Answer>(
  thread: ThreadAccess,
  before: Message,
  { shown, send, isToggle, isDone }: Change<Answer>,
): Promise<Answer | null> {
  const line = `message ${before.id}`;
  const isAlone = !isSending(line);
  const isNewest = newestGuard(line);
  const changes = shown(before);
  const isWanted = newestChoice(before.id, changes);
  changeMessage(thread, before.id, (message) => ({ ...message, ...changes }));
  try {
    const answer = await (isToggle
      ? sendInOrder(line, send, TOGGLE_TURN_MS)
      : sendInOrder(line, () => repeated(send, isWanted)));
    return isNewest() ? answer : null;
  } catch (error) {
    // An edit or a vote that gave way to the next one has not failed: the old text must not come back to the field.
    if (isDone && !isToggle && isUnanswered(error) && !isWanted()) return null;
    // What stood there before may have been another change that failed.
    const isDoubtful = isUnanswered(error) || !isAlone;
    const copy = isDoubtful && isNewest() ? await showTrueState(thread, before.id) : undefined;
    if (copy !== undefined && isDone?.(copy)) return null;
    if (copy === undefined && isNewest()) {
      const earlier = Object.fromEntries(Object.keys(changes).map((key) => [key, before[key as keyof Message]]));
      changeMessage(thread, before.id, (message) => ({ ...message, ...earlier }));
    }
    throw error;
  }
}

export function messageChanges(openThread: OpenThread): MessageChanges {
  /** For requests that answer with the message. */
  async function edited(conversationId: number, message: Message, change: Change<Message>): Promise<void> {
    const thread = openThread(conversationId);
    const answering = changeAtOnce(thread, messageNow(thread, message), change);
    const shown = messageNow(thread, message);
    const answer = await answering;
    if (!answer) return;
    changeMessage(thread, message.id, (held) =>
      // A copy that has come meanwhile and has the change is newer: others may have changed the message since.
      held !== shown && change.isDone?.(held) ? held : withLocalFields(answer, held),
    );
  }

  return {
    async edit(id, message, body) {
      await edited(id, message, {
        shown: () => ({ body, edited: true }),
        send: () => getApi().edit(id, message.id, body),
        isDone: (copy) => copy?.body === body,
      });
      refreshMessageLists(id);
    },

    async react(id, message, emoji) {
      let wanted = true;
      const isDone = (copy: Message | null) => copy !== null && hasReacted(copy.reactions, emoji) === wanted;
      const find = async () => {
        const { messages } = await getApi().messages(id, { around: message.id });
        const copy = messages.find((one) => one.id === message.id) ?? null;
        return isDone(copy) && copy;
      };
      await edited(id, message, {
        shown: ({ reactions }) => {
          wanted = !hasReacted(reactions, emoji);
          return { reactions: toggleReaction(reactions, emoji) };
        },
        send: () => lookedFor(() => getApi().react(id, message.id, emoji), find),
        isToggle: true,
        isDone,
      });
    },

    async dropLink(id, message) {
      await edited(id, message, {
        shown: () => ({ link: null }),
        send: () => getApi().dropLinkPreview(id, message.id),
        isDone: (copy) => !copy?.link,
      });
      refreshMessageLists(id);
    },

    async remove(id, message) {
      await edited(id, message, {
        shown: () => ({ deleted: true, body: null, attachment: null, reactions: [] }),
        send: () => getApi().remove(id, message.id),
        isDone: (copy) => !copy || copy.deleted,
      });
      openThread(id).write(({ messages }) => ({ messages: hideQuotes(messages, [message.id]) }));
    },

    async vote(id, message, optionIds) {
      const { poll } = message;
      if (!poll) return;
      const user = useSession.getState().me?.user;
      const me = { id: user?.id ?? 0, name: user?.name ?? '' };
      await edited(id, message, {
        shown: (now) => ({ poll: applyVote(now.poll ?? poll, optionIds, me) }),
        send: () => getApi().vote(id, poll.id, optionIds),
        isDone: (copy) => String([...(copy?.poll?.my_votes ?? [])].sort()) === String([...optionIds].sort()),
      });
    },

    async closePoll(id, message) {
      const { poll } = message;
      if (!poll) return;
      await edited(id, message, {
        shown: () => ({}),
        send: () => getApi().closePoll(id, poll.id),
        isDone: (copy) => copy?.poll?.closed === true,
      });
    },

    async togglePin(id, message) {
      const thread = openThread(id);
      const now = messageNow(thread, message);
      const isPinned =
        now.pinned === true || thread.read()?.pins.some(({ message_id }) => message_id === now.id) === true;
      const before = { ...now, pinned: isPinned };
      const pins = await changeAtOnce(thread, before, {
        shown: () => ({ pinned: !isPinned }),
        send: () => (isPinned ? getApi().unpin(id, now.id) : getApi().pin(id, now.id)),
      });
      if (pins) thread.write(() => ({ pins }));
      return !isPinned;
    },

    async unpinById(id, messageId) {
      const thread = openThread(id);
      const { messages = [], pins: before = [] } = thread.read() ?? {};
      const message = messages.find((one) => one.id === messageId);
      const isIt = (pin: MessagePin) => pin.message_id === messageId;
      const send = () => getApi().unpin(id, messageId);
      thread.write(({ pins }) => ({ pins: pins.filter((pin) => !isIt(pin)) }));
      try {
        const pins = await (message
          ? changeAtOnce(thread, message, { shown: () => ({ pinned: false }), send })
          : repeated(send, newestChoice(messageId, { pinned: false })));
        if (pins) thread.write(() => ({ pins }));
      } catch (error) {
        const place = before.findIndex(isIt);
        thread.write(({ pins }) =>
          place < 0 || pins.some(isIt) ? {} : { pins: [...pins.slice(0, place), before[place]!, ...pins.slice(place)] },
        );
        throw error;
      }
    },

    async toggleSave(id, message) {
      const thread = openThread(id);
      const before = messageNow(thread, message);
      const wanted = !before.saved;
      const answer = await changeAtOnce(thread, before, {
        shown: () => ({ saved: wanted }),
        send: () => (wanted ? getApi().save(id, before.id) : getApi().unsave(before.id)),
      });
      refreshMessageLists(id);
      if (!answer) return wanted;
      const { saved } = answer;
      changeMessage(thread, before.id, (now) => (now.saved === saved ? now : { ...now, saved }));
      return saved;
    },

    deleteMessages: (id, messages, mode) => deleteMessages(openThread(id), messages, mode),
  };
}
