import { createStore } from 'zustand';
import { getApi } from '@/api/apiFactory';
import type { MessagePage, MessagesQuery } from '@/api/records/chat';

/** Conversation id to the server's time up to which all changes to the thread's messages are known. */
export const threadCursor = createStore<Record<number, string>>()(() => ({}));

/** Part of a conversation, or null when the server does not answer. */
export async function fetchPage(id: number, query: MessagesQuery): Promise<MessagePage | null> {
  const page = await getApi()
    .messages(id, query)
    .catch(() => null);
  const known = threadCursor.getState()[id];
  // The page lacks what the long poll has told since it was made.
  if (page?.now && known && page.now < known) threadCursor.setState({ [id]: page.now });
  return page;
}
