import { answerCalls, pass, place, receive, record, refusal, ring, sent, server, talk, view } from '@test/callFixture';
import { capture, FakeStream, FakeTrack, lastConnection } from '@test/fakeWebrtc';
import type { CallStartAnswer } from '@/api/records/calls';
import { calls } from './callManager';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

answerCalls();

const offers = () => sent('offer').map(({ sdp }) => sdp);

test('candidates leave in batches, after the offer', async () => {
  await place();
  for (let i = 0; i < 45; i += 1) lastConnection().emit('icecandidate', { candidate: { candidate: `c${i}` } });
  await pass(160);
  expect(sent('ice').map(({ c }) => c.length)).toEqual([30, 15]);
  expect(server.sendSignals.mock.calls[0][1][0].type).toBe('offer');
});

test('candidates that come before their description wait for it, and none counts twice', async () => {
  await ring();
  calls.accept();
  await pass();
  const ice = (id: number) => ({ id, type: 'ice', payload: { candidate: `c${id}`, sdpMid: '0' } });
  await receive(ice(1), ice(2), ice(2));
  expect(lastConnection().candidates).toEqual([]);
  await receive(ice(1), { id: 3, type: 'offer', payload: { sdp: 'theirs' } }, ice(4));
  expect(lastConnection().candidates).toHaveLength(3);
  expect(sent('answer')).toEqual([{ type: 'answer', sdp: 'answer to theirs' }]);
});

test('a signal outlives a line that is gone, and keeps its place', async () => {
  await place();
  await pass(700);
  server.sendSignals.mockRejectedValue(refusal(0));
  calls.toggleMute();
  calls.toggleMute();
  await pass(8000);
  server.sendSignals.mockClear();
  server.sendSignals.mockResolvedValue(undefined);
  await pass(2000);
  expect(sent('state')).toEqual([
    { cam: true, mic: false },
    { cam: true, mic: true },
  ]);
});

test('a signal that the server refuses does not hold up the next', async () => {
  await place();
  server.sendSignals.mockRejectedValueOnce(refusal(422));
  calls.toggleMute();
  calls.toggleMute();
  await pass();
  expect(sent('state')).toHaveLength(2);
});

test('of two offers that cross the caller’s holds, and the other side comes again', async () => {
  await ring({ kind: 'video' });
  calls.accept(false);
  await pass();
  await receive({ id: 1, type: 'offer', payload: { sdp: 'first' } });
  calls.toggleCamera();
  await pass();
  expect(offers()).toEqual(['offer audio+video']);
  await receive({ id: 2, type: 'offer', payload: { sdp: 'crossing' } });
  expect(sent('answer').at(-1)).toMatchObject({ sdp: 'answer to crossing' });
  expect(offers()).toEqual(['offer audio+video', 'offer audio+video']);

  calls.hangup();
  jest.spyOn(capture, 'media').mockResolvedValueOnce(new FakeStream([new FakeTrack('audio')]));
  await talk('video');
  server.sendSignals.mockClear();
  calls.toggleCamera();
  await receive({ id: 2, type: 'offer', payload: { sdp: 'theirs' } });
  expect(offers()).toEqual(['offer audio+video']);
  expect(sent('answer')).toEqual([]);
});

test('nobody who answers without a camera is seen, though it was open for a call of their own', async () => {
  const answer = Promise.withResolvers<CallStartAnswer>();
  server.startCall.mockReturnValueOnce(answer.promise);
  await place('video');
  server.state = { call: { ...record, id: 71, kind: 'video' } };
  answer.resolve({ call: { ...record, id: 71, kind: 'video' }, incoming: true });
  await pass();
  expect(view()).toMatchObject({ phase: 'incoming', id: 71, role: 'callee' });
  const media = jest.spyOn(capture, 'media');
  calls.accept(false);
  await pass();
  expect(media).not.toHaveBeenCalled();
  expect(lastConnection().sent).toBe('audio');
  expect(sent('state')).toEqual([{ cam: false, mic: true }]);
});

test('what was switched off before the microphone opened stays off', async () => {
  const opening = Promise.withResolvers<FakeStream>();
  const tracks = [new FakeTrack('audio'), new FakeTrack('video')];
  jest.spyOn(capture, 'media').mockReturnValueOnce(opening.promise);
  await place('video');
  calls.toggleMute();
  calls.toggleCamera();
  opening.resolve(new FakeStream(tracks));
  await pass();
  expect(tracks.map(({ enabled }) => enabled)).toEqual([false, false]);
});

test('the other side learns of a microphone that was switched off before it rang', async () => {
  const answer = Promise.withResolvers<CallStartAnswer>();
  server.startCall.mockReturnValueOnce(answer.promise);
  await place();
  calls.toggleMute();
  answer.resolve({ call: { ...record, role: 'caller' } });
  await pass();
  expect(sent('state')).toEqual([{ cam: true, mic: false }]);
});

test('two taps open one camera, and one that does not open changes nothing', async () => {
  await ring({ kind: 'video' });
  calls.accept(false);
  await pass();
  const camera = jest.spyOn(capture, 'camera').mockRejectedValueOnce(new Error('busy'));
  calls.toggleCamera();
  await pass();
  expect(view()).toMatchObject({ camOff: true, localUrl: null });
  camera.mockClear();
  calls.toggleCamera();
  calls.toggleCamera();
  await pass();
  expect(camera).toHaveBeenCalledTimes(1);
  expect(view().camOff).toBe(false);
});

describe('a lost path', () => {
  test('is looked for again by the caller, sooner when nothing more can come by itself', async () => {
    await talk();
    lastConnection().changePath('disconnected');
    expect(view().phase).toBe('reconnecting');
    await pass(2499);
    expect(offers()).not.toContain('restart');
    await pass(1);
    expect(offers()).toContain('restart');
    await receive({ id: 2, type: 'answer', payload: { sdp: 'answer' } });
    lastConnection().changePath('connected');
    expect(view().phase).toBe('active');

    lastConnection().changePath('failed');
    await pass();
    expect(offers().filter((sdp) => sdp === 'restart')).toHaveLength(2);
  });

  test('ends the call after 20 seconds', async () => {
    await talk();
    lastConnection().changePath('disconnected');
    await pass(10_000);
    lastConnection().changePath('failed');
    await pass(9999);
    expect(view().phase).toBe('reconnecting');
    await pass(1);
    expect(view().endText).toBe('Bağlantı koptu');
    expect(server.hangupCall).toHaveBeenCalledWith(7, 'network');
  });
});

test('servers are asked for anew before their credentials end, and again when that fails', async () => {
  server.startCall.mockResolvedValue({
    call: { ...record, role: 'caller' },
    ice_servers: [{ urls: [] }],
    ice_ttl: 400,
  });
  await talk();
  server.callIce.mockRejectedValueOnce(refusal(500)).mockResolvedValue({ ice_servers: [], ice_ttl: null });
  await pass(90_000);
  expect(server.callIce).not.toHaveBeenCalled();
  await pass(10_000);
  expect(server.callIce).toHaveBeenCalledTimes(1);
  await pass(60_000);
  expect(server.callIce).toHaveBeenCalledTimes(2);
});
