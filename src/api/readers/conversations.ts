/*
 * Reads conversations in two sizes, a summary for lists and a detailed form for an open chat,
 * together with members and pinned messages. Both sizes share one set of fields, so a field added
 * there appears in lists, search results and the open chat alike. The detailed form adds rights,
 * members, pins and read positions, and replaces one shared field by a stricter reader. The kind
 * reader is exported because search hits and short references need the same fallback.
 */
import type {
  ConversationDetail,
  ConversationKind,
  ConversationSummary,
  KioGate,
  ListPreview,
  Member,
  MessagePin,
  PinPolicy,
} from '../records/conversations';
import {
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  part,
  record,
  text,
  textOrNull,
} from './core';
import { messageType, previewType } from './messages';
import { badge, blockedBy } from './people';

/**
 * An unknown or missing kind is treated as a group: a new word such as channel would give group. A
 * new kind therefore has to be added here before the app can tell it apart.
 */
export const conversationKind = or(
  oneOf<ConversationKind>({
    support: 1,
    announce: 1,
    direct: 1,
    branch: 1,
    group: 1,
    direct_x: 1,
    group_x: 1,
    self: 1,
  }),
  'group',
);

/**
 * Kept as a plain object because conversationDetail spreads it. A conversation without a preview
 * has null there, so lists must check before reading its text.
 */
const summaryFields = {
  id,
  kind: conversationKind,
  title: line,
  subtitle: line,
  peer_id: numberOrNull,
  avatar: textOrNull,
  handle: textOrNull,
  verified: asFlag,
  badge: orAbsent(badge),
  badges: asList(badge),
  business: orAbsent(asText),
  unread: number,
  unread_mentions: asNumber,
  marked_unread: asFlag,
  muted: flag,
  muted_until: orAbsent(asText),
  owner: flag,
  can_post: flag,
  last_at: text,
  preview: orNull(
    record<ListPreview>({
      text: line,
      who: line,
      system: flag,
      deleted: flag,
      type: previewType,
    }),
  ),
  pinned: asFlag,
  pinned_at: orAbsent(asText),
  user_archived: asFlag,
  archived: asFlag,
  sound: orAbsent(asText),
  disappear_seconds: asNumber,
};

export const conversationSummary = record<ConversationSummary>(summaryFields);

const member = record<Member>({
  id,
  name: line,
  role: text,
  branch: text,
  owner: flag,
  admin: flag,
  handle: textOrNull,
  avatar: textOrNull,
  badges: list(badge),
  mirelo: flag,
});

/**
 * The preview is a line of text here, not an object as in a summary. The type uses messageType, so
 * a pinned poll or card keeps its type.
 */
export const messagePin = record<MessagePin>({
  message_id: id,
  type: messageType,
  preview: line,
  user_id: numberOrNull,
  user_name: line,
  pinned_by: part(record<MessagePin['pinned_by']>({ id: number, name: line })),
  pinned_at: text,
});

/**
 * The second badges entry must stay below the spread: the later key wins and makes the list firm
 * instead of optional. An unknown pin_policy or my_role gets no fallback, so no right is assumed
 * from a word that the app does not know.
 */
export const conversationDetail = record<ConversationDetail>({
  ...summaryFields,
  blocked: blockedBy,
  suspended: asFlag,
  is_owner: flag,
  is_admin: flag,
  peer_read: numberOrNull,
  peer_delivered: orAbsent(asNumber),
  badges: list(badge),
  members: list(member),
  can_pin: asFlag,
  pin_policy: orAbsent(oneOf<PinPolicy>({ admins: 1, all: 1 })),
  pins: asList(messagePin),
  can_settings: asFlag,
  can_mention_all: asFlag,
  read_receipts: asFlag,
  my_role: orAbsent(oneOf<'owner' | 'member'>({ owner: 1, member: 1 })),
  cards_allowed: asFlag,
  scheduled_count: asNumber,
  kio: orAbsent(record<KioGate>({ allowed: flag, reason: textOrNull })),
});
