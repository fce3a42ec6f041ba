/*
 * Adds the chat features around plain messages: pins, saved messages, polls, folders, scheduled
 * messages, media, cards and the kio requests. Actions that change a message, conversation or
 * folder mostly answer with the updated record, which the caller can put in place of its old copy.
 * Message readers are shared with the core chat requests, so a message from a poll or a card has
 * the same form as one that was sent normally.
 */
import type { Http } from '../httpClient';
import type { ChatExtraOperations } from '../records/chat';
import {
  cardSearchItem,
  chatFolder,
  forwardResult,
  kioSummary,
  kioTranscript,
  kioTranslation,
  mediaPage,
  mentionable,
  mentionPage,
  messageSearchPage,
  prefsResult,
  readReceipts,
  savedPage,
  saveResult,
  scheduledMessage,
  selfChat,
  viewOnceOpening,
} from '../records/chatExtras';
import { linkPreview, message } from '../records/chatMessages';
import { conversationDetail, messagePin } from '../records/conversations';
import { done, field, list, orNull, whole } from '../records/core';
import { conversationPath, messagePath } from './requestText';

/**
 * Sent with each media request, and the caller moves through the pages with `before`.
 */
const MEDIA_PAGE = 30;

export const chatExtraOperations = (http: Http): ChatExtraOperations => ({
  selfChat: () => whole(selfChat, http.post('/chat/self')),
  mentionable: (id, q) => whole(mentionable, http.get(`${conversationPath(id)}/mentionable`, { q })),
  mentions: (before) => whole(mentionPage, http.get('/chat/mentions', { before })),
  // Listing, pinning and unpinning all answer with the full 'pins' list, so the caller can replace
  // its list and need not insert or remove an entry itself.
  pins: (id) => field(list(messagePin), http.get(`${conversationPath(id)}/pins`), 'pins'),
  pin: (id, messageId) =>
    field(list(messagePin), http.post(`${conversationPath(id)}/pins`, { message_id: messageId }), 'pins'),
  unpin: (id, messageId) => field(list(messagePin), http.delete(`${conversationPath(id)}/pins/${messageId}`), 'pins'),
  forward: (input) => whole(forwardResult, http.post('/chat/forward', input)),
  saved: (before) => whole(savedPage, http.get('/chat/saved', { before })),
  // Saving names both the conversation and the message, while unsave needs the message id alone.
  save: (id, messageId) => whole(saveResult, http.post('/chat/saved', { conversation_id: id, message_id: messageId })),
  unsave: (messageId) => whole(saveResult, http.delete(`/chat/saved/${messageId}`)),
  createPoll: (id, input) => field(message, http.post(`${conversationPath(id)}/polls`, input), 'message'),
  // The options travel as a list, even for a single choice, and the answer is the message that
  // holds the poll.
  vote: (id, poll, options) =>
    field(message, http.post(`${conversationPath(id)}/polls/${poll}/vote`, { option_ids: options }), 'message'),
  closePoll: (id, poll) => field(message, http.post(`${conversationPath(id)}/polls/${poll}/close`), 'message'),
  // The link may be null, which is a valid answer and not a failure.
  linkPreview: (url) => field(orNull(linkPreview), http.get('/chat/link-preview', { url }), 'link'),
  dropLinkPreview: (id, messageId) => field(message, http.delete(`${messagePath(id, messageId)}/link`), 'message'),
  // prefs and settings patch different addresses and return different records: prefs its own
  // result, settings the conversation detail. They cannot stand in for each other.
  prefs: (id, changes) => whole(prefsResult, http.patch(`${conversationPath(id)}/prefs`, changes)),
  settings: (id, changes) =>
    field(conversationDetail, http.patch(`${conversationPath(id)}/settings`, changes), 'conversation'),
  folders: () => field(list(chatFolder), http.get('/chat/folders'), 'folders'),
  createFolder: (input) => field(chatFolder, http.post('/chat/folders', input), 'folder'),
  updateFolder: (folder, changes) => field(chatFolder, http.patch(`/chat/folders/${folder}`, changes), 'folder'),
  // Returns nothing to merge, so the caller must take the folder out of its own list.
  // cancelScheduled works the same way.
  deleteFolder: (folder) => done(http.delete(`/chat/folders/${folder}`)),
  receipts: (id, messageId) => whole(readReceipts, http.get(`${messagePath(id, messageId)}/receipts`)),
  // A POST, unlike receipts, because opening is an action and not a plain read. Do not call it to
  // preload content.
  openViewOnce: (id, messageId) => whole(viewOnceOpening, http.post(`${messagePath(id, messageId)}/open`)),
  schedule: (id, input) => field(scheduledMessage, http.post(`${conversationPath(id)}/scheduled`, input), 'scheduled'),
  // The conversation goes in the query here, although schedule puts it in the path. Later changes
  // use the scheduled message's own id and need no conversation.
  scheduledList: (id) =>
    field(list(scheduledMessage), http.get('/chat/scheduled', { conversation_id: id }), 'scheduled'),
  updateScheduled: (scheduled, changes) =>
    field(scheduledMessage, http.patch(`/chat/scheduled/${scheduled}`, changes), 'scheduled'),
  cancelScheduled: (scheduled) => done(http.delete(`/chat/scheduled/${scheduled}`)),
  media: (id, type, before) =>
    whole(mediaPage, http.get(`${conversationPath(id)}/media`, { type, before, limit: MEDIA_PAGE })),
  // The query is spread into a new object, so its properties become the parameters under their own
  // names.
  searchMessages: (query) => whole(messageSearchPage, http.get('/chat/search/messages', { ...query })),
  cardSearch: (kind, q) => field(list(cardSearchItem), http.get('/chat/cards/search', { kind, q }), 'items'),
  shareCard: (id, input) => field(message, http.post(`${conversationPath(id)}/cards`, input), 'message'),
  // Summaries and translations may take 60 seconds and transcripts 90, so callers need a waiting
  // state that lasts that long.
  kioSummary: (id, scope) =>
    whole(kioSummary, http.post(`${conversationPath(id)}/kio/summary`, { scope }, { timeoutMs: 60_000 })),
  kioTranslate: (id, messageId, lang) =>
    whole(kioTranslation, http.post(`${messagePath(id, messageId)}/kio/translate`, { lang }, { timeoutMs: 60_000 })),
  // Answers with the whole conversation detail, so the member list and the new role arrive
  // together.
  setMemberRole: (id, user, role) =>
    field(conversationDetail, http.patch(`${conversationPath(id)}/members/${user}`, { role }), 'conversation'),
  kioTranscribe: (id, messageId) =>
    whole(kioTranscript, http.post(`${messagePath(id, messageId)}/kio/transcribe`, {}, { timeoutMs: 90_000 })),
});
