import { pass, peer, place, refusal, ring, view } from '@test/callFixture';
import { phone } from '@test/fakeCallSound';
import { capture, FakeStream, FakeTrack, lastConnection } from '@test/fakeWebrtc';
import { answerGroupCalls, enter, groupServer, groupView, ME, participant, stateWith } from '@test/groupCallFixture';
import { router } from 'expo-router';
import type { CallKind, GroupCallState, LiveGroupCall } from '@/api/records/calls';
import { useSession } from '@/api/sessionStore';
import { forgetLines } from '@/services/sendInOrder';
import { useToast } from '@/services/toastStore';
import { useGroupLive } from '../core/groupCallStore';
import { calls } from '../direct/callManager';
import { groupCalls } from './groupCallEngine';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('@/platform/callSound', () => require('@test/fakeCallSound'));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

answerGroupCalls();

const live = (more: Partial<LiveGroupCall> = {}): LiveGroupCall => ({
  id: 50,
  conversation_id: 3,
  kind: 'audio',
  title: 'Mutfak',
  ring_left: 30,
  joined: false,
  count: 1,
  started_by: { id: 2, name: 'Ayşe' },
  people: [{ avatar: 'a.jpg' }],
  ...more,
});
const toastShown = () => useToast.getState().current;
const { groupCallJoin: join, groupCallLeave: leave, groupCallState: poll } = groupServer;

afterEach(() => useGroupLive.setState({ byConv: {} }));

test('everybody is loud from the moment on at which this phone is in the call', async () => {
  const answer = Promise.withResolvers<GroupCallState>();
  join.mockReturnValueOnce(answer.promise);
  await enter();
  expect(phone.sounds).toEqual([]);
  answer.resolve(groupServer.state);
  await pass();
  expect(phone.sounds).toEqual(['loud call']);
  groupCalls.leave();
  expect(phone.sounds).toEqual([]);
});

describe('a call that is left while it begins', () => {
  test('closes the microphone that opens too late, and the server never hears of it', async () => {
    const opening = Promise.withResolvers<FakeStream>();
    jest.spyOn(capture, 'media').mockReturnValueOnce(opening.promise);
    await enter();
    groupCalls.leave();
    opening.resolve(new FakeStream([new FakeTrack('audio')]));
    await pass();
    expect(groupView()).toMatchObject({ phase: 'ended', endText: 'Aramadan ayrıldınız' });
    expect(join).not.toHaveBeenCalled();
  });

  test('is left on the server when its answer comes, before it is joined again', async () => {
    const late = Promise.withResolvers<GroupCallState>();
    join.mockReturnValueOnce(late.promise);
    const left = Promise.withResolvers<void>();
    leave.mockReturnValueOnce(left.promise);
    await enter();
    groupCalls.leave();
    await enter();
    late.resolve(groupServer.state);
    await pass();
    expect(leave.mock.calls).toEqual([[50]]);
    expect(join).toHaveBeenCalledTimes(1);
    left.resolve();
    await pass();
    expect(join).toHaveBeenCalledTimes(2);
    expect(groupView().phase).toBe('active');
  });
});

test('the next account does not wait for an answer to the last one', async () => {
  useSession.setState({ token: 'mine' });
  join.mockReturnValueOnce(new Promise(() => {}));
  await enter();
  useSession.setState({ token: null });
  // As the conversations do at every sign-out.
  forgetLines();
  await enter([], 4);
  expect(groupView()).toMatchObject({ phase: 'active', conversationId: 4 });
});

test('the call of another group is left first, and several taps join once', async () => {
  await enter();
  const left = Promise.withResolvers<void>();
  leave.mockReturnValueOnce(left.promise);
  const media = jest.spyOn(capture, 'media');
  groupCalls.join(4, 'audio', 'Salon');
  groupCalls.join(4, 'audio', 'Salon');
  expect(groupView()).toMatchObject({ phase: 'joining', conversationId: 4 });
  await pass();
  expect(join).toHaveBeenCalledTimes(1);
  left.resolve();
  await pass();
  groupCalls.join(4, 'audio', 'Salon');
  await pass();
  expect(join.mock.calls).toEqual([
    [3, 'audio'],
    [4, 'audio'],
  ]);
  expect(media).toHaveBeenCalledTimes(1);
  expect(router.push).toHaveBeenLastCalledWith(
    { pathname: '/grup-arama/[conv]', params: { conv: '4' } },
    expect.anything(),
  );
});

describe('beside a call between two', () => {
  test('no group call is joined', async () => {
    await place();
    groupCalls.join(4, 'audio', 'Salon');
    expect(groupView().phase).toBe('idle');
    expect(toastShown()?.title).toBe('Önce süren aramayı bitirin');
  });

  test('a group call ends when a call is placed or answered, and not when it only rings', async () => {
    await enter();
    await ring();
    expect(groupView().phase).toBe('active');
    calls.accept();
    expect(groupView()).toMatchObject({ phase: 'ended', endText: null });
    await pass();
    calls.hangup();

    await enter();
    calls.start(9, 'audio', peer);
    expect(groupView().phase).toBe('ended');
    await pass();
    expect(leave).toHaveBeenCalledTimes(2);
    expect(view().phase).toBe('ringing');
  });
});

test.each<[string, CallKind | undefined, CallKind, CallKind, boolean]>([
  ['nobody talks yet', undefined, 'video', 'video', false],
  ['it is a voice call', 'audio', 'video', 'audio', true],
  ['only the voice is wanted', 'video', 'audio', 'video', true],
])('the kind of a call when %s', async (_name, running, wantedKind, kind, camOff) => {
  if (running) useGroupLive.setState({ byConv: { 3: live({ kind: running }) } });
  groupServer.state = stateWith([], { call: { id: 50, kind, max: 6, status: 'active' } });
  groupCalls.join(3, wantedKind, 'Mutfak');
  await pass();
  expect(join).toHaveBeenCalledWith(3, kind);
  // Polls may name another kind.
  groupServer.state = stateWith([]);
  await pass(600);
  expect(groupView()).toMatchObject({ kind, camOff, localUrl: camOff ? null : expect.any(String) });
  expect(poll).toHaveBeenLastCalledWith(50, 0, true, !camOff);
  groupCalls.toggleCam();
  expect(toastShown()?.title).toBe(camOff ? 'Kamera' : undefined);
  await pass();
  expect(poll).toHaveBeenLastCalledWith(50, 0, true, false);
});

test('nobody is seen in a voice call that somebody else was quicker to start', async () => {
  groupServer.state = stateWith([participant(2, 5)]);
  groupCalls.join(3, 'video', 'Mutfak');
  await pass();
  expect(groupView()).toMatchObject({ kind: 'audio', camOff: true, localUrl: null });
  expect(lastConnection().sent).toBe('audio');
});

describe('a call that cannot be joined says why', () => {
  test.each([
    ['the server refuses', refusal(422, 'Arama dolu.'), 'Arama dolu.', 1],
    ['there is no network', refusal(0, 'Bağlantı yok'), 'Bağlantı yok', 2],
  ])('when %s', async (_name, error, text, attempts) => {
    join.mockRejectedValue(error);
    await enter();
    await pass(350);
    expect(join).toHaveBeenCalledTimes(attempts);
    expect(groupView()).toMatchObject({ phase: 'ended', endText: text, title: 'Mutfak' });
    expect(toastShown()).toMatchObject({ title: 'Grup aramasına girilemedi', body: text });
    expect(leave).not.toHaveBeenCalled();
  });

  test('when the microphone is refused, also in a voice room', async () => {
    jest.spyOn(capture, 'media').mockRejectedValueOnce(Object.assign(new Error('mic'), { name: 'NotAllowedError' }));
    await enter([], -7);
    expect(toastShown()?.title).toBe('Ses kanalına girilemedi');
    expect(groupView().endText).toMatch(/^Mikrofon izni gerekli/);
  });

  test('and leaves a running call that may have let this phone in', async () => {
    useGroupLive.setState({ byConv: { 3: live() } });
    join.mockRejectedValue(refusal(0));
    await enter();
    await pass(350);
    expect(leave).toHaveBeenCalledWith(50);
  });
});

describe('a running call', () => {
  test.each<[string, Partial<GroupCallState>, string]>([
    ['is over', { joined: false, call: { id: 50, kind: 'audio', max: 8, status: 'ended' } }, 'Grup araması sona erdi'],
    ['has dropped this phone', { joined: false, me: null }, 'Bağlantı koptu'],
    ['was joined with another device', { me: { ...ME, seq: 99 } }, 'Başka bir cihazdan katıldınız'],
  ])('ends here when it %s', async (_name, news, endText) => {
    await enter([participant(2, 5)]);
    groupServer.state = { ...groupServer.state, ...news };
    await pass(600);
    expect(groupView()).toMatchObject({ phase: 'ended', endText, peers: [] });
    expect(leave).not.toHaveBeenCalled();
  });

  test('warns while the server is silent, and ends after 25 questions', async () => {
    await enter();
    poll.mockRejectedValue(refusal(0));
    await pass(600);
    expect(groupView()).toMatchObject({ phase: 'active', netWarn: true });
    await pass(23_000);
    expect(groupView().phase).toBe('active');
    await pass(1000);
    expect(groupView()).toMatchObject({ phase: 'ended', endText: null });
    expect(toastShown()?.body).toBe('Bağlantı koptu.');
  });

  test('closes and tells nobody when the user is signed out', async () => {
    useSession.setState({ token: 't' });
    await enter([participant(2, 5)]);
    useSession.setState({ token: null });
    expect(groupView().phase).toBe('idle');
    await pass();
    expect(leave).not.toHaveBeenCalled();
  });

  test('hears at once what is switched, and everybody falls silent for the deaf', async () => {
    await enter([participant(2, 5)]);
    const voice = new FakeTrack('audio');
    lastConnection().receive(new FakeStream([voice]));
    groupCalls.toggleMute();
    groupCalls.toggleDeaf();
    expect(poll).toHaveBeenLastCalledWith(50, 0, false, false);
    const late = new FakeTrack('audio');
    lastConnection().receive(new FakeStream([late]));
    expect([voice.enabled, late.enabled]).toEqual([false, false]);
    groupCalls.toggleDeaf();
    expect([voice.enabled, late.enabled]).toEqual([true, true]);
  });
});

test('a call that rings is announced once, and a tap joins it', async () => {
  groupCalls.onLive([live({ id: 61, ring_left: 0 }), live({ id: 62, conversation_id: 8, joined: true })]);
  // The user has left it, and it still rings for the others.
  groupCalls.onLive([live({ id: 62, conversation_id: 8 })]);
  expect(toastShown()).toBeNull();
  groupCalls.onLive([live({ id: 63, kind: 'video', title: '' })]);
  expect(toastShown()).toMatchObject({
    title: 'Grup · görüntülü grup araması',
    body: 'Ayşe başlattı. Katılmak için dokun.',
    avatar: { uri: 'a.jpg' },
  });
  toastShown()?.onPress?.();
  expect(groupView()).toMatchObject({ phase: 'joining', conversationId: 3, kind: 'video' });
  // It would cover the call's header.
  expect(toastShown()).toBeNull();
  groupCalls.onLive([live({ id: 64, conversation_id: 9 })]);
  groupCalls.leave();
  useToast.getState().hide();
  groupCalls.onLive([live({ id: 63 })]);
  expect(toastShown()).toBeNull();
  groupCalls.onLive(undefined);
  expect(useGroupLive.getState().byConv).toHaveProperty('3');
  groupCalls.onLive([]);
  expect(useGroupLive.getState().byConv).toEqual({});
});
