import type { WatchSession } from '@/api/records/watch';

type WatchListener = (conversationId: number, watch: WatchSession | null) => void;

let listener: WatchListener | null = null;

/** Hands the watch state of the conversation on screen to the one store that keeps it. */
export const watchBus = {
  /** Replaces the listener before. */
  listen(next: WatchListener): void {
    listener = next;
  },

  emit(conversationId: number, watch: WatchSession | null): void {
    try {
      listener?.(conversationId, watch);
    } catch {
      // A fault in watching together must not hold up the messages.
    }
  },
};
