import { done, field, record } from '../answers';
import type { Http } from '../httpClient';
import type { ChatExtraOperations } from '../records/chat';
import { conversationPath, messagePath } from './requestText';

const MEDIA_PAGE = 30;

export const chatExtraOperations = (http: Http): ChatExtraOperations => ({
  selfChat: () => record(http.post('/chat/self')),
  mentionable: (id, q) => record(http.get(`${conversationPath(id)}/mentionable`, { q })),
  mentions: (before) => record(http.get('/chat/mentions', { before })),
  pins: (id) => field(http.get(`${conversationPath(id)}/pins`), 'pins'),
  pin: (id, message) => field(http.post(`${conversationPath(id)}/pins`, { message_id: message }), 'pins'),
  unpin: (id, message) => field(http.delete(`${conversationPath(id)}/pins/${message}`), 'pins'),
  forward: (input) => record(http.post('/chat/forward', input)),
  saved: (before) => record(http.get('/chat/saved', { before })),
  save: (id, message) => record(http.post('/chat/saved', { conversation_id: id, message_id: message })),
  unsave: (message) => record(http.delete(`/chat/saved/${message}`)),
  createPoll: (id, input) => field(http.post(`${conversationPath(id)}/polls`, input), 'message'),
  vote: (id, poll, options) =>
    field(http.post(`${conversationPath(id)}/polls/${poll}/vote`, { option_ids: options }), 'message'),
  closePoll: (id, poll) => field(http.post(`${conversationPath(id)}/polls/${poll}/close`), 'message'),
  linkPreview: (url) => field(http.get('/chat/link-preview', { url }), 'link'),
  dropLinkPreview: (id, message) => field(http.delete(`${messagePath(id, message)}/link`), 'message'),
  prefs: (id, changes) => record(http.patch(`${conversationPath(id)}/prefs`, changes)),
  settings: (id, changes) => field(http.patch(`${conversationPath(id)}/settings`, changes), 'conversation'),
  folders: () => field(http.get('/chat/folders'), 'folders'),
  createFolder: (input) => field(http.post('/chat/folders', input), 'folder'),
  updateFolder: (folder, changes) => field(http.patch(`/chat/folders/${folder}`, changes), 'folder'),
  deleteFolder: (folder) => done(http.delete(`/chat/folders/${folder}`)),
  receipts: (id, message) => record(http.get(`${messagePath(id, message)}/receipts`)),
  openViewOnce: (id, message) => record(http.post(`${messagePath(id, message)}/open`)),
  schedule: (id, input) => field(http.post(`${conversationPath(id)}/scheduled`, input), 'scheduled'),
  scheduledList: (id) => field(http.get('/chat/scheduled', { conversation_id: id }), 'scheduled'),
  updateScheduled: (scheduled, changes) => field(http.patch(`/chat/scheduled/${scheduled}`, changes), 'scheduled'),
  cancelScheduled: (scheduled) => done(http.delete(`/chat/scheduled/${scheduled}`)),
  media: (id, type, before) => record(http.get(`${conversationPath(id)}/media`, { type, before, limit: MEDIA_PAGE })),
  searchMessages: (query) => record(http.get('/chat/search/messages', { ...query })),
  cardSearch: (kind, q) => field(http.get('/chat/cards/search', { kind, q }), 'items'),
  shareCard: (id, input) => field(http.post(`${conversationPath(id)}/cards`, input), 'message'),
  kioSummary: (id, scope) => record(http.post(`${conversationPath(id)}/kio/summary`, { scope }, { timeoutMs: 60_000 })),
  kioTranslate: (id, message, lang) =>
    record(http.post(`${messagePath(id, message)}/kio/translate`, { lang }, { timeoutMs: 60_000 })),
  setMemberRole: (id, user, role) =>
    field(http.patch(`${conversationPath(id)}/members/${user}`, { role }), 'conversation'),
  kioTranscribe: (id, message) =>
    record(http.post(`${messagePath(id, message)}/kio/transcribe`, {}, { timeoutMs: 90_000 })),
});
