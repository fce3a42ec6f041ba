/** A conversation: as a row of the list, and in full. */

import { messageType, previewType } from './chatMessages';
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
  type Read,
  record,
  text,
  textOrNull,
} from './core';
import { badge, blockedBy } from './people';

export const conversationKind = or(
  oneOf(
    'support',
    'announce',
    'direct',
    'branch',
    'group',
    /** One-to-one with a person outside the own business. */
    'direct_x',
    'group_x',
    /** Notes to oneself. */
    'self',
  ),
  'group',
);
export type ConversationKind = Read<typeof conversationKind>;

/** The last message as a list row shows it. */
const listPreview = record({
  text: line,
  /** "Sen" for the user's own message; empty when no sender is shown. */
  who: line,
  system: flag,
  deleted: flag,
  type: previewType,
});
export type ListPreview = Read<typeof listPreview>;

const summaryFields = {
  id,
  kind: conversationKind,
  title: line,
  subtitle: line,
  /** The other person's user id in one-to-one conversations. */
  peer_id: numberOrNull,
  avatar: textOrNull,
  /** The other person's username, without "@". */
  handle: textOrNull,
  verified: asFlag,
  badge: orAbsent(badge),
  /** Servers that send no `badge` may send all. */
  badges: asList(badge),
  business: orAbsent(asText),
  unread: number,
  unread_mentions: asNumber,
  marked_unread: asFlag,
  muted: flag,
  /** Null with `muted` true: muted until switched off. */
  muted_until: orAbsent(asText),
  owner: flag,
  can_post: flag,
  last_at: text,
  preview: orNull(listPreview),
  pinned: asFlag,
  pinned_at: orAbsent(asText),
  user_archived: asFlag,
  /** Support conversations: archived by the product's staff. */
  archived: asFlag,
  /** The conversation's own notification sound; null for the general setting. */
  sound: orAbsent(asText),
  disappear_seconds: asNumber,
};

export const conversationSummary = record(summaryFields);
export type ConversationSummary = Read<typeof conversationSummary>;

const member = record({
  id,
  name: line,
  /** Job or role label shown under the name. */
  role: text,
  branch: text,
  owner: flag,
  admin: flag,
  handle: textOrNull,
  avatar: textOrNull,
  badges: list(badge),
  /** Staff of the product. */
  mirelo: flag,
});
export type Member = Read<typeof member>;

export const messagePin = record({
  message_id: id,
  type: messageType,
  preview: line,
  user_id: numberOrNull,
  user_name: line,
  pinned_by: part(record({ id: number, name: line })),
  pinned_at: text,
});
export type MessagePin = Read<typeof messagePin>;

/** Whether the assistant may be used in a conversation. */
const kioGate = record({ allowed: flag, reason: textOrNull });
export type KioGate = Read<typeof kioGate>;

const pinPolicy = oneOf('admins', 'all');
export type PinPolicy = Read<typeof pinPolicy>;

export const conversationDetail = record({
  ...summaryFields,
  /** "me": the user blocked the other person; "them": the other way round. */
  blocked: blockedBy,
  suspended: asFlag,
  is_owner: flag,
  is_admin: flag,
  /** Highest message id that the other person has read. */
  peer_read: numberOrNull,
  peer_delivered: orAbsent(asNumber),
  badges: list(badge),
  members: list(member),
  can_pin: asFlag,
  pin_policy: orAbsent(pinPolicy),
  /** Newest pin first. */
  pins: asList(messagePin),
  can_settings: asFlag,
  can_mention_all: asFlag,
  /** Only false, not a missing field, means that receipts are off. */
  read_receipts: asFlag,
  my_role: orAbsent(oneOf('owner', 'member')),
  cards_allowed: asFlag,
  scheduled_count: asNumber,
  kio: orAbsent(kioGate),
});
export type ConversationDetail = Read<typeof conversationDetail>;
