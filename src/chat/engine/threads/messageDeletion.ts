import { getApi } from '@/api/apiFactory';
import { ApiError, isUnanswered } from '@/api/errors';
import type { DeleteMode, Message } from '@/api/records/chat';
import { whenSignedOut } from '@/api/sessionStore';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { repeated } from '@/services/repeated';
import { highestConfirmedId, isLocal, mergeMessages } from './mergeMessages';
import { refreshMessageLists } from './messageLists';
import { hideQuotes } from './quotes';
import type { ThreadAccess } from './threadAccess';
import { deleteChoice, REMOVE_MS, withoutIds } from './threadRules';
import { askLater } from './trueState';

/** For each message deleted here, the end of its fading. */
const faded = new Map<number, Promise<void>>();
whenSignedOut(() => faded.clear());

/** Lets messages fade out, then drops them unless they have been put back. */
function fadeOut(thread: ThreadAccess, ids: ReadonlySet<number>): void {
  thread.write(({ messages }) => ({
    messages: messages.map((one) => (ids.has(one.id) ? { ...one, removing: true } : one)),
  }));
  const end = new Promise<void>((resolve) => {
    setTimeout(() => {
      thread.write(({ messages }) => ({ messages: messages.filter((one) => !(one.removing && ids.has(one.id))) }));
      resolve();
    }, REMOVE_MS);
  });
  for (const id of ids) faded.set(id, end);
}

/**
 * Some servers keep a message that was deleted for everyone as "deleted". Whoever deleted it sees that too, after the
 * message has faded out.
 */
export function showDeletionMarks(thread: ThreadAccess, changed: readonly Message[]): void {
  for (const copy of changed) {
    if (!copy.deleted) continue;
    void faded.get(copy.id)?.then(() => {
      if (!thread.read()) return;
      thread.write(({ messages, hasBefore, hasAfter }) => {
        const isInWindow =
          (!hasBefore || copy.id > (messages[0]?.id ?? 0)) && (!hasAfter || copy.id < highestConfirmedId(messages));
        return isInWindow ? { messages: mergeMessages(messages, [copy]) } : {};
      });
    });
  }
}

function dropLocal(thread: ThreadAccess, chosen: readonly Message[]): void {
  if (!chosen.length) return;
  const keys = new Set(chosen.map((one) => one.client_id ?? one.id));
  thread.write(({ messages }) => ({
    messages: messages.filter((one) => !isLocal(one) || !keys.has(one.client_id ?? one.id)),
  }));
}

export async function deleteMessages(
  thread: ThreadAccess,
  chosen: readonly Message[],
  mode: DeleteMode,
): Promise<void> {
  const { localOnly, everyone, ids } = deleteChoice(chosen);
  dropLocal(thread, localOnly);
  if (!ids.length) return;
  if (mode === 'everyone' && !everyone)
    throw new ApiError('Bu mesajları yalnızca kendinizden silebilirsiniz.', 403, 'forbidden');

  const wanted = new Set(ids);
  const kept = (thread.read()?.messages ?? []).filter((one) => wanted.has(one.id));
  fadeOut(thread, wanted);
  const putBack = (messages: Message[]) =>
    thread.write((now) => ({ messages: mergeMessages(withoutIds(now.messages, ids), messages) }));
  try {
    await repeated(() => getApi().deleteMessages(thread.id, ids, mode));
  } catch (error) {
    const isUnknown = error instanceof ApiError && (error.status === 404 || error.status === 405);
    const [single] = kept;
    // A server without the deletion of several messages still deletes one.
    if (isUnknown && mode === 'everyone' && single && kept.length === 1) {
      const deleted = await getApi()
        .remove(thread.id, single.id)
        .catch(() => null);
      if (deleted) {
        putBack([deleted]);
        thread.write(({ messages }) => ({ messages: hideQuotes(messages, ids) }));
        refreshMessageLists(thread.id);
        return;
      }
    }
    if (isUnanswered(error)) askLater(thread, ids);
    putBack(kept.map((one) => ({ ...one, removing: false })));
    throw error;
  }
  if (mode === 'everyone') thread.write(({ messages }) => ({ messages: hideQuotes(messages, ids) }));
  refreshMessageLists(thread.id);
  await refreshConversations();
}
