// One phone's calls without a network: a server that answers as told, and `fakeWebrtc` in place of the media. Test files
// mock '@/platform/webrtc' and 'expo-router' themselves, for mocks have to stand in the file that needs them.
import * as apiFactory from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { CallKind, CallRecord, CallSignal, CallStateAnswer, OutgoingCallSignal } from '@/api/records/calls';
import { withinSession } from '@/api/sessionGuard';
import { useCall } from '@/calls/core/callStore';
import { calls } from '@/calls/direct/callManager';
import { phone } from './fakeCallSound';
import { lastConnection, stillOpen } from './fakeWebrtc';

export const peer = { id: 4, name: 'Mert' };

export const record: CallRecord = {
  id: 7,
  kind: 'audio',
  status: 'ringing',
  end_reason: null,
  role: 'callee',
  conversation_id: 3,
  peer,
  ring_left: 45,
};

export const refusal = (status: number, text = 'Olmaz') => new ApiError(text, status);

/** What the server is asked, with answers that let a call go well. */
export const server = {
  startCall: jest.fn(),
  acceptCall: jest.fn(),
  declineCall: jest.fn(),
  hangupCall: jest.fn(),
  callState: jest.fn(),
  sendSignals: jest.fn(),
  ringing: jest.fn(),
  callIce: jest.fn(),
  shareStats: jest.fn(),
  /** The call as the next polls tell of it. */
  state: {} as CallStateAnswer,
};

export const view = () => useCall.getState();
export const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

/** What the other side has been told, of one kind. */
export const sent = <Type extends OutgoingCallSignal['type']>(type: Type) =>
  server.sendSignals.mock.calls
    .flatMap(([, signals]) => signals as OutgoingCallSignal[])
    .filter((signal) => signal.type === type)
    .map(({ payload }) => payload as Extract<OutgoingCallSignal, { type: Type }>['payload']);

/** Signals of the other side, with the next poll. */
export async function receive(...signals: CallSignal[]): Promise<void> {
  server.state = { ...server.state, signals };
  await pass(1000);
  server.state = { ...server.state, signals: [] };
}

export async function place(kind: CallKind = 'audio'): Promise<void> {
  server.state = { call: { ...record, kind, role: 'caller' } };
  calls.start(3, kind, peer);
  await pass();
}

/** Places a call that is answered and connected. */
export async function talk(kind: CallKind = 'audio'): Promise<void> {
  await place(kind);
  server.state = { call: { ...record, kind, role: 'caller', status: 'accepted' } };
  await receive({ id: 1, type: 'answer', payload: { sdp: 'answer' } });
  lastConnection().changePath('connected');
  await pass();
}

let lastRing = 100;

/** Lets a call ring here. Each has an id of its own, for none rings twice. */
export async function ring(more: Partial<CallRecord> = {}): Promise<number> {
  lastRing += 1;
  const call = { ...record, id: lastRing, ...more };
  server.state = { call };
  calls.onRing([call]);
  await pass();
  return call.id;
}

/** For each test of a file: a fresh server before, and after it a look that nothing is open any more. */
export function answerCalls(): void {
  beforeEach(() => {
    jest.useFakeTimers();
    jest.restoreAllMocks();
    jest.resetAllMocks();
    // The test page has no sound.
    jest.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
    jest.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    jest.spyOn(apiFactory, 'getApi').mockReturnValue(withinSession(server) as never);
    server.startCall.mockImplementation(async () => ({ call: server.state.call, ice_servers: [] }));
    server.acceptCall.mockResolvedValue({});
    server.callState.mockImplementation(async () => server.state);
    server.ringing.mockResolvedValue([]);
    for (const tell of [server.declineCall, server.hangupCall, server.sendSignals]) tell.mockResolvedValue(undefined);
  });

  afterEach(async () => {
    if (view().phase !== 'idle') calls.hangup();
    await pass(5000);
    expect({ phase: view().phase, ...stillOpen(), sounds: phone.sounds, timers: jest.getTimerCount() }).toEqual({
      phase: 'idle',
      connections: 0,
      tracks: 0,
      sounds: [],
      timers: 0,
    });
    jest.useRealTimers();
  });
}
