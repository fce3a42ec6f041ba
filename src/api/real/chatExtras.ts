import type { Http } from '../httpClient';
import * as read from '../readers';
import { done, field, list, orNull, whole } from '../readers/core';
import type { ChatExtraOperations } from '../records/chat';
import { conversationPath, messagePath } from './requestText';

const MEDIA_PAGE = 30;

export const chatExtraOperations = (http: Http): ChatExtraOperations => ({
  selfChat: () => whole(read.selfChat, http.post('/chat/self')),
  mentionable: (id, q) => whole(read.mentionable, http.get(`${conversationPath(id)}/mentionable`, { q })),
  mentions: (before) => whole(read.mentionPage, http.get('/chat/mentions', { before })),
  pins: (id) => field(list(read.messagePin), http.get(`${conversationPath(id)}/pins`), 'pins'),
  pin: (id, message) =>
    field(list(read.messagePin), http.post(`${conversationPath(id)}/pins`, { message_id: message }), 'pins'),
  unpin: (id, message) => field(list(read.messagePin), http.delete(`${conversationPath(id)}/pins/${message}`), 'pins'),
  forward: (input) => whole(read.forwardResult, http.post('/chat/forward', input)),
  saved: (before) => whole(read.savedPage, http.get('/chat/saved', { before })),
  save: (id, message) => whole(read.saveResult, http.post('/chat/saved', { conversation_id: id, message_id: message })),
  unsave: (message) => whole(read.saveResult, http.delete(`/chat/saved/${message}`)),
  createPoll: (id, input) => field(read.message, http.post(`${conversationPath(id)}/polls`, input), 'message'),
  vote: (id, poll, options) =>
    field(read.message, http.post(`${conversationPath(id)}/polls/${poll}/vote`, { option_ids: options }), 'message'),
  closePoll: (id, poll) => field(read.message, http.post(`${conversationPath(id)}/polls/${poll}/close`), 'message'),
  linkPreview: (url) => field(orNull(read.linkPreview), http.get('/chat/link-preview', { url }), 'link'),
  dropLinkPreview: (id, message) => field(read.message, http.delete(`${messagePath(id, message)}/link`), 'message'),
  prefs: (id, changes) => whole(read.prefsResult, http.patch(`${conversationPath(id)}/prefs`, changes)),
  settings: (id, changes) =>
    field(read.conversationDetail, http.patch(`${conversationPath(id)}/settings`, changes), 'conversation'),
  folders: () => field(list(read.chatFolder), http.get('/chat/folders'), 'folders'),
  createFolder: (input) => field(read.chatFolder, http.post('/chat/folders', input), 'folder'),
  updateFolder: (folder, changes) => field(read.chatFolder, http.patch(`/chat/folders/${folder}`, changes), 'folder'),
  deleteFolder: (folder) => done(http.delete(`/chat/folders/${folder}`)),
  receipts: (id, message) => whole(read.readReceipts, http.get(`${messagePath(id, message)}/receipts`)),
  openViewOnce: (id, message) => whole(read.viewOnceOpening, http.post(`${messagePath(id, message)}/open`)),
  schedule: (id, input) =>
    field(read.scheduledMessage, http.post(`${conversationPath(id)}/scheduled`, input), 'scheduled'),
  scheduledList: (id) =>
    field(list(read.scheduledMessage), http.get('/chat/scheduled', { conversation_id: id }), 'scheduled'),
  updateScheduled: (scheduled, changes) =>
    field(read.scheduledMessage, http.patch(`/chat/scheduled/${scheduled}`, changes), 'scheduled'),
  cancelScheduled: (scheduled) => done(http.delete(`/chat/scheduled/${scheduled}`)),
  media: (id, type, before) =>
    whole(read.mediaPage, http.get(`${conversationPath(id)}/media`, { type, before, limit: MEDIA_PAGE })),
  searchMessages: (query) => whole(read.messageSearchPage, http.get('/chat/search/messages', { ...query })),
  cardSearch: (kind, q) => field(list(read.cardSearchItem), http.get('/chat/cards/search', { kind, q }), 'items'),
  shareCard: (id, input) => field(read.message, http.post(`${conversationPath(id)}/cards`, input), 'message'),
  kioSummary: (id, scope) =>
    whole(read.kioSummary, http.post(`${conversationPath(id)}/kio/summary`, { scope }, { timeoutMs: 60_000 })),
  kioTranslate: (id, message, lang) =>
    whole(read.kioTranslation, http.post(`${messagePath(id, message)}/kio/translate`, { lang }, { timeoutMs: 60_000 })),
  setMemberRole: (id, user, role) =>
    field(read.conversationDetail, http.patch(`${conversationPath(id)}/members/${user}`, { role }), 'conversation'),
  kioTranscribe: (id, message) =>
    whole(read.kioTranscript, http.post(`${messagePath(id, message)}/kio/transcribe`, {}, { timeoutMs: 90_000 })),
});
