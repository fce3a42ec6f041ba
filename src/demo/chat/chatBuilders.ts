import { ApiError } from '@/api/errors';
import type { BizNotification } from '@/api/records/business';
import type { ConversationDetail, ConversationSummary, Member, Message } from '@/api/records/chat';
import type { RequestList } from '@/api/records/people';
import { isoTime, minutesAgo } from '../answering';
import { MOCK_ME_ID } from '../people/demoPeople';

const EDITABLE_MINUTES = 15;

/** What only a conversation's detail shows. */
export type StoredDetail = Partial<ConversationDetail> &
  Pick<ConversationDetail, 'blocked' | 'is_owner' | 'is_admin' | 'peer_read' | 'badges' | 'members'>;

export type StoredConversation = ConversationSummary & { detail: StoredDetail };

/** All that one account finds when it signs in. */
export interface ChatWorld {
  convs: StoredConversation[];
  messages: Message[];
  requests: RequestList;
  notifications: BizNotification[];
}

export function msg(
  id: number,
  conversationId: number,
  userId: number | null,
  userName: string,
  body: string | null,
  minutes: number,
  more: Partial<Message> = {},
): Message {
  const isMine = userId === MOCK_ME_ID;
  return {
    id,
    conversation_id: conversationId,
    user_id: userId,
    user_name: userName,
    user_avatar: null,
    user_mirelo: false,
    type: 'text',
    body,
    deleted: false,
    edited: false,
    reply: null,
    attachment: null,
    reactions: [],
    created_at: minutesAgo(minutes),
    editable_until: isMine && minutes < EDITABLE_MINUTES ? minutesAgo(minutes - EDITABLE_MINUTES) : null,
    can_delete: isMine,
    auto: null,
    call: null,
    ...more,
  };
}

/** A line that nobody wrote. */
export const systemLine = (
  id: number,
  conversationId: number,
  text: string,
  minutes = 0,
  more: Partial<Message> = {},
): Message => msg(id, conversationId, null, '', text, minutes, { type: 'system', ...more });

export function conv(
  row: Pick<ConversationSummary, 'id' | 'kind' | 'title'> & Partial<ConversationSummary>,
  members: readonly Member[],
  detail: Partial<StoredDetail> = {},
): StoredConversation {
  return {
    subtitle: '',
    peer_id: null,
    avatar: null,
    handle: null,
    unread: 0,
    muted: false,
    owner: false,
    can_post: true,
    last_at: minutesAgo(5),
    preview: null,
    ...row,
    detail: {
      blocked: null,
      is_owner: false,
      is_admin: true,
      peer_read: null,
      badges: [],
      // One person stands in several conversations, each of which may change its own record.
      members: members.map((member) => ({ ...member })),
      ...detail,
    },
  };
}

/** The conversation as a row of the list. */
export function rowOf({ detail: _, ...row }: StoredConversation): ConversationSummary {
  return row;
}

export const minutesAhead = (minutes: number): string => isoTime(Date.now() + minutes * 60_000);

export const forbidden = (message: string): ApiError => new ApiError(message, 403, 'forbidden');
