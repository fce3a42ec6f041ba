// One phone's group calls without a network, as `callFixture` for calls between two. Test files mock
// '@/platform/webrtc' and 'expo-router' themselves.
import type { GroupCallParticipant, GroupCallSignal, GroupCallState, OutgoingGroupSignal } from '@/api/records/calls';
import { useGroupCall } from '@/calls/core/groupCallStore';
import { groupCalls } from '@/calls/group/groupCallEngine';
import { useToast } from '@/services/toastStore';
import { answerCalls, server as callServer, pass } from './callFixture';

export const ME = { id: 1, seq: 10 };

export const participant = (
  id: number,
  seq: number,
  more: Partial<GroupCallParticipant> = {},
): GroupCallParticipant => ({
  id,
  seq,
  name: `Kişi ${id}`,
  avatar: null,
  mic: true,
  cam: false,
  ...more,
});

export const groupView = () => useGroupCall.getState();

/** What the server is asked about group calls, with answers that let a call go well. */
export const groupServer = {
  groupCallJoin: jest.fn(),
  groupCallState: jest.fn(),
  groupCallSignals: jest.fn(),
  groupCallLeave: jest.fn(),
  groupCallIce: jest.fn(),
  /** The call as the next polls tell of it. */
  state: {} as GroupCallState,
};

export const stateWith = (people: GroupCallParticipant[], more: Partial<GroupCallState> = {}): GroupCallState => ({
  call: { id: 50, kind: 'audio', max: 8, status: 'active' },
  joined: true,
  me: ME,
  participants: [participant(ME.id, ME.seq), ...people],
  ...more,
});

/** What one participant has been told, of one kind. */
export const told = <Type extends OutgoingGroupSignal['type']>(to: number, type: Type) =>
  groupServer.groupCallSignals.mock.calls
    .flatMap(([, signals]) => signals as OutgoingGroupSignal[])
    .filter((signal) => signal.to === to && signal.type === type)
    .map(({ payload }) => payload as Extract<OutgoingGroupSignal, { type: Type }>['payload']);

/** Joins a call in which these people are. */
export async function enter(people: GroupCallParticipant[] = [], key = 3): Promise<void> {
  groupServer.state = stateWith(people);
  groupCalls.join(key, 'audio', 'Mutfak');
  await pass();
}

let lastSignal = 0;

/** A participant says something to this phone, with the next poll. */
export async function hearFrom(
  { id, seq }: GroupCallParticipant,
  type: string,
  payload: GroupCallSignal['payload'],
): Promise<void> {
  lastSignal += 1;
  const signal = { id: lastSignal, from: id, type, payload: { fs: seq, ts: ME.seq, ...payload } };
  const { state } = groupServer;
  groupServer.state = { ...state, signals: [signal] };
  await pass(1000);
  groupServer.state = state;
}

/** For each test of a file: a fresh server before, and after it a look that nothing is open any more. */
export function answerGroupCalls(): void {
  afterEach(async () => {
    groupCalls.leave();
    await pass(1400);
    groupCalls.clear();
    useToast.getState().hide();
  });
  answerCalls();
  beforeEach(() => {
    const { state: _state, ...operations } = groupServer;
    Object.assign(callServer, operations);
    groupServer.groupCallJoin.mockImplementation(async () => groupServer.state);
    groupServer.groupCallState.mockImplementation(async () => groupServer.state);
    groupServer.groupCallSignals.mockResolvedValue(undefined);
    groupServer.groupCallLeave.mockResolvedValue(undefined);
  });
}
