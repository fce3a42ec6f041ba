import type { Message } from '@/api/records/chat';
import type { ThreadState } from './threadState';

/**
 * One operation's hold on one thread. Every write works on the thread as it is by then; once the session in which the
 * operation began is over, nothing is written any more.
 */
export interface ThreadAccess {
  readonly id: number;
  /** The session of the operation still runs. */
  isCurrent(): boolean;
  read(): ThreadState | undefined;
  /** Makes the record when there is none. */
  write(change: (thread: ThreadState) => Partial<ThreadState>): void;
  /**
   * Takes in a message that the server gave by itself, not as part of the conversation's news, in the place of the
   * outgoing one with its key.
   */
  add(message: Message): void;
}

export type OpenThread = (conversationId: number) => ThreadAccess;
