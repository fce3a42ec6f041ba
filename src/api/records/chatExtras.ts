/** Pins, saved and scheduled messages, polls, cards, folders, search and the assistant in chats. */

import type { Attachment, CardKind, LinkPreview, Message, MessageCard, MessageType } from './chatMessages';
import type { ConversationDetail, ConversationKind, ConversationSummary, MessagePin, PinPolicy } from './conversations';

/** The conversation that a listed message belongs to. */
export interface ConversationRef {
  id: number;
  kind: ConversationKind;
  title: string;
}

export interface SelfChat {
  id: number;
  conversations?: ConversationSummary[];
}

export interface MentionablePerson {
  id: number;
  name: string;
  /** Without "@". */
  username: string;
  avatar: string | null;
}

export interface Mentionable {
  people: MentionablePerson[];
  /** The user may mention everyone in this conversation. */
  everyone: boolean;
}

/** A page of a list that is read backwards: no `next_before`, no further page. */
export interface BackwardPage<T> {
  items: T[];
  next_before?: number | null;
}

export interface MentionItem {
  message: Message;
  conversation: ConversationRef;
}

export type MentionPage = BackwardPage<MentionItem>;

export interface SavedItem {
  message_id: number;
  saved_at: string;
  /** Null when the conversation no longer exists. */
  conversation: ConversationRef | null;
  /** Null when the message is no longer visible to the user. */
  message: Message | null;
}

export type SavedPage = BackwardPage<SavedItem>;

export interface SaveResult {
  ok?: boolean;
  saved: boolean;
}

export interface ForwardInput {
  /** The source conversation. */
  conversation_id: number;
  message_ids: number[];
  /** Conversation ids. */
  targets: number[];
  silent?: true;
}

export interface ForwardResult {
  sent: { conversation_id: number; message_ids?: number[] }[];
  failed: { conversation_id: number; message: string }[];
}

export interface PollInput {
  question: string;
  options: string[];
  multiple: boolean;
  anonymous: boolean;
  silent?: boolean;
  client_uuid: string;
  reply_to_id?: number;
}

/** The user's own settings of a conversation. */
export interface ConversationPrefs {
  pinned?: boolean;
  archived?: boolean;
  marked_unread?: boolean;
  /** Null for the general setting. */
  sound?: string | null;
}

export interface PrefsResult {
  conversation: ConversationSummary;
  total: number;
}

/** What a conversation's members share. */
export interface ConversationSettings {
  disappear_seconds?: number;
  pin_policy?: PinPolicy;
}

export type FolderInclude = 'direct' | 'groups' | 'channels' | 'unread';

export interface ChatFolder {
  id: number;
  name: string;
  position: number;
  /** Conversations placed in it by hand. */
  conversation_ids: number[];
  include: FolderInclude[];
}

export interface FolderInput {
  name: string;
  conversation_ids: number[];
  include: FolderInclude[];
}

export interface ReceiptPerson {
  id: number;
  name: string;
  avatar: string | null;
}

export interface ReadReceipts {
  read: ReceiptPerson[];
  delivered: ReceiptPerson[];
  pending: ReceiptPerson[];
  /** Members who switched read receipts off. */
  hidden: number;
}

export interface ViewOnceOpening {
  /** A one-time address. */
  url: string;
  expires_in: number;
}

export interface ScheduleInput {
  body: string;
  send_at: string;
  silent?: true;
  reply_to_id?: number;
}

export interface ScheduledChanges {
  body?: string;
  send_at?: string;
  silent?: boolean;
}

export interface ScheduledMessage {
  id: number;
  conversation_id: number;
  body: string;
  send_at: string;
  silent: boolean;
  status: 'pending' | 'sent' | 'failed' | 'cancelled';
  error: string | null;
  message_id?: number | null;
}

export type MediaType = 'photo' | 'file' | 'link' | 'voice';

export type MediaPage = BackwardPage<Message>;

export type SearchType = 'text' | 'photo' | 'file' | 'link' | 'voice';

export interface MessageSearchQuery {
  q?: string;
  type?: SearchType;
  /** User id of the sender. */
  from?: number;
  conversation_id?: number;
  /** Days as YYYY-MM-DD. */
  date_from?: string;
  date_to?: string;
  before?: number;
}

export interface MessageHit {
  id: number;
  conversation_id: number;
  /** The conversation's title. */
  conversation: string;
  kind: ConversationKind;
  user_id: number | null;
  user_name: string;
  type: MessageType;
  /** Plain text. */
  body: string;
  created_at: string;
  attachment: Attachment | null;
  link: LinkPreview | null;
}

export interface MessageSearchPage {
  messages: MessageHit[];
  next_before?: number | null;
}

export interface CardSearchItem {
  kind: CardKind;
  ref_id: number;
  title: string;
  subtitle?: string | null;
}

export interface ShareCardInput {
  kind: MessageCard['kind'];
  ref_id: number;
  comment?: string;
  silent?: true;
  client_uuid: string;
}

/** A text the assistant wrote, with the line that says so. */
export interface KioAnswer {
  ai?: true;
  label: string;
  text: string;
}

export interface KioSummary extends KioAnswer {
  /** Number of messages summarised. */
  count: number;
}

export interface KioTranslation extends KioAnswer {
  lang: string;
}

export type KioTranscript = KioAnswer;

export interface ChatExtraOperations {
  selfChat(): Promise<SelfChat>;
  mentionable(conversationId: number, text: string): Promise<Mentionable>;
  mentions(before?: number | null): Promise<MentionPage>;
  pins(conversationId: number): Promise<MessagePin[]>;
  pin(conversationId: number, messageId: number): Promise<MessagePin[]>;
  unpin(conversationId: number, messageId: number): Promise<MessagePin[]>;
  forward(input: ForwardInput): Promise<ForwardResult>;
  saved(before?: number | null): Promise<SavedPage>;
  save(conversationId: number, messageId: number): Promise<SaveResult>;
  unsave(messageId: number): Promise<SaveResult>;
  createPoll(conversationId: number, input: PollInput): Promise<Message>;
  vote(conversationId: number, pollId: number, optionIds: readonly number[]): Promise<Message>;
  closePoll(conversationId: number, pollId: number): Promise<Message>;
  linkPreview(url: string): Promise<LinkPreview | null>;
  dropLinkPreview(conversationId: number, messageId: number): Promise<Message>;
  prefs(conversationId: number, changes: ConversationPrefs): Promise<PrefsResult>;
  settings(conversationId: number, changes: ConversationSettings): Promise<ConversationDetail>;
  folders(): Promise<ChatFolder[]>;
  createFolder(input: FolderInput): Promise<ChatFolder>;
  updateFolder(folderId: number, changes: Partial<FolderInput>): Promise<ChatFolder>;
  deleteFolder(folderId: number): Promise<void>;
  receipts(conversationId: number, messageId: number): Promise<ReadReceipts>;
  openViewOnce(conversationId: number, messageId: number): Promise<ViewOnceOpening>;
  schedule(conversationId: number, input: ScheduleInput): Promise<ScheduledMessage>;
  scheduledList(conversationId?: number | null): Promise<ScheduledMessage[]>;
  updateScheduled(scheduledId: number, changes: ScheduledChanges): Promise<ScheduledMessage>;
  cancelScheduled(scheduledId: number): Promise<void>;
  media(conversationId: number, type: MediaType, before?: number | null): Promise<MediaPage>;
  searchMessages(query: MessageSearchQuery): Promise<MessageSearchPage>;
  cardSearch(kind: CardKind, text: string): Promise<CardSearchItem[]>;
  shareCard(conversationId: number, input: ShareCardInput): Promise<Message>;
  kioSummary(conversationId: number, scope?: 'unread' | 'recent'): Promise<KioSummary>;
  kioTranslate(conversationId: number, messageId: number, lang: string): Promise<KioTranslation>;
  setMemberRole(conversationId: number, userId: number, role: 'admin' | 'member'): Promise<ConversationDetail>;
  kioTranscribe(conversationId: number, messageId: number): Promise<KioTranscript>;
}
