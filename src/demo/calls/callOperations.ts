import { ApiError } from '@/api/errors';
import type { CallKind, CallOperations, GroupCallOperations, GroupCallState } from '@/api/records/calls';
import { isoTime, pause } from '../answering';
import type { MockApi } from '../MockApi';

export const DEMO_ICE_SERVERS = [{ urls: ['stun:stun.l.google.com:19302'] }];

/** Calls ring in the demo, but nobody is there to answer. */
export const callOperations = (mock: MockApi): CallOperations => ({
  ringing: async () => [],
  startCall: async (conversationId, kind) => {
    await pause(300);
    const { peer_id, title } = mock.s.find(conversationId);
    return {
      call: {
        id: 77,
        kind,
        status: 'ringing',
        end_reason: null,
        role: 'caller',
        conversation_id: conversationId,
        peer: { id: peer_id ?? 0, name: title },
        answered_at: null,
        connected_at: null,
        duration: null,
        ring_left: 45,
      },
      ice_servers: [],
    };
  },
  acceptCall: async () => {
    throw new ApiError('Tanıtım modunda arama yapılamaz.', 409, 'conflict');
  },
  declineCall: async () => {},
  hangupCall: async () => {},
  sendSignals: async () => {},
  callState: async (callId) => {
    await pause(800);
    return {
      call: {
        id: callId,
        kind: 'audio',
        status: 'missed',
        end_reason: 'timeout',
        role: 'caller',
        conversation_id: 3,
        peer: null,
        answered_at: null,
        connected_at: null,
        duration: null,
        ring_left: 0,
      },
      signals: [],
    };
  },
  callIce: () => mock.d({ ice_servers: DEMO_ICE_SERVERS, ice_ttl: null }),
  shareStats: (_callId, { samples }) => mock.d({ ok: true, n: samples.length }),
});

/** In a group call the user is alone. */
const groupCall = (key: number, kind: CallKind): GroupCallState => ({
  call: {
    id: 900,
    kind,
    status: 'active',
    started_at: isoTime(),
    max: kind === 'video' ? 6 : 8,
    ...{ conversation_id: key, duration: null },
  },
  joined: true,
  me: { id: 1, seq: 1 },
  participants: [
    { id: 1, seq: 1, name: 'Ben', handle: null, avatar: null, mic: true, cam: kind === 'video', mirelo: false },
  ],
  signals: [],
});

export const groupCallOperations = (mock: MockApi): GroupCallOperations => {
  const ice = { ice: DEMO_ICE_SERVERS, ice_ttl: null };
  return {
    groupCallJoin: (key, kind) => mock.d({ ...groupCall(key, kind), ...ice }),
    groupCallState: () => mock.d(groupCall(3, 'audio')),
    groupCallSignals: async () => {},
    groupCallLeave: async () => {},
    groupCallIce: () => mock.d(ice),
  };
};
