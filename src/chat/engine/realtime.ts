import type { CallRecord } from '@/api/records/calls';
import type { ConversationSummary } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';

export const REALTIME_MESSAGE_CAP = 100;

type WatchListener = (conversationId: number, watch: WatchSession | null) => void;

let watchListener: WatchListener | null = null;

/** Hands the watch state of the conversation on screen to the one store that keeps it. */
export const watchBus = {
  listen(listener: WatchListener): void {
    watchListener = listener;
  },
  emit(conversationId: number, watch: WatchSession | null): void {
    watchListener?.(conversationId, watch);
  },
};

export function withActiveRead(list: ConversationSummary[], _conversationId: number): ConversationSummary[] {
  return list;
}

export class ActiveClaims {}

export class RealtimeEngine {
  onRing: ((records: CallRecord[]) => void) | null = null;
  onWake: (() => void) | null = null;

  get activeConversation(): number | null {
    return null;
  }
  start(): void {}
  stop(): void {}
  pause(): void {}
  resync(): void {}
  /** Makes the conversation the one on screen until the function given back is called. */
  claim(_conversationId: number): () => void {
    return () => {};
  }
}

export const realtime = new RealtimeEngine();
