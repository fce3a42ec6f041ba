/*
 * Covers one-to-one calls, group calls and shared watching, each as a factory over the same http
 * client. Group joins and most watch requests build their address with placePath, where the sign
 * of the key picks a conversation or a room. Once a call exists, its own id is used for state,
 * signals and leaving. Starting a watch session has the one special path, because a conflict leads
 * to a second request for the session already running.
 */
import { ApiError, type Http, WatchConflictError } from '../httpClient';
import {
  type CallOperations,
  callRecord,
  callStart,
  callState,
  type GroupCallOperations,
  groupCallIce,
  groupCallState,
  iceAnswer,
  shareStatsAnswer,
} from '../records/calls';
import { done, field, list, orNull, whole } from '../records/core';
import {
  type WatchAnswer,
  type WatchControl,
  type WatchOperations,
  type WatchSession,
  watchAnswer,
  watchCatalog,
  watchHistory,
  watchLive,
  watchSession,
} from '../records/watch';

/** A key is a conversation's id, or minus the id of a room in a space. */
const placePath = (key: number) => (key < 0 ? `/community/spaces/rooms/${-key}` : `/chat/conversations/${key}`);

/**
 * Many requests here set their own time limit, between 8 and 10 seconds. ringing, startCall,
 * acceptCall, declineCall and hangupCall keep the client's default.
 */
export const callOperations = (http: Http): CallOperations => ({
  ringing: () => field(list(callRecord), http.get('/calls/ringing'), 'calls'),
  startCall: (conversation, kind) => whole(callStart, http.post(`/chat/conversations/${conversation}/calls`, { kind })),
  acceptCall: (call) => whole(iceAnswer, http.post(`/calls/${call}/accept`)),
  declineCall: (call) => done(http.post(`/calls/${call}/decline`)),
  // The reason is 'hangup' unless the caller gives one. The keepalive option is set here and in
  // groupCallLeave, the two requests that end a participation.
  hangupCall: (call, reason = 'hangup') => done(http.post(`/calls/${call}/hangup`, { reason }, { keepalive: true })),
  // `up` travels as 1 or 0 in the query, so false is sent explicitly and is not left out.
  callState: (call, after, up) =>
    whole(callState, http.get(`/calls/${call}`, { after, up: up ? 1 : 0 }, { timeoutMs: 8_000 })),
  sendSignals: (call, signals) => done(http.post(`/calls/${call}/signals`, { signals }, { timeoutMs: 10_000 })),
  callIce: (call) => whole(iceAnswer, http.get(`/calls/${call}/ice`, undefined, { timeoutMs: 8_000 })),
  shareStats: (call, input) =>
    whole(shareStatsAnswer, http.post(`/calls/${call}/share-stats`, input, { timeoutMs: 8_000 })),
});

export const groupCallOperations = (http: Http): GroupCallOperations => ({
  // Key -7 posts an empty body to /community/spaces/rooms/7/voice, and key 7 posts the kind to
  // /chat/conversations/7/group-call. The kind is thus ignored for rooms, but both answers go
  // through the same reader.
  groupCallJoin: (key, kind) =>
    whole(
      groupCallState,
      key < 0
        ? http.post(`${placePath(key)}/voice`, {}, { timeoutMs: 15_000 })
        : http.post(`${placePath(key)}/group-call`, { kind }, { timeoutMs: 15_000 }),
    ),
  groupCallState: (call, after, mic, cam) =>
    whole(
      groupCallState,
      http.get(`/chat/group-calls/${call}`, { after, mic: mic ? 1 : 0, cam: cam ? 1 : 0 }, { timeoutMs: 8_000 }),
    ),
  groupCallSignals: (call, signals) =>
    done(http.post(`/chat/group-calls/${call}/signals`, { signals }, { timeoutMs: 10_000 })),
  groupCallLeave: (call) =>
    done(http.post(`/chat/group-calls/${call}/leave`, {}, { timeoutMs: 8_000, keepalive: true })),
  groupCallIce: (call) =>
    whole(groupCallIce, http.get(`/chat/group-calls/${call}/ice`, undefined, { timeoutMs: 8_000 })),
});

const watchState = (http: Http, key: number): Promise<WatchAnswer> =>
  whole(watchAnswer, http.get(`${placePath(key)}/watch`, undefined, { timeoutMs: 10_000 }));

async function startWatch(http: Http, key: number, url: string, control?: WatchControl): Promise<WatchSession> {
  try {
    // Awaited inside the try block so that a 409 from the server reaches the catch below.
    return await field(watchSession, http.post(`${placePath(key)}/watch`, { url, control }), 'watch');
  } catch (error) {
    // Anything but a 409 is rethrown before the extra lookup is made.
    if (!(error instanceof ApiError) || error.status !== 409) throw error;
    // The caller can offer to join the running session.
    const running = await watchState(http, key).catch(() => null);
    // The lookup may fail or find no session, for example when it has just ended. The original
    // error is thrown then, and a WatchConflictError always carries a session.
    throw running?.watch ? new WatchConflictError(error.message, running.watch) : error;
  }
}

export const watchOperations = (http: Http): WatchOperations => ({
  watch: (key) => watchState(http, key),
  startWatch: (key, url, control) => startWatch(http, key, url, control),
  // The session may be null in this answer and in that of watchPresence, so callers must handle
  // both a session and its absence.
  watchControl: (key, action) =>
    field(orNull(watchSession), http.post(`${placePath(key)}/watch/control`, action, { timeoutMs: 10_000 }), 'watch'),
  watchPresence: (key, leave) =>
    field(
      orNull(watchSession),
      http.post(`${placePath(key)}/watch/presence`, leave ? { leave: true } : {}, { timeoutMs: 10_000 }),
      'watch',
    ),
  watchReact: (key, emoji) => done(http.post(`${placePath(key)}/watch/reactions`, { emoji })),
  watchHistory: (key) =>
    whole(watchHistory, http.get(`${placePath(key)}/watch/history`, undefined, { timeoutMs: 10_000 })),
  watchCatalog: () => whole(watchCatalog, http.get('/chat/watch/catalog', undefined, { timeoutMs: 15_000 })),
  watchLive: () => whole(watchLive, http.get('/chat/watch/live', undefined, { timeoutMs: 10_000 })),
});
