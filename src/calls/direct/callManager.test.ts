import { answerCalls, pass, peer, place, receive, record, refusal, ring, server, talk, view } from '@test/callFixture';
import { chooseSpeaker, phone } from '@test/fakeCallSound';
import { capture, FakeStream, FakeTrack, lastConnection, renewCamera } from '@test/fakeWebrtc';
import { router } from 'expo-router';
import { AppState, type AppStateStatus, Platform } from 'react-native';
import type { CallStartAnswer } from '@/api/records/calls';
import { useSession } from '@/api/sessionStore';
import { MireloNative } from '@/platform/mireloNative';
import { useVoiceNowPlaying } from '@/voice/voicePlayback';
import { useCall } from '../core/callStore';
import { hangUpLostCall } from '../core/lostCall';
import { calls } from './callManager';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/platform/callSound', () => require('@test/fakeCallSound'));
// The tests' page would hang up by itself.
jest.mock('@/platform/pageClosing', () => jest.requireActual('@/platform/pageClosing.ts'));

answerCalls();

const refuseMicrophone = () =>
  jest.spyOn(capture, 'media').mockRejectedValueOnce(Object.assign(new Error('mic'), { name: 'NotAllowedError' }));

describe('a call that is given up', () => {
  test('while the microphone opens: it closes again, and the server never hears of the call', async () => {
    const opening = Promise.withResolvers<FakeStream>();
    jest.spyOn(capture, 'media').mockReturnValueOnce(opening.promise);
    await place();
    calls.hangup();
    opening.resolve(new FakeStream([new FakeTrack('audio')]));
    await pass(1000);
    expect(view()).toMatchObject({ phase: 'ended', endText: 'Arama iptal edildi' });
    expect(server.startCall).not.toHaveBeenCalled();
  });

  test.each([
    ['is ended on the server', false, 1],
    ['is left when it is the other side that calls', true, 0],
  ])('while the server makes it: the late call %s', async (_name, incoming, hangups) => {
    const answer = Promise.withResolvers<CallStartAnswer>();
    server.startCall.mockReturnValueOnce(answer.promise);
    await place();
    calls.hangup();
    expect(server.hangupCall).not.toHaveBeenCalled();
    answer.resolve({ call: record, incoming });
    await pass();
    expect(server.hangupCall).toHaveBeenCalledTimes(hangups);
    expect(view().phase).toBe('ended');
  });
});

describe('a call that fails', () => {
  test('tells why, and the server only of a call that it has made', async () => {
    server.startCall.mockRejectedValueOnce(refusal(422, 'Bu kişiyi arayamazsınız.'));
    await place();
    expect(view().endText).toBe('Bu kişiyi arayamazsınız.');
    expect(server.hangupCall).not.toHaveBeenCalled();

    await ring();
    const id = view().id;
    server.acceptCall.mockRejectedValue(refusal(500, 'Sunucuda bir sorun oluştu.'));
    calls.accept();
    await pass(2500);
    expect(server.acceptCall).toHaveBeenCalledTimes(4);
    expect(view().endText).toBe('Sunucuda bir sorun oluştu.');
    expect(server.hangupCall).toHaveBeenCalledWith(id, 'failed');
  });

  test.each([
    ['cancelled', () => place(), () => calls.hangup(), server.hangupCall, 'idle'],
    ['declined', ring, () => calls.decline(), server.declineCall, 'idle'],
    ['answered', ring, () => calls.accept(), server.acceptCall, 'connecting'],
  ])('is %s once the network is back', async (_name, begin, act, request, phase) => {
    await begin();
    const isLost = jest.fn().mockReturnValue(true);
    const lost = async (answer: unknown) => {
      if (isLost()) throw refusal(0, 'Bağlantı yok');
      return answer;
    };
    for (const one of [request, server.callState]) one.mockImplementation(() => lost({}));
    act();
    await pass(30_000);
    isLost.mockReturnValue(false);
    request.mockClear();
    await pass(1100);
    expect(request).toHaveBeenCalledTimes(1);
    expect(view().phase).toBe(phase);
  });

  test('is over on the server before the next one is placed', async () => {
    await place();
    server.hangupCall.mockRejectedValue(refusal(0));
    calls.hangup();
    await pass(2000);
    const told = Promise.withResolvers<void>();
    server.hangupCall.mockReturnValue(told.promise);
    server.startCall.mockClear();
    await place();
    expect(server.startCall).not.toHaveBeenCalled();
    told.resolve();
    await pass();
    expect(server.startCall).toHaveBeenCalledTimes(1);
  });

  test('waits for the one that was given up before the server had made it', async () => {
    const answer = Promise.withResolvers<CallStartAnswer>();
    server.startCall.mockReturnValueOnce(answer.promise);
    await place();
    calls.hangup();
    await place();
    expect(server.startCall).toHaveBeenCalledTimes(1);
    const told = Promise.withResolvers<void>();
    server.hangupCall.mockReturnValue(told.promise);
    answer.resolve({ call: { ...record, id: 6, role: 'caller' } });
    await pass();
    expect(server.startCall).toHaveBeenCalledTimes(1);
    told.resolve();
    await pass();
    expect(server.hangupCall).toHaveBeenCalledWith(6);
    expect(view()).toMatchObject({ id: 7, phase: 'ringing' });
  });

  test('does not wait long for one that was given up and hangs on the way to the server', async () => {
    const answer = Promise.withResolvers<CallStartAnswer>();
    server.startCall.mockReturnValueOnce(answer.promise);
    await place();
    calls.hangup();
    await place();
    await pass(8000);
    expect(view()).toMatchObject({ id: 7, phase: 'ringing' });
    answer.reject(refusal(0));
  });

  test('is declined when the microphone is refused, and said to be answered elsewhere when it is', async () => {
    refuseMicrophone();
    const id = await ring({ kind: 'video' });
    calls.accept();
    await pass();
    expect(view().endText).toMatch(/^Kamera ve mikrofon izni gerekli/);
    expect(server.declineCall).toHaveBeenCalledWith(id);

    server.acceptCall.mockRejectedValue(refusal(409));
    await ring();
    calls.accept();
    await pass();
    expect(view().endText).toBe('Başka bir yerde yanıtlandı');
    expect(server.hangupCall).not.toHaveBeenCalled();
  });

  test.each([
    ['repeated by the app', [0, 409]],
    ['repeated below it', [409]],
    ['lost again', [0, 0, 409]],
  ])('goes on when its answer got lost and was %s', async (_name, statuses) => {
    const id = await ring();
    for (const status of statuses)
      server.acceptCall.mockImplementationOnce(async () => {
        server.state = { call: { ...record, id, status: 'accepted' } };
        throw refusal(status);
      });
    server.callIce.mockResolvedValue({ ice_servers: [] });
    calls.accept();
    await pass(1100);
    expect(view().phase).toBe('connecting');
  });

  test.each([
    ['another phone has answered it', 'accepted', 'Başka bir yerde yanıtlandı'],
    ['its caller has given up', 'cancelled', 'Cevapsız arama'],
  ])('ends on a phone that answers a moment after %s', async (_name, status, text) => {
    jest.replaceProperty(Platform, 'OS', 'android');
    server.acceptCall.mockRejectedValue(refusal(409));
    const id = await ring();
    calls.accept();
    server.state = { call: { ...record, id, status } };
    await pass();
    expect(view().endText).toBe(text);
    expect(server.hangupCall).not.toHaveBeenCalled();
  });

  test('is left to the browser that has answered it a moment before', async () => {
    server.acceptCall.mockRejectedValue(refusal(409));
    const id = await ring();
    server.state = { call: { ...record, id, status: 'accepted' } };
    calls.accept();
    await pass();
    expect(view().endText).toBe('Başka bir yerde yanıtlandı');
  });

  test('is left to the phone that has answered it while the microphone was being opened', async () => {
    const opening = Promise.withResolvers<FakeStream>();
    jest.spyOn(capture, 'media').mockReturnValueOnce(opening.promise);
    server.acceptCall.mockRejectedValue(refusal(409));
    const id = await ring();
    calls.accept();
    server.state = { call: { ...record, id, status: 'accepted' } };
    await pass(1000);
    opening.resolve(new FakeStream([new FakeTrack('audio')]));
    await pass();
    expect(view().endText).toBe('Başka bir yerde yanıtlandı');
    expect(server.hangupCall).not.toHaveBeenCalled();
  });

  test('ends when no connection comes up within half a minute', async () => {
    await place();
    server.state = { call: { ...record, role: 'caller', status: 'accepted' } };
    await pass(1000);
    expect(view().phase).toBe('connecting');
    await pass(30_000);
    expect(view().endText).toMatch(/^Bağlantı kurulamadı/);
    expect(server.hangupCall).toHaveBeenCalledWith(7, 'failed');
  });

  test('ends after 25 polls without an answer, and warns from the first on', async () => {
    await talk();
    server.callState.mockRejectedValue(refusal(0));
    await pass(1000);
    expect(view()).toMatchObject({ phase: 'active', netWarn: true });
    await pass(23_000);
    expect(view().phase).toBe('active');
    await pass(1000);
    expect(view().endText).toBe('Bağlantı koptu');
  });
});

describe('a phone without a network on which it rings', () => {
  const loseNetwork = () => {
    for (const request of [server.callState, server.acceptCall]) request.mockRejectedValue(refusal(0));
  };

  test.each([
    ['nobody touches it', () => {}],
    ['it is refused', () => calls.decline()],
    ['it is answered', () => calls.accept()],
    ['it is answered and given up', () => [calls.accept(), calls.hangup()]],
  ])('leaves the call to the one that has taken it meanwhile, when %s', async (_name, act) => {
    jest.replaceProperty(Platform, 'OS', 'android');
    const id = await ring();
    loseNetwork();
    act();
    await pass(30_000);
    server.state = { call: { ...record, id, status: 'accepted' } };
    server.callState.mockImplementation(async () => server.state);
    server.acceptCall.mockRejectedValue(refusal(409));
    await pass(5000);
    expect(view().phase).toBe('idle');
    expect(server.declineCall).not.toHaveBeenCalled();
    expect(server.hangupCall).not.toHaveBeenCalled();
  });

  test('gives up when the ring is over, also an answer, and says nothing late', async () => {
    await ring({ ring_left: 30 });
    loseNetwork();
    calls.accept();
    await pass(31_999);
    expect(view().phase).toBe('media');
    await pass(1);
    expect(view().endText).toBe('Cevapsız arama');
    expect(server.hangupCall).not.toHaveBeenCalled();
  });

  test('keeps the call that it has answered at last, though the line is still bad', async () => {
    await ring();
    loseNetwork();
    await pass(30_000);
    server.callState.mockResolvedValueOnce({});
    server.acceptCall.mockResolvedValue({});
    calls.accept();
    await pass(2000);
    expect(view().phase).toBe('connecting');
  });
});

test.each<[string, () => unknown, (answer: PromiseWithResolvers<object>) => void]>([
  ['hangs up, and the reply gets lost', () => calls.hangup(), (answer) => answer.reject(refusal(0))],
  ['has waited until the ring is over', () => pass(47_000), (answer) => answer.resolve({})],
])('whoever %s while the server takes their answer leaves nobody waiting', async (_name, act, reply) => {
  const id = await ring();
  const answer = Promise.withResolvers<object>();
  server.acceptCall.mockReturnValueOnce(answer.promise);
  calls.accept();
  await pass();
  server.state = { call: { ...record, id, status: 'accepted' } };
  await act();
  await pass();
  reply(answer);
  await pass();
  expect(server.hangupCall.mock.calls).toEqual([[id, 'hangup']]);
});

describe('a ring', () => {
  test.each([
    [3, 5, 5],
    [10, 10, 12],
    [null, 45, 47],
  ])('with %s seconds left is heard for %i and given up after %i', async (ring_left, heard, givenUp) => {
    const startRinging = jest.spyOn(MireloNative, 'startRinging').mockReturnValue(true);
    const stopRinging = jest.spyOn(MireloNative, 'stopRinging');
    await ring({ ring_left });
    expect(startRinging).toHaveBeenCalledWith(heard);
    server.state = {};
    await pass(givenUp * 1000 - 1);
    expect(view().phase).toBe('incoming');
    expect(stopRinging).not.toHaveBeenCalled();
    await pass(1);
    expect(view().endText).toBe('Cevapsız arama');
    expect(stopRinging).toHaveBeenCalledTimes(1);
  });

  test('during a call is passed over for good, and of two the first one counts', async () => {
    const [one, other] = [
      { ...record, id: 501 },
      { ...record, id: 502, conversation_id: 4 },
    ];
    server.state = { call: one };
    calls.onRing([one, other]);
    expect(view().id).toBe(501);
    calls.onRing([one, other]);
    calls.decline();
    await pass(1000);
    calls.onRing([one, other]);
    expect(view().phase).toBe('idle');
  });

  test('gives way when its caller has given up and calls again, whichever way that is heard first', async () => {
    await ring();
    const again = { ...record, id: 503 };
    await calls.openFromLink({ id: again.id, conversationId: again.conversation_id });
    calls.onRing([again]);
    expect(view()).toMatchObject({ id: 503, phase: 'incoming' });
    expect(phone.sounds).toEqual(['ringtone for 45 s']);
    calls.onRing([{ ...record, id: 499 }]);
    expect(view().id).toBe(503);
  });

  test('comes through when its caller has hung up on a bad line, and calls again before this phone knows', async () => {
    await talk();
    calls.onRing([{ ...record, id: 504 }]);
    expect(view()).toMatchObject({ id: 504, phase: 'incoming' });
  });

  test.each([
    ['comes through', { id: 505 }, 'incoming'],
    ['is answered where the phone’s notice says so', { id: 506, answer: true }, 'connecting'],
  ])('%s when only a push tells that its caller calls again', async (_what, link, phase) => {
    await talk();
    server.ringing.mockResolvedValue([{ ...record, id: link.id }]);
    await calls.openFromLink({ conversationId: record.conversation_id, ...link });
    await pass();
    expect(view()).toMatchObject({ id: link.id, phase });
  });

  test('ends when another phone of the user answers', async () => {
    await ring();
    server.state = { call: { ...record, status: 'accepted' } };
    await pass(900);
    expect(view().endText).toBe('Başka bir yerde yanıtlandı');
    expect(server.callState).toHaveBeenLastCalledWith(expect.any(Number), 999_999_999_999, false);
  });

  test('ends a group call only when it is answered', async () => {
    calls.beforeStart = jest.fn();
    await ring();
    expect(calls.beforeStart).not.toHaveBeenCalled();
    calls.accept();
    calls.accept();
    expect(calls.beforeStart).toHaveBeenCalledTimes(1);
    await pass();
    expect(server.acceptCall).toHaveBeenCalledTimes(1);
    calls.beforeStart = null;
  });
});

describe('a call opened by a link', () => {
  const link = (id: number, more = {}) => calls.openFromLink({ id, name: 'Ayşe', ...more });

  test.each([
    ['answered elsewhere', { status: 'accepted' }, 'Başka bir yerde yanıtlandı', 1800],
    ['over', { status: 'missed' }, 'Arama sona erdi', 1800],
    ['placed by the user', { role: 'caller' as const }, 'Arama sona erdi', 1800],
    ['gone', refusal(404), 'Arama sona erdi', 1500],
  ])('that is %s says so for a moment', async (_name, answer, endText, ms) => {
    if (answer instanceof Error) server.callState.mockRejectedValueOnce(answer);
    else server.state = { call: { ...record, ...answer } };
    await link(7);
    expect(view()).toMatchObject({ phase: 'ended', endText });
    await pass(ms - 1);
    expect(view().phase).toBe('ended');
    await pass(1);
    expect(view().phase).toBe('idle');
  });

  test('rings though the server does not list it, and is answered when the link says so', async () => {
    server.state = { call: { ...record, id: 601, peer: null, ring_left: undefined } };
    await link(601);
    expect(view()).toMatchObject({ phase: 'incoming', ringLeft: 30, peer: { id: 0, name: 'Ayşe' } });
    expect(router.push).not.toHaveBeenCalled();
    await link(601, { answer: true });
    expect(view().phase).toBe('media');
  });

  test('leaves a running call alone, also one that began while the server was asked', async () => {
    const answer = Promise.withResolvers<object>();
    server.callState.mockReturnValueOnce(answer.promise);
    const opening = link(602, { answer: true });
    await talk();
    answer.resolve({ call: { ...record, id: 602 } });
    await opening;
    await link(603);
    expect(view()).toMatchObject({ phase: 'active', id: 7 });
    calls.hangup();
    await pass(2000);
    calls.onRing([{ ...record, id: 602 }]);
    expect(view().phase).toBe('idle');
  });

  test('rings nobody who has signed out while the server was asked', async () => {
    useSession.setState({ token: 't' });
    const asked = Promise.withResolvers<typeof server.state>();
    server.callState.mockReturnValueOnce(asked.promise);
    void link(7);
    await useSession.getState().signOut();
    asked.resolve({ ...server.state, call: record });
    await pass();
    expect(view().phase).toBe('idle');
  });

  test('changes nothing without a network', async () => {
    server.callState.mockRejectedValueOnce(refusal(0));
    await link(604);
    expect(view().phase).toBe('idle');
  });
});

test('the buttons of the phone’s notices reach the right call', async () => {
  server.state = {};
  calls.onNativeAction({ action: 'decline', call: 900 });
  await pass();
  expect(server.declineCall).toHaveBeenLastCalledWith(900);
  const id = await ring();
  calls.onNativeAction({ action: 'decline', call: 901 });
  expect(view().phase).toBe('incoming');
  calls.onNativeAction({ action: 'decline', call: id });
  expect(view().endText).toBe('Arama reddedildi');

  // A group call may run on, also while the screen still says that the other was declined.
  calls.beforeStart = jest.fn();
  calls.onNativeAction({ action: 'hangup' });
  expect(calls.beforeStart).toHaveBeenCalledTimes(1);
  expect(view().phase).toBe('idle');
  calls.onNativeAction({ action: 'hangup' });
  expect(calls.beforeStart).toHaveBeenCalledTimes(2);
  calls.beforeStart = null;

  await talk();
  server.state = { call: { ...record, role: 'caller', status: 'ended' } };
  calls.onNativeAction({ action: 'ended', call: 8 });
  await pass();
  expect(view().phase).toBe('active');
  calls.onNativeAction({ action: 'ended' });
  await pass();
  expect(view().endText).toBe('Arama sona erdi');
});

test('a second call opens the first one’s screen; after the end it takes its place at once', async () => {
  await talk();
  calls.start(9, 'video', { ...peer, name: 'Ece' });
  expect(view()).toMatchObject({ conversationId: 3, phase: 'active' });
  expect(router.push).toHaveBeenLastCalledWith({ pathname: '/arama/[id]', params: { id: '7' } }, expect.anything());
  calls.hangup();
  calls.start(9, 'video', { ...peer, name: 'Ece' });
  await pass(1400);
  expect(view()).toMatchObject({ conversationId: 9, speaker: true });
  expect(view().phase).not.toBe('ended');
});

test('whoever calls may leave the app while it rings', async () => {
  const startService = jest.spyOn(MireloNative, 'startCallService');
  const stopService = jest.spyOn(MireloNative, 'stopCallService');
  await place('video');
  expect(view().phase).toBe('ringing');
  expect(startService.mock.calls).toEqual([['Mert', 'Görüntülü arama sürüyor', 'mirelo://arama/7', true]]);
  expect(stopService).not.toHaveBeenCalled();
  calls.hangup();
  expect(stopService).toHaveBeenCalledTimes(1);
});

test('the phone’s notice learns of a camera that comes on later', async () => {
  const startService = jest.spyOn(MireloNative, 'startCallService');
  await ring({ kind: 'video' });
  calls.accept(false);
  await pass();
  calls.toggleCamera();
  await pass();
  expect(startService.mock.calls.map(([, , , camera]) => camera)).toEqual([false, true]);
});

test('a call in which the phone ends the app is hung up at the next start, and no other one', async () => {
  const startAnew = () => {
    useCall.setState({ id: null });
    hangUpLostCall();
  };
  await talk();
  // The app's window was closed and opened again.
  hangUpLostCall();
  expect(server.hangupCall).not.toHaveBeenCalled();
  calls.hangup();
  server.hangupCall.mockClear();
  startAnew();
  expect(server.hangupCall).not.toHaveBeenCalled();
  await talk();
  startAnew();
  expect(server.hangupCall).toHaveBeenCalledWith(7);
});

test('the camera goes on for whoever comes back from another app', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  await talk('video');
  const [[, tell]] = listen.mock.calls as [[string, (state: AppStateStatus) => void]];
  tell('background');
  expect(renewCamera).not.toHaveBeenCalled();
  tell('active');
  expect(renewCamera.mock.calls).toEqual([[expect.objectContaining({ kind: 'video' })]]);
});

describe('the phone’s sound', () => {
  test('rings back to the caller until the other side answers', async () => {
    const answer = Promise.withResolvers<CallStartAnswer>();
    server.startCall.mockReturnValueOnce(answer.promise);
    await place();
    expect(phone.sounds).toEqual([]);
    answer.resolve({ call: { ...record, role: 'caller' } });
    await pass();
    expect(phone.sounds).toEqual(['call', 'ringback']);
    server.state = { call: { ...record, role: 'caller', status: 'accepted' } };
    await pass(1000);
    expect(phone.sounds).toEqual(['call']);
    calls.hangup();
    expect(phone.sounds).toEqual([]);
  });

  test('rings for who is called, and is the call’s once that is answered', async () => {
    await ring({ ring_left: 20, kind: 'video' });
    expect(phone.sounds).toEqual(['ringtone for 20 s']);
    const answer = Promise.withResolvers<object>();
    server.acceptCall.mockReturnValueOnce(answer.promise);
    calls.accept();
    await pass();
    expect(phone.sounds).toEqual([]);
    answer.resolve({});
    await pass();
    expect(phone.sounds).toEqual(['loud call']);
  });

  test('says by itself when a headset takes the call', async () => {
    await place('video');
    expect(view().speaker).toBe(true);
    phone.tell(false);
    expect(view().speaker).toBe(false);
    calls.toggleSpeaker();
    expect(chooseSpeaker).toHaveBeenLastCalledWith(true);
    expect(view().speaker).toBe(true);
  });
});

test('a voice message that plays does not go on in the call', async () => {
  useVoiceNowPlaying.getState().set('5:2:');
  await talk();
  expect(useVoiceNowPlaying.getState().key).toBeNull();
});

test('signing out closes the call and tells the server nothing', async () => {
  useSession.setState({ token: 't' });
  await talk();
  useSession.setState({ token: null });
  expect(view().phase).toBe('idle');
  expect(server.hangupCall).not.toHaveBeenCalled();
});

test('of several answers that overtake each other the newest holds', async () => {
  await talk();
  const old = Promise.withResolvers<object>();
  server.callState.mockReturnValueOnce(old.promise);
  await pass(1000);
  calls.onNativeAction({ action: 'ended' });
  await receive({ id: 5, type: 'state', payload: { cam: true, mic: false } });
  old.resolve({ call: { ...record, role: 'caller', status: 'ringing', ring_left: 9 }, signals: [] });
  await pass();
  expect(view()).toMatchObject({ peerMic: false, ringLeft: null });
  lastConnection().changePath('completed');
});
