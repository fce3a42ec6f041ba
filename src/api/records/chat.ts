/** The conversation list and its messages, the long poll that keeps them current, and the chat's configuration. */

import { callRecord, iceServer, liveGroupCall } from './calls';
import { type Message, message, type SendInput, type UploadInput } from './chatMessages';
import { type ConversationDetail, conversationDetail, conversationKind, conversationSummary } from './conversations';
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
  orAbsent,
  orNull,
  type Read,
  record,
  text,
  textOrNull,
} from './core';
import { badge, blockedBy } from './people';
import { watchSession } from './watch';

export type * from './chatExtras';
export type * from './chatMessages';
export type * from './conversations';

export const conversationList = record({
  /** In the server's order; empty when unchanged. */
  conversations: list(conversationSummary),
  fp: asText,
  unchanged: asFlag,
  total: number,
  requests: number,
});
export type ConversationList = Read<typeof conversationList>;

export const messagePage = record({
  /** Oldest first. */
  messages: list(message),
  has_before: flag,
  has_after: asFlag,
  /** The server's time of the answer, the conversation's cursor for the long poll. */
  now: asText,
  /** Only on the page asked without `before`, `after` or `around`. */
  conversation: conversationDetail,
});
export type MessagePage = Read<typeof messagePage>;

/** One of these, or none for the newest page. */
export interface MessagesQuery {
  before?: number;
  after?: number;
  around?: number;
}

const presence = record({ online: flag, last_seen: textOrNull });
export type Presence = Read<typeof presence>;

export const presenceAnswer = record({
  presence: orNull(presence),
  typing: list(asText),
  blocked: blockedBy,
  peer_read: numberOrNull,
});
export type PresenceAnswer = Read<typeof presenceAnswer>;

/** Any other filter, or none, gives every conversation that is not archived. */
export type ConversationFilter = 'all' | 'archived' | 'pinned' | 'mentions';

export interface ConversationsOptions {
  filter?: ConversationFilter;
  folder?: number | null;
}

const deleteMode = oneOf('me', 'everyone');
export type DeleteMode = Read<typeof deleteMode>;

export const deleted = record({ removed: asList(asNumber), mode: deleteMode });
export type DeleteMessagesResult = Required<Read<typeof deleted>>;

export const clearResult = record({
  /** The highest message id cleared. */
  cleared_upto: orAbsent(asNumber),
  total: asNumber,
  removed: asList(asNumber),
});
export type ClearResult = Read<typeof clearResult>;

export type MuteDuration = '1h' | '8h' | '1w' | 'forever';

export interface MuteResult {
  muted: boolean;
  muted_until: string | null;
  total?: number;
}

export const muteResult = record<Partial<MuteResult>>({
  muted: asFlag,
  muted_until: orAbsent(asText),
  total: asNumber,
});

export const chatSearchResult = record({
  conversations: list(conversationSummary),
  messages: list(
    record({
      id,
      conversation_id: id,
      /** The conversation's title. */
      conversation: line,
      kind: conversationKind,
      user_id: numberOrNull,
      user_name: line,
      /** Plain text. */
      body: text,
      created_at: text,
    }),
  ),
});
export type ChatSearchResult = Read<typeof chatSearchResult>;

export interface WaitRequest {
  /** The change version of the last answer; without it the server answers at once. */
  v?: string | null;
  /** The conversation on screen. */
  c?: number | null;
  after?: number | null;
  since?: string | null;
  fp?: string | null;
}

const threadFields = {
  messages: asList(message),
  changed: asList(message),
  removed: asList(asNumber),
  cleared_upto: orAbsent(asNumber),
  peer_read: orAbsent(asNumber),
  /** Wins over `peer_read`. */
  read_upto: orAbsent(asNumber),
  peer_delivered: orAbsent(asNumber),
  /** Wins over `peer_delivered`. */
  delivered_upto: orAbsent(asNumber),
  /** Names of the people typing. */
  typing: asList(asText),
  presence: orAbsent(presence),
  /** The conversation is no longer available to the user. */
  gone: asFlag,
  now: asText,
  /** Ids of the pinned messages. */
  pins: asList(asNumber),
  disappear_seconds: asNumber,
};

/** News of the conversation on screen. */
const threadEvents = record(threadFields);
export type ThreadEvents = Read<typeof threadEvents>;

/** Absent fields have not changed. */
export const waitAnswer = record({
  v: asText,
  fp: asText,
  total: asNumber,
  requests: asNumber,
  folders_v: asText,
  conversations: asList(conversationSummary),
  /** Present, null included, whenever it concerns the conversation asked about. */
  watch: orAbsent(watchSession),
  signals: asList(record({ call: needed(callRecord) })),
  group_calls: asList(liveGroupCall),
  /** The server refused to hold the request. */
  wait_denied: asFlag,
  woke: asFlag,
  ...threadFields,
});
export type WaitAnswer = Read<typeof waitAnswer>;

// The configuration: absent fields keep the app's defaults ----------------------

const kioConfig = record({
  available: asFlag,
  business_enabled: orAbsent(asFlag),
  can_manage: asFlag,
  opt_in: asFlag,
  /** Languages that the assistant translates into. */
  langs: asList(asText),
  hourly_limit: asNumber,
});
export type KioConfig = Required<Read<typeof kioConfig>>;

/** The pro block as a server sends it: whatever it leaves out keeps its default. */
const proConfig = record({
  version: asNumber,
  edit_hours: asNumber,
  pins_max: asNumber,
  pinned_chats_max: asNumber,
  folders_max: asNumber,
  folder_chats_max: asNumber,
  forward_targets_max: asNumber,
  forward_messages_max: asNumber,
  poll_options_min: asNumber,
  poll_options_max: asNumber,
  poll_question_max: asNumber,
  poll_option_max: asNumber,
  schedule_min_seconds: asNumber,
  schedule_max_days: asNumber,
  scheduled_pending_max: asNumber,
  disappear_options: asList(asNumber),
  mute_options: asList(asText),
  sounds: asList(asText),
  link_previews: asFlag,
  /** Kinds of business records that may be shared. */
  cards: asList(asText),
  kio: kioConfig,
});
export type ProChatConfigPatch = Read<typeof proConfig>;

export interface ProChatConfig extends Required<Omit<ProChatConfigPatch, 'kio'>> {
  kio: KioConfig;
}

const watchConfig = record({
  /** Only false switches watching together off. */
  enabled: asFlag,
  providers: asList(asText),
  heartbeat_seconds: asNumber,
  viewer_ttl_seconds: asNumber,
  drift_seek_seconds: asNumber,
  drift_nudge_seconds: asNumber,
  countdown_seconds: asNumber,
  queue_max: asNumber,
  rates: asList(asNumber),
});
export type WatchConfig = Read<typeof watchConfig>;

const shareConfig = record({
  enabled: asFlag,
  modes: asList(asText),
  max_kbps: asNumber,
  base_kbps: asNumber,
  stats: asFlag,
});

export const chatConfig = record({
  pro: proConfig,
  watch: watchConfig,
  calls: record({
    enabled: asFlag,
    ice_servers: asList(iceServer),
    ice_ttl: orAbsent(asNumber),
    ring_seconds: asNumber,
    heartbeat_seconds: asNumber,
    stale_seconds: asNumber,
    share: shareConfig,
  }),
  group_calls: record({ enabled: asFlag }),
  quick_reactions: asList(asText),
  stickers: asList(asText),
  limits: record({
    /** The most characters of a message. */
    message_length: asNumber,
    edit_minutes: asNumber,
    image_mb: asNumber,
    file_mb: asNumber,
    voice_mb: asNumber,
    voice_seconds: asNumber,
    avatar_mb: asNumber,
    request_message: asNumber,
    bio: asNumber,
    rename_days: asNumber,
    reactions_per_message: asNumber,
  }),
  identity: record({ display_name_max: asNumber, display_name_changes_per_day: asNumber }),
  badges: record({ showcase_max: asNumber, rarities: asList(asText) }),
  me: record({ id, name: line, admin: flag, platform: flag }),
  realtime: record({ enabled: asFlag, wait_seconds: asNumber }),
  support: record({ handle: asText, display_name: asText }),
  manual_badges: asList(badge),
});
export type ChatConfig = Read<typeof chatConfig>;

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
