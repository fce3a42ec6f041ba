import type { Http } from '../httpClient';
import * as read from '../readers';
import { done, field, number, whole } from '../readers/core';
import type { ChatCoreOperations, Message, RealtimeOperations, UploadInput, UploadProgress } from '../records/chat';
import { waveformField } from '../voiceWaveform';
import { conversationPath, messagePath } from './requestText';

/** The lengths of a voice message that the server takes, in milliseconds. */
const VOICE_MIN_MS = 300;
const VOICE_MAX_MS = 122_000;

const voiceDuration = (ms: number | null | undefined) =>
  Math.min(VOICE_MAX_MS, Math.max(VOICE_MIN_MS, Math.round(ms ?? 0)));

function upload(http: Http, conversation: number, input: UploadInput, onProgress?: UploadProgress): Promise<Message> {
  const voice = input.kind === 'voice';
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
    read.message,
    http.upload(`${conversationPath(conversation)}/attachments`, file, fields, onProgress),
    'message',
  );
}

export const chatCoreOperations = (http: Http): ChatCoreOperations => ({
  chatConfig: () => whole(read.chatConfig, http.get('/chat/config')),
  conversations: (fp, { filter, folder } = {}) =>
    whole(
      read.conversationList,
      http.get('/chat/conversations', {
        fp,
        folder,
        filter: folder == null && filter !== 'all' ? filter : undefined,
      }),
    ),
  conversation: (id) => field(read.conversationDetail, http.get(conversationPath(id)), 'conversation'),
  messages: (id, query) => whole(read.messagePage, http.get(`${conversationPath(id)}/messages`, { ...query })),
  send: (id, { body, sticker, reply_to_id, client_id, client_sent_at, silent }) =>
    field(
      read.message,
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
  edit: (id, message, body) => field(read.message, http.patch(messagePath(id, message), { body }), 'message'),
  remove: (id, message) => field(read.message, http.delete(messagePath(id, message)), 'message'),
  // The change has been made: missing fields of the answer get the values that were sent.
  deleteMessages: async (id, ids, mode) => {
    const answer = read.deleted(await http.post(`${conversationPath(id)}/messages/delete`, { ids, mode }));
    return { removed: answer?.removed ?? [...ids], mode: answer?.mode ?? mode };
  },
  clearConversation: (id, scope) =>
    whole(read.clearResult, http.post(`${conversationPath(id)}/clear`, scope === 'both' ? { both: true } : {})),
  react: (id, message, emoji) =>
    field(read.message, http.post(`${messagePath(id, message)}/reactions`, { emoji }), 'message'),
  markRead: (id, upto) => field(number, http.post(`${conversationPath(id)}/read`, { upto }), 'total'),
  typing: (id, stop) => done(http.post(`${conversationPath(id)}/typing`, stop ? { stop: true } : {})),
  mute: async (id, muted, duration) => {
    const body = muted && duration ? { muted, duration } : { muted };
    const answer = read.muteResult(await http.post(`${conversationPath(id)}/mute`, body));
    return { total: answer?.total, muted: answer?.muted ?? muted, muted_until: answer?.muted_until ?? null };
  },
  leave: (id) => done(http.post(`${conversationPath(id)}/leave`)),
  rename: (id, name) => field(read.conversationDetail, http.patch(conversationPath(id), { name }), 'conversation'),
  addMembers: (id, members) =>
    field(read.conversationDetail, http.post(`${conversationPath(id)}/members`, { members }), 'conversation'),
  removeMember: (id, user) =>
    field(read.conversationDetail, http.delete(`${conversationPath(id)}/members/${user}`), 'conversation'),
  presence: (id) => whole(read.presenceAnswer, http.get(`${conversationPath(id)}/presence`)),
  search: (q) => whole(read.chatSearchResult, http.get('/chat/search', { q })),
});

export const realtimeOperations = (http: Http): RealtimeOperations => ({
  wait: ({ v, c, after, since, fp }, signal) =>
    whole(
      read.waitAnswer,
      http.get('/realtime/wait', c == null ? { v, fp } : { v, c, after, since, fp }, { timeoutMs: 40_000, signal }),
    ),
});
