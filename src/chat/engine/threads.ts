/*
 * Keeps threads by conversation id in a zustand store whose state changes through two operations:
 * load puts an entry in, reset empties the map. The other operations return or resolve at once and
 * leave the state alone. threadCursor lies beside the store, so writing to it renders nothing.
 */
import { create } from 'zustand';
import type { Message } from '@/api/records/chat';
import { emptyThread, type ThreadsStore } from './threadState';

export { emptyThread, type ThreadState, type ThreadsStore } from './threadState';

/** Conversation id to the server's time of the last page or event received for it. */
export const threadCursor = new Map<number, string>();

export function mergeMessages(current: Message[], _incoming: readonly Message[], _ownId?: number | null): Message[] {
  return current;
}

const nothing = () => {};
const later = async () => {};
const no = async () => false;

/** The messages of every conversation opened in this run. */
export const useThreads = create<ThreadsStore>()((set) => ({
  threads: {},
  // Whatever the id held gives way to a fresh copy of emptyThread; other entries stay the same
  // objects.
  load: async (id) => set(({ threads }) => ({ threads: { ...threads, [id]: { ...emptyThread, status: 'ready' } } })),
  catchUp: later,
  loadOlder: later,
  loadNewer: later,
  jumpTo: no,
  refreshDetail: later,
  loadPins: later,
  applyRealtime: nothing,
  removeLocal: nothing,
  clearConversation: later,
  clearUnreadMarker: nothing,
  clearTyping: nothing,
  clearHighlight: nothing,
  patchDetail: nothing,
  upsert: nothing,
  // zustand merges this at the top level, so the operations survive.
  reset: () => set({ threads: {} }),
  sendText: later,
  sendSticker: later,
  sendUpload: later,
  retry: later,
  discard: nothing,
  sendPoll: later,
  shareCard: later,
  edit: later,
  react: later,
  dropLink: later,
  remove: later,
  vote: later,
  closePoll: later,
  togglePin: no,
  unpinById: later,
  toggleSave: no,
  deleteMessages: later,
}));
