/** The conversation list and its messages, the long poll that keeps them current, and the chat's configuration. */

import type { CallRecord, LiveGroupCall } from './calls';
import type { MessageHit } from './chatExtras';
import type { Message, SendInput, UploadInput } from './chatMessages';
import type { ConversationDetail, ConversationSummary } from './conversations';
import type { Badge } from './people';
import type { WatchSession } from './watch';

export * from './chatExtras';
export * from './chatMessages';
export * from './conversations';

export interface ConversationList {
  /** In the server's order; empty when unchanged. */
  conversations: ConversationSummary[];
  fp?: string;
  unchanged?: boolean;
  total: number;
  requests: number;
}

export interface MessagePage {
  /** Oldest first. */
  messages: Message[];
  has_before: boolean;
  has_after?: boolean;
  /** The server's time of the answer, the conversation's cursor for the long poll. */
  now?: string;
  /** Only on the page asked without `before`, `after` or `around`. */
  conversation?: ConversationDetail;
}

/** One of these, or none for the newest page. */
export interface MessagesQuery {
  before?: number;
  after?: number;
  around?: number;
}

export interface Presence {
  online: boolean;
  last_seen: string | null;
}

export interface PresenceAnswer {
  presence: Presence | null;
  typing: string[];
  blocked: 'me' | 'them' | null;
  peer_read: number | null;
}

/** Any other filter, or none, gives every conversation that is not archived. */
export type ConversationFilter = 'all' | 'archived' | 'pinned' | 'mentions';

export interface ConversationsOptions {
  filter?: ConversationFilter;
  folder?: number | null;
}

export type DeleteMode = 'me' | 'everyone';

export interface DeleteMessagesResult {
  removed: number[];
  mode: DeleteMode;
}

export interface ClearResult {
  /** The highest message id cleared. */
  cleared_upto?: number | null;
  total?: number;
  removed?: number[];
}

export type MuteDuration = '1h' | '8h' | '1w' | 'forever';

export interface MuteResult {
  muted: boolean;
  muted_until: string | null;
  total?: number;
}

export interface ChatSearchResult {
  conversations: ConversationSummary[];
  messages: Omit<MessageHit, 'type' | 'attachment' | 'link'>[];
}

export interface WaitRequest {
  /** The change version of the last answer; without it the server answers at once. */
  v?: string | null;
  /** The conversation on screen. */
  c?: number | null;
  after?: number | null;
  since?: string | null;
  fp?: string | null;
}

/** News of the conversation on screen. */
export interface ThreadEvents {
  messages?: Message[];
  changed?: Message[];
  removed?: number[];
  cleared_upto?: number | null;
  peer_read?: number | null;
  /** Wins over `peer_read`. */
  read_upto?: number | null;
  peer_delivered?: number | null;
  /** Wins over `peer_delivered`. */
  delivered_upto?: number | null;
  /** Names of the people typing. */
  typing?: string[];
  presence?: Presence | null;
  /** The conversation is no longer available to the user. */
  gone?: boolean;
  now?: string;
  /** Ids of the pinned messages. */
  pins?: number[];
  disappear_seconds?: number;
}

export interface WaitAnswer extends ThreadEvents {
  v?: string;
  fp?: string;
  total?: number;
  requests?: number;
  folders_v?: string;
  conversations?: ConversationSummary[];
  /** Present, null included, whenever it concerns the conversation asked about. */
  watch?: WatchSession | null;
  signals?: { call: CallRecord }[];
  group_calls?: LiveGroupCall[];
  /** The server refused to hold the request. */
  wait_denied?: boolean;
  woke?: boolean;
}

export interface ProChatConfig {
  version: number;
  edit_hours: number;
  pins_max: number;
  pinned_chats_max: number;
  folders_max: number;
  folder_chats_max: number;
  forward_targets_max: number;
  forward_messages_max: number;
  poll_options_min: number;
  poll_options_max: number;
  poll_question_max: number;
  poll_option_max: number;
  schedule_min_seconds: number;
  schedule_max_days: number;
  scheduled_pending_max: number;
  disappear_options: number[];
  mute_options: string[];
  sounds: string[];
  link_previews: boolean;
  /** Kinds of business records that may be shared. */
  cards: string[];
  kio: KioConfig;
}

export interface KioConfig {
  available: boolean;
  business_enabled: boolean | null;
  can_manage: boolean;
  opt_in: boolean;
  /** Languages that the assistant translates into. */
  langs: string[];
  hourly_limit: number;
}

/** The pro block as a server sends it: whatever it leaves out keeps its default. */
export type ProChatConfigPatch = Partial<Omit<ProChatConfig, 'kio'>> & {
  kio?: Partial<KioConfig>;
};

export interface WatchConfig {
  /** Only false switches watching together off. */
  enabled?: boolean;
  providers?: string[];
  heartbeat_seconds?: number;
  viewer_ttl_seconds?: number;
  drift_seek_seconds?: number;
  drift_nudge_seconds?: number;
  countdown_seconds?: number;
  queue_max?: number;
  rates?: number[];
}

export interface ScreenShareConfig {
  enabled?: boolean;
  modes?: string[];
  max_kbps?: number;
  base_kbps?: number;
  stats?: boolean;
}

export interface IceServer {
  urls: string | string[];
  username?: string;
  credential?: string;
}

export interface ChatConfig {
  pro?: ProChatConfigPatch;
  watch?: WatchConfig;
  calls?: {
    enabled?: boolean;
    ice_servers?: IceServer[];
    ice_ttl?: number | null;
    ring_seconds?: number;
    heartbeat_seconds?: number;
    stale_seconds?: number;
    share?: ScreenShareConfig;
  };
  group_calls?: { enabled?: boolean };
  quick_reactions?: string[];
  stickers?: string[];
  limits?: {
    /** The most characters of a message. */
    message_length?: number;
    edit_minutes?: number;
    image_mb?: number;
    file_mb?: number;
    voice_mb?: number;
    voice_seconds?: number;
    avatar_mb?: number;
    request_message?: number;
    bio?: number;
    rename_days?: number;
    reactions_per_message?: number;
  };
  identity?: { display_name_max?: number; display_name_changes_per_day?: number };
  badges?: { showcase_max?: number; rarities?: string[] };
  me?: { id: number; name: string; admin: boolean; platform: boolean };
  realtime?: { enabled?: boolean; wait_seconds?: number };
  support?: { handle?: string; display_name?: string };
  manual_badges?: Badge[];
}

/** Called with the sent fraction, 0 to 1, whenever the total size is known. */
export type UploadProgress = (fraction: number) => void;

export interface ChatCoreOperations {
  chatConfig(): Promise<ChatConfig>;
  conversations(fp?: string | null, options?: ConversationsOptions): Promise<ConversationList>;
  conversation(conversationId: number): Promise<ConversationDetail>;
  messages(conversationId: number, query?: MessagesQuery): Promise<MessagePage>;
  send(conversationId: number, input: SendInput): Promise<Message>;
  upload(conversationId: number, input: UploadInput, onProgress?: UploadProgress): Promise<Message>;
  edit(conversationId: number, messageId: number, body: string): Promise<Message>;
  remove(conversationId: number, messageId: number): Promise<Message>;
  deleteMessages(
    conversationId: number,
    messageIds: readonly number[],
    mode: DeleteMode,
  ): Promise<DeleteMessagesResult>;
  clearConversation(conversationId: number, scope: 'me' | 'both'): Promise<ClearResult>;
  react(conversationId: number, messageId: number, emoji: string): Promise<Message>;
  /** Gives the account's unread total. */
  markRead(conversationId: number, upto?: number): Promise<number>;
  typing(conversationId: number, stop?: boolean): Promise<void>;
  mute(conversationId: number, muted: boolean, duration?: MuteDuration): Promise<MuteResult>;
  leave(conversationId: number): Promise<void>;
  rename(conversationId: number, name: string): Promise<ConversationDetail>;
  addMembers(conversationId: number, userIds: readonly number[]): Promise<ConversationDetail>;
  removeMember(conversationId: number, userId: number): Promise<ConversationDetail>;
  presence(conversationId: number): Promise<PresenceAnswer>;
  search(text: string): Promise<ChatSearchResult>;
}

export interface RealtimeOperations {
  wait(request: WaitRequest, signal?: AbortSignal): Promise<WaitAnswer>;
}
