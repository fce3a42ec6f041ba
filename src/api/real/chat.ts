/*
 * Carries the core chat requests: conversations, messages, uploads, membership and the realtime
 * wait. Most answers are read strictly with `whole` or `field`, but deleting messages and muting
 * fill gaps from the values sent, because the change is already made by then. Uploads pass through
 * a separate function that decides which fields suit the kind of file, and the wait request is
 * built differently depending on whether a cursor is present.
 */
import type { Http } from '../httpClient';
import {
  type ChatCoreOperations,
  chatConfig,
  chatSearchResult,
  clearResult,
  conversationList,
  deleted,
  type Message,
  messagePage,
  muteResult,
  presenceAnswer,
  type RealtimeOperations,
  type UploadInput,
  type UploadProgress,
  waitAnswer,
} from '../records/chat';
import { message } from '../records/chatMessages';
import { conversationDetail } from '../records/conversations';
import { done, field, number, whole } from '../records/core';
import { waveformField } from '../voiceWaveform';
import { conversationPath, messagePath } from './requestText';

/** The lengths of a voice message that the server takes, in milliseconds. */
const VOICE_MIN_MS = 300;
const VOICE_MAX_MS = 122_000;

/**
 * Rounds first, then clamps to the range: 1499.6 becomes 1500, 120 becomes 300 and 150000 becomes
 * 122000. A missing duration counts as 0 and is therefore sent as 300.
 */
const voiceDuration = (ms: number | null | undefined) =>
  Math.min(VOICE_MAX_MS, Math.max(VOICE_MIN_MS, Math.round(ms ?? 0)));

function upload(http: Http, conversation: number, input: UploadInput, onProgress?: UploadProgress): Promise<Message> {
  const voice = input.kind === 'voice';
  // Voice messages get a duration and waveform but no caption, and other kinds the reverse, with
  // an empty caption left undefined. view_once is sent for images alone, whatever the caller set.
  // The same client id goes out under two names, as in `send`, so the two must stay equal.
  const fields = {
    kind: input.kind,
    caption: voice ? undefined : input.caption || undefined,
    duration_ms: voice ? voiceDuration(input.duration_ms) : undefined,
    waveform: voice ? waveformField(input.waveform ?? null) : undefined,
    reply_to_id: input.reply_to_id ?? undefined,
    client_id: input.client_id,
    client_uuid: input.client_id,
    view_once: input.kind === 'image' && input.view_once ? 1 : undefined,
    silent: input.silent ? 1 : undefined,
  };
  const file = { uri: input.uri, name: input.name, type: input.mime };
  return field(
    message,
    http.upload(`${conversationPath(conversation)}/attachments`, file, fields, onProgress),
    'message',
  );
}

export const chatCoreOperations = (http: Http): ChatCoreOperations => ({
  chatConfig: () => whole(chatConfig, http.get('/chat/config')),
  // A folder takes precedence over the filter: with folder 3 and filter 'unread', just the folder
  // is sent. The test is against null, so folder 0 would still count as one. Filter 'all' is left
  // undefined.
  conversations: (fp, { filter, folder } = {}) =>
    whole(
      conversationList,
      http.get('/chat/conversations', {
        fp,
        folder,
        filter: folder == null && filter !== 'all' ? filter : undefined,
      }),
    ),
  conversation: (id) => field(conversationDetail, http.get(conversationPath(id)), 'conversation'),
  messages: (id, query) => whole(messagePage, http.get(`${conversationPath(id)}/messages`, { ...query })),
  // A null reply_to_id and a false silent both become undefined, so the body carries them just
  // when they mean something.
  send: (id, { body, sticker, reply_to_id, client_id, client_sent_at, silent }) =>
    field(
      message,
      http.post(`${conversationPath(id)}/messages`, {
        body,
        sticker,
        reply_to_id: reply_to_id ?? undefined,
        client_id,
        client_uuid: client_id,
        client_sent_at,
        silent: silent || undefined,
      }),
      'message',
    ),
  upload: (id, input, onProgress) => upload(http, id, input, onProgress),
  edit: (id, messageId, body) => field(message, http.patch(messagePath(id, messageId), { body }), 'message'),
  remove: (id, messageId) => field(message, http.delete(messagePath(id, messageId)), 'message'),
  // The change has been made: missing fields of the answer get the values that were sent.
  deleteMessages: async (id, ids, mode) => {
    // The fallback works per field: an answer with a mode but no removed list keeps that mode and
    // reports a copy of the requested ids as removed.
    const answer = deleted(await http.post(`${conversationPath(id)}/messages/delete`, { ids, mode }));
    return { removed: answer?.removed ?? [...ids], mode: answer?.mode ?? mode };
  },
  clearConversation: (id, scope) =>
    whole(clearResult, http.post(`${conversationPath(id)}/clear`, scope === 'both' ? { both: true } : {})),
  react: (id, messageId, emoji) =>
    field(message, http.post(`${messagePath(id, messageId)}/reactions`, { emoji }), 'message'),
  markRead: (id, upto) => field(number, http.post(`${conversationPath(id)}/read`, { upto }), 'total'),
  // The body is empty while typing goes on and holds `stop: true` once it ends.
  typing: (id, stop) => done(http.post(`${conversationPath(id)}/typing`, stop ? { stop: true } : {})),
  mute: async (id, muted, duration) => {
    // A duration is sent only together with muted set to true. Unmuting drops it, and so does a
    // duration of 0.
    const body = muted && duration ? { muted, duration } : { muted };
    const answer = muteResult(await http.post(`${conversationPath(id)}/mute`, body));
    // An unreadable answer still confirms the requested state, but total stays undefined because
    // nothing sent could supply it. Callers must not take that for zero.
    return { total: answer?.total, muted: answer?.muted ?? muted, muted_until: answer?.muted_until ?? null };
  },
  leave: (id) => done(http.post(`${conversationPath(id)}/leave`)),
  rename: (id, name) => field(conversationDetail, http.patch(conversationPath(id), { name }), 'conversation'),
  addMembers: (id, members) =>
    field(conversationDetail, http.post(`${conversationPath(id)}/members`, { members }), 'conversation'),
  removeMember: (id, user) =>
    field(conversationDetail, http.delete(`${conversationPath(id)}/members/${user}`), 'conversation'),
  presence: (id) => whole(presenceAnswer, http.get(`${conversationPath(id)}/presence`)),
  search: (q) => whole(chatSearchResult, http.get('/chat/search', { q })),
});

export const realtimeOperations = (http: Http): RealtimeOperations => ({
  // Without `c` the request holds just `v` and `fp`, so a given `after` or `since` is dropped. The
  // test is for null or undefined, and a `c` of 0 keeps them. The 40 second limit leaves room for
  // an answer that is held back, and the signal lets the caller give up sooner.
  wait: ({ v, c, after, since, fp }, signal) =>
    whole(
      waitAnswer,
      http.get('/realtime/wait', c == null ? { v, fp } : { v, c, after, since, fp }, { timeoutMs: 40_000, signal }),
    ),
});
