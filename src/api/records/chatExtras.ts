/** Pins, saved and scheduled messages, polls, cards, folders, search and the assistant in chats. */

import {
  attachment,
  type CardKind,
  cardKind,
  type LinkPreview,
  linkPreview,
  type Message,
  type MessageCard,
  message,
  messageType,
} from './chatMessages';
import {
  type ConversationDetail,
  conversationKind,
  conversationSummary,
  type MessagePin,
  type PinPolicy,
} from './conversations';
import {
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  type Read,
  type Reader,
  record,
  text,
  textOrNull,
} from './core';

/** The conversation that a listed message belongs to. */
const conversationRef = record({ id, kind: conversationKind, title: line });
export type ConversationRef = Read<typeof conversationRef>;

export const selfChat = record({ id, conversations: asList(conversationSummary) });
export type SelfChat = Read<typeof selfChat>;

const mentionablePerson = record({
  id,
  name: line,
  /** Without "@". */
  username: line,
  avatar: textOrNull,
});
export type MentionablePerson = Read<typeof mentionablePerson>;

export const mentionable = record({
  people: list(mentionablePerson),
  /** The user may mention everyone in this conversation. */
  everyone: flag,
});
export type Mentionable = Read<typeof mentionable>;

/** A page of a list that is read backwards: no `next_before`, no further page. */
export interface BackwardPage<T> {
  items: T[];
  next_before?: number | null;
}

const backwardPage = <T>(item: Reader<T>) =>
  record<BackwardPage<T>>({ items: list(item), next_before: orAbsent(asNumber) });

const mentionItem = record({ message: needed(message), conversation: needed(conversationRef) });
export type MentionItem = Read<typeof mentionItem>;

export const mentionPage = backwardPage(mentionItem);

export type MentionPage = BackwardPage<MentionItem>;

const savedItem = record({
  message_id: id,
  saved_at: text,
  /** Null when the conversation no longer exists. */
  conversation: orNull(conversationRef),
  /** Null when the message is no longer visible to the user. */
  message: orNull(message),
});
export type SavedItem = Read<typeof savedItem>;

export const savedPage = backwardPage(savedItem);

export type SavedPage = BackwardPage<SavedItem>;

export const mediaPage = backwardPage(message);

export const saveResult = record({ ok: asFlag, saved: flag });
export type SaveResult = Read<typeof saveResult>;

export interface ForwardInput {
  /** The source conversation. */
  conversation_id: number;
  message_ids: number[];
  /** Conversation ids. */
  targets: number[];
  silent?: true;
}

export const forwardResult = record({
  sent: list(record({ conversation_id: id, message_ids: asList(asNumber) })),
  failed: list(record({ conversation_id: id, message: text })),
});
export type ForwardResult = Read<typeof forwardResult>;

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

export const prefsResult = record({ conversation: needed(conversationSummary), total: number });
export type PrefsResult = Read<typeof prefsResult>;

/** What a conversation's members share. */
export interface ConversationSettings {
  disappear_seconds?: number;
  pin_policy?: PinPolicy;
}

const folderInclude = oneOf('direct', 'groups', 'channels', 'unread');
export type FolderInclude = Read<typeof folderInclude>;

export const chatFolder = record({
  id,
  name: line,
  position: number,
  /** Conversations placed in it by hand. */
  conversation_ids: list(asNumber),
  include: list(folderInclude),
});
export type ChatFolder = Read<typeof chatFolder>;

export type FolderInput = Pick<ChatFolder, 'name' | 'conversation_ids' | 'include'>;

const receiptPerson = record({ id, name: line, avatar: textOrNull });

export const readReceipts = record({
  read: list(receiptPerson),
  delivered: list(receiptPerson),
  pending: list(receiptPerson),
  /** Members who switched read receipts off. */
  hidden: number,
});
export type ReadReceipts = Read<typeof readReceipts>;

export const viewOnceOpening = record({
  /** A one-time address. */
  url: needed(asText),
  expires_in: number,
});
export type ViewOnceOpening = Read<typeof viewOnceOpening>;

export interface ScheduleInput {
  body: string;
  send_at: string;
  silent?: true;
  reply_to_id?: number;
}

export const scheduledMessage = record({
  id,
  conversation_id: number,
  body: text,
  send_at: text,
  silent: flag,
  status: or(oneOf('pending', 'sent', 'failed', 'cancelled'), 'pending'),
  error: textOrNull,
  message_id: orAbsent(asNumber),
});
export type ScheduledMessage = Read<typeof scheduledMessage>;

export type ScheduledChanges = Partial<Pick<ScheduledMessage, 'body' | 'send_at' | 'silent'>>;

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

const messageHit = record({
  id,
  conversation_id: id,
  /** The conversation's title. */
  conversation: line,
  kind: conversationKind,
  user_id: numberOrNull,
  user_name: line,
  type: messageType,
  /** Plain text. */
  body: text,
  created_at: text,
  attachment: orNull(attachment),
  link: orNull(linkPreview),
});
export type MessageHit = Read<typeof messageHit>;

export const messageSearchPage = record({ messages: list(messageHit), next_before: orAbsent(asNumber) });
export type MessageSearchPage = Read<typeof messageSearchPage>;

export const cardSearchItem = record({
  kind: needed(cardKind),
  ref_id: id,
  title: line,
  subtitle: orAbsent(asText),
});
export type CardSearchItem = Read<typeof cardSearchItem>;

export interface ShareCardInput {
  kind: MessageCard['kind'];
  ref_id: number;
  comment?: string;
  silent?: true;
  client_uuid: string;
}

/** A text the assistant wrote, with the line that says so. */
const kioFields = { ai: () => true as const, label: line, text };

export const kioTranscript = record(kioFields);
export type KioAnswer = Read<typeof kioTranscript>;
export type KioTranscript = KioAnswer;

export const kioSummary = record({
  ...kioFields,
  /** Number of messages summarised. */
  count: number,
});
export type KioSummary = Read<typeof kioSummary>;

export const kioTranslation = record({ ...kioFields, lang: text });
export type KioTranslation = Read<typeof kioTranslation>;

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
