/*
 * Reads the answers of the further chat features: mentions, saved messages, media, forwarding,
 * folders, receipts, scheduled messages, message search, cards and Kio texts. Three of the paged
 * answers come from one generic builder that takes the reader of a single item. Closed sets of
 * words go through oneOf, and a fallback is added where a field must have a value. Messages,
 * attachments and conversation summaries are read by the shared readers, so they have the same
 * shape here as in a chat.
 */
import type {
  BackwardPage,
  CardSearchItem,
  ChatFolder,
  ConversationRef,
  FolderInclude,
  ForwardResult,
  KioSummary,
  KioTranscript,
  KioTranslation,
  Mentionable,
  MentionablePerson,
  MentionItem,
  MessageHit,
  MessageSearchPage,
  PrefsResult,
  ReadReceipts,
  ReceiptPerson,
  SavedItem,
  SaveResult,
  ScheduledMessage,
  SelfChat,
  ViewOnceOpening,
} from '../records/chatExtras';
import type { CardKind } from '../records/chatMessages';
import { conversationKind, conversationSummary } from './conversations';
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
  type Reader,
  record,
  text,
  textOrNull,
} from './core';
import { attachment, linkPreview, message, messageType } from './messages';

const conversationRef = record<ConversationRef>({ id, kind: conversationKind, title: line });

export const selfChat = record<SelfChat>({ id, conversations: asList(conversationSummary) });

export const mentionable = record<Mentionable>({
  people: list(record<MentionablePerson>({ id, name: line, username: line, avatar: textOrNull })),
  everyone: flag,
});

/**
 * Builds a page reader from the reader of one item. Since next_before may be absent, a caller must
 * handle a page without a cursor.
 */
const backwardPage = <T>(item: Reader<T>) =>
  record<BackwardPage<T>>({ items: list(item), next_before: orAbsent(asNumber) });

/**
 * A mention needs both its message and its conversation, unlike a saved item.
 */
export const mentionPage = backwardPage(
  record<MentionItem>({ message: needed(message), conversation: needed(conversationRef) }),
);

/**
 * The message and the conversation may each be null, so an entry can still be identified by
 * message_id when there is nothing to show for it.
 */
export const savedPage = backwardPage(
  record<SavedItem>({
    message_id: id,
    saved_at: text,
    conversation: orNull(conversationRef),
    message: orNull(message),
  }),
);

/**
 * The items are whole messages, not bare attachments, and the attachment of a message may be null.
 */
export const mediaPage = backwardPage(message);

export const saveResult = record<SaveResult>({ ok: asFlag, saved: flag });

/**
 * One forward can succeed in part: with three targets, two can be under sent and one under failed
 * with its reason. Look at both lists before reporting success.
 */
export const forwardResult = record<ForwardResult>({
  sent: list(record<ForwardResult['sent'][number]>({ conversation_id: id, message_ids: asList(asNumber) })),
  failed: list(record<ForwardResult['failed'][number]>({ conversation_id: id, message: text })),
});

export const prefsResult = record<PrefsResult>({ conversation: needed(conversationSummary), total: number });

const folderInclude = oneOf<FolderInclude>({ direct: 1, groups: 1, channels: 1, unread: 1 });

export const chatFolder = record<ChatFolder>({
  id,
  name: line,
  position: number,
  conversation_ids: list(asNumber),
  include: list(folderInclude),
});

const receiptPerson = record<ReceiptPerson>({ id, name: line, avatar: textOrNull });

/**
 * Here hidden is a number and not a list, so the people it stands for cannot be named from this
 * answer.
 */
export const readReceipts = record<ReadReceipts>({
  read: list(receiptPerson),
  delivered: list(receiptPerson),
  pending: list(receiptPerson),
  hidden: number,
});

export const viewOnceOpening = record<ViewOnceOpening>({ url: needed(asText), expires_in: number });

const scheduledStatus = oneOf<ScheduledMessage['status']>({ pending: 1, sent: 1, failed: 1, cancelled: 1 });

/**
 * A missing or unknown status is taken as pending, so such an entry does not appear as sent or
 * failed.
 */
export const scheduledMessage = record<ScheduledMessage>({
  id,
  conversation_id: number,
  body: text,
  send_at: text,
  silent: flag,
  status: or(scheduledStatus, 'pending'),
  error: textOrNull,
  message_id: orAbsent(asNumber),
});

/**
 * Pages like backwardPage but keeps its hits under messages instead of items, which is why it is
 * written out.
 */
export const messageSearchPage = record<MessageSearchPage>({
  messages: list(
    record<MessageHit>({
      id,
      conversation_id: id,
      conversation: line,
      kind: conversationKind,
      user_id: numberOrNull,
      user_name: line,
      type: messageType,
      body: text,
      created_at: text,
      attachment: orNull(attachment),
      link: orNull(linkPreview),
    }),
  ),
  next_before: orAbsent(asNumber),
});

/**
 * A closed set, because the kind of a search item is needed. The card inside a message accepts any
 * text as its kind, so a new kind can be displayed there before it can be found here.
 */
const cardKind = oneOf<CardKind>({
  material_request: 1,
  stock: 1,
  receipt: 1,
  z_report: 1,
  table_call: 1,
  loyalty_customer: 1,
});

export const cardSearchItem = record<CardSearchItem>({
  kind: needed(cardKind),
  ref_id: id,
  title: line,
  subtitle: orAbsent(asText),
});

/**
 * The ai reader ignores its input and gives true, whatever the server sends. Without as const, its
 * type in this shared object would widen to boolean.
 */
const kioFields = { ai: () => true as const, label: line, text };

export const kioTranscript = record<KioTranscript>(kioFields);
export const kioSummary = record<KioSummary>({ ...kioFields, count: number });
export const kioTranslation = record<KioTranslation>({ ...kioFields, lang: text });
