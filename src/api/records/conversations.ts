/** A conversation: as a row of the list, and in full. */

import type { MessageType, PreviewType } from './chatMessages';
import type { Badge } from './people';

export type ConversationKind =
  | 'support'
  | 'announce'
  | 'direct'
  | 'branch'
  | 'group'
  /** One-to-one with a person outside the own business. */
  | 'direct_x'
  | 'group_x'
  /** Notes to oneself. */
  | 'self';

/** The last message as a list row shows it. */
export interface ListPreview {
  text: string;
  /** "Sen" for the user's own message; empty when no sender is shown. */
  who: string;
  system: boolean;
  deleted: boolean;
  type: PreviewType;
}

export interface ConversationSummary {
  id: number;
  kind: ConversationKind;
  title: string;
  subtitle: string;
  /** The other person's user id in one-to-one conversations. */
  peer_id: number | null;
  avatar: string | null;
  /** The other person's username, without "@". */
  handle: string | null;
  verified?: boolean;
  badge?: Badge | null;
  /** Servers that send no `badge` may send all. */
  badges?: Badge[];
  business?: string | null;
  unread: number;
  unread_mentions?: number;
  marked_unread?: boolean;
  muted: boolean;
  /** Null with `muted` true: muted until switched off. */
  muted_until?: string | null;
  owner: boolean;
  can_post: boolean;
  last_at: string;
  preview: ListPreview | null;
  pinned?: boolean;
  pinned_at?: string | null;
  user_archived?: boolean;
  /** Support conversations: archived by the product's staff. */
  archived?: boolean;
  /** The conversation's own notification sound; null for the general setting. */
  sound?: string | null;
  disappear_seconds?: number;
}

export interface Member {
  id: number;
  name: string;
  /** Job or role label shown under the name. */
  role: string;
  branch: string;
  owner: boolean;
  admin: boolean;
  handle: string | null;
  avatar: string | null;
  badges: Badge[];
  /** Staff of the product. */
  mirelo: boolean;
}

export interface MessagePin {
  message_id: number;
  type: MessageType;
  preview: string;
  user_id: number | null;
  user_name: string;
  pinned_by: { id: number; name: string };
  pinned_at: string;
}

/** Whether the assistant may be used in a conversation. */
export interface KioGate {
  allowed: boolean;
  reason: string | null;
}

export type PinPolicy = 'admins' | 'all';

export interface ConversationDetail extends ConversationSummary {
  /** "me": the user blocked the other person; "them": the other way round. */
  blocked: 'me' | 'them' | null;
  suspended?: boolean;
  is_owner: boolean;
  is_admin: boolean;
  /** Highest message id that the other person has read. */
  peer_read: number | null;
  peer_delivered?: number | null;
  badges: Badge[];
  members: Member[];
  can_pin?: boolean;
  pin_policy?: PinPolicy | null;
  /** Newest pin first. */
  pins?: MessagePin[];
  can_settings?: boolean;
  can_mention_all?: boolean;
  /** Only false, not a missing field, means that receipts are off. */
  read_receipts?: boolean;
  my_role?: 'owner' | 'member' | null;
  cards_allowed?: boolean;
  scheduled_count?: number;
  kio?: KioGate | null;
}
