/*
 * Drives screen sharing through the call manager against a fake server and fake WebRTC, and checks
 * what the view shows, which signals go out and what the connection sends. The first tests follow
 * the own screen from consent to stop, with its failures and interruptions; the last group plays
 * the other side's screen and its measurement. Time and pending promises advance through pass, so
 * a test has to call it before it looks at anything that start or stop does after an await.
 */
import { answerCalls, pass, receive, record, refusal, sent, server, talk, view } from '@test/callFixture';
import { capture, FakeStream, FakeTrack, lastConnection, volumes } from '@test/fakeWebrtc';
import { MireloNative } from '@/platform/mireloNative';
import { calls } from '../direct/callManager';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
// Everything stays real except the flag: without it, start would fail before it asks for the
// screen.
jest.mock('@/platform/mireloNative', () => {
  const { MireloNative: real } = jest.requireActual('@/platform/mireloNative');
  return { MireloNative: { ...real, screenShareAvailable: true } };
});

answerCalls();

const showNotice = () => jest.spyOn(MireloNative, 'showScreenShareNotification');
const agree = (id: number) => receive({ id, type: 'answer', payload: { sdp: 'answer' } });

test('a screen is announced, sent within its limits, and stopped without a trace', async () => {
  const notice = showNotice();
  const cancelNotice = jest.spyOn(MireloNative, 'cancelScreenShareNotification');
  await talk();
  calls.setShareLimits(3000, null, false);
  calls.startShare('film');
  await pass();
  expect(view().share.phase).toBe('live');
  // 864 x 1920 is under the film profile's 1080 short side, so the picture is not scaled again.
  // The film rate of 4000 is cut to the limit of 3000.
  expect(sent('share')).toEqual([
    { on: true, stream: expect.any(String), mode: 'film', width: 864, height: 1920, fps: 30, audio: false },
  ]);
  const sender = lastConnection().senders[1]!;
  expect(sender.parameters.encodings).toEqual([
    { active: true, maxBitrate: 3_000_000, maxFramerate: 30, scaleResolutionDownBy: 1 },
  ]);
  expect(notice).toHaveBeenCalledWith('Ekranınız paylaşılıyor', 'Mert ekranınızı görüyor', 'mirelo://arama/7');

  await agree(2);
  calls.setShareMode('text');
  await pass();
  // The text profile wants 2500 kbit/s, which is below the limit of 3000 and so stays as it is.
  expect(sender.parameters.encodings).toMatchObject([{ maxBitrate: 2_500_000, maxFramerate: 15 }]);

  calls.stopShare();
  await pass();
  expect(view().share.phase).toBe('idle');
  expect(lastConnection().sent).toBe('audio');
  expect(sent('share').at(-1)).toEqual({ on: false });
  expect(sent('offer').at(-1)).toMatchObject({ sdp: 'offer audio' });
  expect(cancelNotice).toHaveBeenCalledTimes(1);
});

// Each row names the phase in which the share hangs, the call that is held back, and what that
// call yields once it is too late.
test.each<[string, () => unknown, () => unknown]>([
  ['consent', () => jest.spyOn(capture, 'screen'), () => new FakeStream([new FakeTrack('video')])],
  ['starting', () => server.sendSignals, () => undefined],
])('a share that is stopped in "%s" is not sent after all', async (phase, held, outcome) => {
  const notice = showNotice();
  await talk();
  const late = Promise.withResolvers<never>();
  // Held back once only, so that the second startShare below runs through and proves that the
  // stopped one left nothing behind.
  (held() as jest.Mock).mockReturnValueOnce(late.promise);
  calls.startShare();
  await pass();
  expect(view().share.phase).toBe(phase);
  calls.stopShare();
  // The awaited result arrives after the stop. It must neither add a track nor put up the
  // notification.
  late.resolve(outcome() as never);
  await pass();
  expect(view().share.phase).toBe('idle');
  expect(lastConnection().sent).toBe('audio');
  expect(notice).not.toHaveBeenCalled();

  calls.startShare();
  await pass();
  expect(view().share.phase).toBe('live');
});

// A null error stands for a refusal by the user, which goes back to idle without a message. The
// other rows end in the error phase, and a 409 shows the server's own words.
test.each([
  ['the phone refuses', () => jest.spyOn(capture, 'screen').mockRejectedValueOnce(new Error('NotAllowed')), null],
  [
    'nothing can be captured',
    () => jest.spyOn(capture, 'screen').mockRejectedValueOnce(new Error('x')),
    'Ekran paylaşımı başlatılamadı.',
  ],
  [
    'there is no picture',
    () => jest.spyOn(capture, 'screen').mockResolvedValueOnce(new FakeStream()),
    'Ekran görüntüsü alınamadı.',
  ],
  [
    'the server has another share',
    () => server.sendSignals.mockRejectedValueOnce(refusal(409, 'Ayşe paylaşıyor.')),
    'Ayşe paylaşıyor.',
  ],
])('when %s, the share ends and the call goes on', async (_name, arrange, error) => {
  await talk();
  arrange();
  calls.startShare();
  await pass();
  // The call's own phase must stay active whatever becomes of the share.
  expect(view()).toMatchObject({ phase: 'active', share: { phase: error ? 'error' : 'idle', error } });
});

test('the phone may end the picture by itself', async () => {
  await talk();
  const track = new FakeTrack('video');
  jest.spyOn(capture, 'screen').mockResolvedValueOnce(new FakeStream([track]));
  calls.startShare();
  await pass();
  // This reaches the listener that present puts on the track, which stops the share as if by the
  // phone.
  track.emit('ended');
  await pass();
  expect(view().share.phase).toBe('idle');
  expect(sent('share').at(-1)).toEqual({ on: false });
});

test('a camera that comes on during a share does not take the screen’s place', async () => {
  // The call starts as a video call without a camera picture, so the camera's track is added after
  // that of the screen.
  jest.spyOn(capture, 'media').mockResolvedValueOnce(new FakeStream([new FakeTrack('audio')]));
  await talk('video');
  calls.startShare();
  await pass();
  await agree(2);
  calls.toggleCamera();
  await pass();
  // Two video tracks side by side: the camera has been added, and the screen's sender has kept its
  // own.
  expect(lastConnection().sent).toBe('audio+video+video');
  expect(sent('offer').at(-1)).toMatchObject({ sdp: 'offer audio+video+video' });
});

describe('the other side’s screen', () => {
  const tell = (id: number, payload: object) => receive({ id, type: 'share', payload });

  test.each([
    ['before', [0, 1]],
    ['after', [1, 0]],
  ])('is kept apart from its camera when the picture comes %s the signal', async (_name, order) => {
    await talk('video');
    const screen = new FakeStream([new FakeTrack('video')]);
    const steps = [
      () => lastConnection().receive(screen),
      () => tell(2, { on: true, stream: screen.id, width: 1920, height: 1080 }),
    ];
    // Picture and signal may come in either order, and the result has to be the same.
    for (const step of order) await steps[step]!();
    expect(view()).toMatchObject({ screenUrl: screen.id, peerShare: { on: true, width: 1920 } });

    calls.startShare();
    // The peer check in start comes before its first await, so the error is there without a pass.
    expect(view().share.error).toBe('Karşı taraf şu anda ekran paylaşıyor.');
    calls.setShareVolume(25.4);
    // 25.4 is rounded to 25 percent, which the stream gets as 0.25.
    expect(volumes.get(screen.id)).toBe(0.25);

    // The server's record no longer has a share, which ends it here although no signal said so.
    // The chosen volume stays.
    server.state = { call: { ...record, role: 'caller', status: 'accepted', share: null } };
    await pass(1000);
    expect(view()).toMatchObject({ screenUrl: null, peerShare: null, shareVolume: 25 });
  });

  test('is measured, and the server is told until it refuses', async () => {
    // The first upload is accepted; the second is answered with n = 0, after which the meter sends
    // no more.
    server.shareStats.mockResolvedValueOnce({ ok: true, n: 3 }).mockResolvedValue({ ok: true, n: 0 });
    await talk();
    calls.setShareLimits(null, null, true);
    const screen = new FakeStream([new FakeTrack('video')]);
    const start = Date.now();
    const entry = (trackIdentifier: string, frames: number, frameHeight: number) => {
      // Counters grow evenly with the time, so that their differences give steady rates: 250,000
      // bytes a second are 2000 kbit/s.
      const seconds = 1 + (Date.now() - start) / 1000;
      const counters = { framesDecoded: frames * seconds, bytesReceived: 250_000 * seconds };
      const kind = { id: trackIdentifier, type: 'inbound-rtp', kind: 'video', trackIdentifier };
      return { ...kind, ...counters, timestamp: 1000 * seconds, frameWidth: 1920, frameHeight };
    };
    // A decoy: if the meter took the camera's entry for the screen, the label would read 864p with
    // a far higher frame rate.
    const camera = entry('camera', 9000, 864);
    lastConnection().getStats = async () =>
      new Map([camera, entry(screen.getTracks()[0]!.id, 30, 1080)].map((one) => [one.id, one]));
    await tell(2, { on: true, stream: screen.id });
    await pass(5000);
    // The share is announced, but without its picture there is nothing to grade.
    expect(view().quality).toBeNull();
    lastConnection().receive(screen);
    await pass(3500);
    expect(view()).toMatchObject({ quality: 'iyi', qualityText: '1080p · 30 fps' });
    await pass(20_000);
    // The time would be enough for a third batch of three samples, which the refusal prevents.
    expect(server.shareStats).toHaveBeenCalledTimes(2);
    expect(server.shareStats.mock.calls[0][1].samples).toMatchObject([{ kbps: 2000, t: 4 }, { t: 6 }, { t: 8 }]);
    await tell(3, { on: false });
    expect(view().quality).toBeNull();
  });
});
