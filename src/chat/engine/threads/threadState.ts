import type {
  ConversationDetail,
  ConversationSummary,
  DeleteMode,
  Message,
  MessageCard,
  MessagePin,
  OutgoingUpload,
  PollInput,
  Presence,
  ThreadEvents,
} from '@/api/records/chat';

/** What the phone holds of one opened conversation. */
export interface ThreadState {
  /** The confirmed messages by rising id, then the local ones in the order in which they were added. */
  messages: Message[];
  /** The server holds older messages than these. */
  hasBefore: boolean;
  status: 'loading' | 'ready' | 'error';
  /** Why the last load failed. */
  error: string | null;
  loadingOlder: boolean;
  detail: ConversationDetail | null;
  /** The highest message ids that the other side has read and received. */
  peerRead: number | null;
  peerDelivered: number | null;
  /** Names of the people typing. */
  typing: string[];
  presence: Presence | null;
  /** The conversation is no longer available to the user. */
  gone: boolean;
  /** The unread divider stands before this message. */
  firstUnreadId: number | null;
  /** After a jump the messages may end before the newest one. */
  hasAfter: boolean;
  loadingNewer: boolean;
  /**
   * The newest message known, after which the server is asked for news. An own message may be confirmed before earlier
   * ones of others have come, and while an old part is shown, newer messages are known but not loaded.
   */
  knownUpto: number;
  pins: MessagePin[];
  /** The message to scroll to and flash; `seq` grows with each jump. */
  highlight: { id: number; seq: number } | null;
}

/** What a screen shows of a conversation that has no record yet. */
export const emptyThread: ThreadState = {
  messages: [],
  hasBefore: false,
  status: 'loading',
  error: null,
  loadingOlder: false,
  detail: null,
  peerRead: null,
  peerDelivered: null,
  typing: [],
  presence: null,
  gone: false,
  firstUnreadId: null,
  hasAfter: false,
  loadingNewer: false,
  knownUpto: 0,
  pins: [],
  highlight: null,
};

/** With an id of its own, a form can be sent again without making a second message. */
interface FormDraft {
  client_id?: string;
}

export type PollDraft = FormDraft & Pick<PollInput, 'question' | 'options' | 'multiple' | 'anonymous' | 'silent'>;
export type CardDraft = FormDraft & Pick<MessageCard, 'kind' | 'ref_id' | 'title' | 'subtitle'>;

export interface SendOptions {
  silent?: boolean;
}

/** Loading and updating threads. Promises without a result never fail, unless stated. */
export interface ThreadLoading {
  /** `unread` places the unread divider, at the conversation's first load only. */
  load(conversationId: number, unread?: number): Promise<void>;
  /** Fetches what came since the last message held. */
  catchUp(conversationId: number): Promise<void>;
  loadOlder(conversationId: number): Promise<void>;
  loadNewer(conversationId: number): Promise<void>;
  /** Its screen is closed: only the newest messages stay, and those not sent yet. */
  close(conversationId: number): void;
  /** Highlights a message, fetching its surroundings when needed; false when it cannot be shown. A later jump wins. */
  jumpTo(conversationId: number, messageId: number): Promise<boolean>;
  refreshDetail(conversationId: number): Promise<void>;
  loadPins(conversationId: number): Promise<void>;
  applyRealtime(conversationId: number, events: ThreadEvents): void;
  /** Drops messages that the server has deleted already. */
  removeLocal(conversationId: number, messageIds: readonly number[]): void;
  /** Fails with the `ApiError`. */
  clearConversation(conversationId: number, mode: 'me' | 'both'): Promise<void>;
  clearUnreadMarker(conversationId: number): void;
  clearTyping(conversationId: number): void;
  clearHighlight(conversationId: number): void;
  /** Changes what is known of a conversation, in its thread, on its page and in the list. */
  patchDetail(conversationId: number, changes: Partial<ConversationDetail>): void;
  /** After news that may tell of it: somebody may have let the user write again, or made them an admin. */
  followNews(conversationId: number): void;
  /** Refreshes the details of conversations that others have changed, as a new list shows. */
  followList(before: readonly ConversationSummary[], now: readonly ConversationSummary[]): void;
  upsert(conversationId: number, message: Message): void;
  /** Forgets everything, at sign-out. Answers still on their way are dropped. */
  reset(): void;
}

/** Sending never fails towards the caller: the message stays in the thread as "failed", to be retried or discarded. */
export interface ThreadSending {
  sendText(conversationId: number, text: string, replyTo?: Message | null, options?: SendOptions): Promise<void>;
  sendSticker(conversationId: number, sticker: string, replyTo?: Message | null): Promise<void>;
  sendUpload(conversationId: number, upload: OutgoingUpload, replyTo?: Message | null): Promise<void>;
  /** Adds a file as one that could not be sent. */
  keepUpload(conversationId: number, upload: OutgoingUpload): void;
  /** At the start: sends what was still waiting when the app was closed. What had been refused only shows again. */
  sendUnsent(): void;
  /** Once the server is back: sends what failed without being refused. */
  sendAgain(conversationId: number): void;
  retry(conversationId: number, message: Message): Promise<void>;
  discard(conversationId: number, message: Message): void;
  /** Polls and cards fail with the `ApiError` and leave the thread again. */
  sendPoll(conversationId: number, poll: PollDraft, replyTo?: Message | null): Promise<void>;
  shareCard(conversationId: number, card: CardDraft, comment?: string, options?: SendOptions): Promise<void>;
}

/** Changes that show at once. A refusal takes them back and fails with the `ApiError`. */
export interface MessageChanges {
  edit(conversationId: number, message: Message, body: string): Promise<void>;
  react(conversationId: number, message: Message, emoji: string): Promise<void>;
  dropLink(conversationId: number, message: Message): Promise<void>;
  remove(conversationId: number, message: Message): Promise<void>;
  vote(conversationId: number, message: Message, optionIds: readonly number[]): Promise<void>;
  closePoll(conversationId: number, message: Message): Promise<void>;
  /** Gives whether the message is pinned now. */
  togglePin(conversationId: number, message: Message): Promise<boolean>;
  unpinById(conversationId: number, messageId: number): Promise<void>;
  /** Gives whether the message is saved now. */
  toggleSave(conversationId: number, message: Message): Promise<boolean>;
  deleteMessages(conversationId: number, messages: readonly Message[], mode: DeleteMode): Promise<void>;
}

export interface ThreadsStore extends ThreadLoading, ThreadSending, MessageChanges {
  /** By conversation id. */
  threads: Record<number, ThreadState>;
}
