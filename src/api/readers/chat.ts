/*
 * Reads the main chat answers: the conversation list, pages of messages, search hits, the results
 * of deleting, clearing and muting, the waiting answer and the chat configuration. It mostly
 * combines readers of conversations, messages, calls, people and watching, so a change to one of
 * those reaches several answers here. Page answers use readers with firm types, while the waiting
 * answer and the configuration use optional ones, since there a missing field carries meaning and
 * must not be replaced by a default.
 */
import type { CallRecord } from '../records/calls';
import type {
  ChatConfig,
  ChatSearchResult,
  ClearResult,
  ConversationList,
  DeleteMessagesResult,
  DeleteMode,
  KioConfig,
  MessagePage,
  MuteResult,
  Presence,
  PresenceAnswer,
  ProChatConfigPatch,
  ScreenShareConfig,
  WaitAnswer,
  WatchConfig,
} from '../records/chat';
import { callRecord, iceServer, liveGroupCall } from './calls';
import { conversationDetail, conversationKind, conversationSummary } from './conversations';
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
  record,
  text,
  textOrNull,
} from './core';
import { message } from './messages';
import { badge, blockedBy } from './people';
import { watchSession } from './watch';

/**
 * The unchanged flag sits beside the conversations, so the list alone does not tell whether the
 * server had anything new. The waiting answer has an fp of its own.
 */
export const conversationList = record<ConversationList>({
  conversations: list(conversationSummary),
  fp: asText,
  unchanged: asFlag,
  total: number,
  requests: number,
});

/**
 * The conversation is read in its detailed form, with members and rights, and not as the summary
 * that the list uses. The flag has_after is optional while has_before is not.
 */
export const messagePage = record<MessagePage>({
  messages: list(message),
  has_before: flag,
  has_after: asFlag,
  now: asText,
  conversation: conversationDetail,
});

/**
 * Shared by two answers that treat a lack of presence differently: presenceAnswer allows null,
 * while in waitAnswer an absent presence means no change.
 */
const presence = record<Presence>({ online: flag, last_seen: textOrNull });

export const presenceAnswer = record<PresenceAnswer>({
  presence: orNull(presence),
  typing: list(asText),
  blocked: blockedBy,
  peer_read: numberOrNull,
});

/**
 * An unknown mode has no fallback, so it is not passed off as either me or everyone. The type is
 * partial, and callers must cope with a missing mode or list.
 */
export const deleted = record<Partial<DeleteMessagesResult>>({
  removed: asList(asNumber),
  mode: oneOf<DeleteMode>({ me: 1, everyone: 1 }),
});

/**
 * Deletion can be told in two ways, as a limit in cleared_upto or as single ids in removed. The
 * waiting answer has the same two fields.
 */
export const clearResult = record<ClearResult>({
  cleared_upto: orAbsent(asNumber),
  total: asNumber,
  removed: asList(asNumber),
});

export const muteResult = record<Partial<MuteResult>>({
  muted: asFlag,
  muted_until: orAbsent(asText),
  total: asNumber,
});

/**
 * These hits are slimmer than those of messageSearchPage: they have no type, attachment or link,
 * and there is no cursor for a further page.
 */
export const chatSearchResult = record<ChatSearchResult>({
  conversations: list(conversationSummary),
  messages: list(
    record<ChatSearchResult['messages'][number]>({
      id,
      conversation_id: id,
      conversation: line,
      kind: conversationKind,
      user_id: numberOrNull,
      user_name: line,
      body: text,
      created_at: text,
    }),
  ),
});

/** Absent fields have not changed. */
export const waitAnswer = record<WaitAnswer>({
  v: asText,
  fp: asText,
  total: asNumber,
  requests: asNumber,
  folders_v: asText,
  conversations: asList(conversationSummary),
  watch: orAbsent(watchSession),
  signals: asList(record<{ call: CallRecord }>({ call: needed(callRecord) })),
  group_calls: asList(liveGroupCall),
  wait_denied: asFlag,
  woke: asFlag,
  messages: asList(message),
  changed: asList(message),
  removed: asList(asNumber),
  cleared_upto: orAbsent(asNumber),
  peer_read: orAbsent(asNumber),
  read_upto: orAbsent(asNumber),
  peer_delivered: orAbsent(asNumber),
  delivered_upto: orAbsent(asNumber),
  typing: asList(asText),
  presence: orAbsent(presence),
  gone: asFlag,
  now: asText,
  pins: asList(asNumber),
  disappear_seconds: asNumber,
});

// The configuration: absent fields keep the app's defaults ----------------------

const proConfig = record<ProChatConfigPatch>({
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
  cards: asList(asText),
  kio: record<Partial<KioConfig>>({
    available: asFlag,
    business_enabled: orAbsent(asFlag),
    can_manage: asFlag,
    opt_in: asFlag,
    langs: asList(asText),
    hourly_limit: asNumber,
  }),
});

/**
 * Providers are open text, so one that the app does not know still gets through this reader and
 * has to be handled where the list is used.
 */
const watchConfig = record<WatchConfig>({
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

/**
 * Modes are open text here, but the mode of a running share accepts just film and text. A further
 * mode listed in the configuration would pass here and yet give no mode in a share until
 * shareFields knows it.
 */
const shareConfig = record<ScreenShareConfig>({
  enabled: asFlag,
  modes: asList(asText),
  max_kbps: asNumber,
  base_kbps: asNumber,
  stats: asFlag,
});

/**
 * Nothing is filled in here: an answer with just file_mb under limits yields just that limit, and
 * the merge with the app's defaults has to happen in the caller. The fields of me are the
 * exception and use the firm readers id, line and flag, since a user's identity has no useful
 * default. The ICE fields under calls have the same names as in callStart, but are listed again
 * here.
 */
export const chatConfig = record<ChatConfig>({
  pro: proConfig,
  watch: watchConfig,
  calls: record<NonNullable<ChatConfig['calls']>>({
    enabled: asFlag,
    ice_servers: asList(iceServer),
    ice_ttl: orAbsent(asNumber),
    ring_seconds: asNumber,
    heartbeat_seconds: asNumber,
    stale_seconds: asNumber,
    share: shareConfig,
  }),
  group_calls: record<NonNullable<ChatConfig['group_calls']>>({ enabled: asFlag }),
  quick_reactions: asList(asText),
  stickers: asList(asText),
  limits: record<NonNullable<ChatConfig['limits']>>({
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
  identity: record<NonNullable<ChatConfig['identity']>>({
    display_name_max: asNumber,
    display_name_changes_per_day: asNumber,
  }),
  badges: record<NonNullable<ChatConfig['badges']>>({ showcase_max: asNumber, rarities: asList(asText) }),
  me: record<NonNullable<ChatConfig['me']>>({ id, name: line, admin: flag, platform: flag }),
  realtime: record<NonNullable<ChatConfig['realtime']>>({ enabled: asFlag, wait_seconds: asNumber }),
  support: record<NonNullable<ChatConfig['support']>>({ handle: asText, display_name: asText }),
  manual_badges: asList(badge),
});
