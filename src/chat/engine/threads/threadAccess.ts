import type { Message } from '@/api/records/chat';
import type { ThreadState } from './threadState';

/**
 * How one operation reads and writes one thread. A write gets the thread as it is at that moment. After a sign-out
 * nothing is written any more.
 */
export interface ThreadAccess {
  readonly id: number;
  /** Whether the session in which the operation began still runs. */
  isCurrent(): boolean;
  read(): ThreadState | undefined;
  /** Creates the thread's record when there is none. */
  write(change: (thread: ThreadState) => Partial<ThreadState>): void;
  /** Adds one message that the server has answered with; it replaces the local one with its client id. */
  add(message: Message): void;
}

export type OpenThread = (conversationId: number) => ThreadAccess;
