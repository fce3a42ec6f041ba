/*
 * Runs group calls against a fake server and fake connections, and checks the signals that leave
 * the phone and what the screens see. This phone has join number 10, between 5 for the early
 * participant and 20 for the late one, so both the offering and the answering side are covered.
 * The fixture feeds in states and signals, and pass() moves the time on, so the milliseconds given
 * to it decide which timers have run.
 */
import { pass, refusal } from '@test/callFixture';
import { capture, type FakeConnection, FakeStream, FakeTrack, lastConnection } from '@test/fakeWebrtc';
import {
  answerGroupCalls,
  enter,
  groupServer,
  groupView,
  hearFrom,
  participant,
  stateWith,
  told,
} from '@test/groupCallFixture';
import { MireloNative } from '@/platform/mireloNative';
import { useToast } from '@/services/toastStore';
import { groupCalls } from './groupCallEngine';

// Jest lifts these mocks above the imports, so the factory has to require the fake itself.
jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/platform/mireloNative', () => {
  const { MireloNative: real } = jest.requireActual('@/platform/mireloNative');
  // Without this, a share would end at the check for a newer app, before any capture.
  return { MireloNative: { ...real, screenShareAvailable: true } };
});

answerGroupCalls();

/** Who was there before offers nothing to this phone, and hears its offer. */
const early = participant(2, 5);
/**
 * 20 is above this phone's 10, so this phone waits for the offer.
 */
const late = participant(3, 20);
/**
 * Tells a first offer, shown as 'new', from one that looks for another path on the same
 * connection, shown by its sdp.
 */
const offersTo = (id: number) => told(id, 'offer').map(({ fresh, sdp }) => (fresh ? 'new' : sdp));
const offer = (sdp = 'places audio', fresh = true) => ({ type: 'offer', sdp, fresh });

test('whoever joins later offers, and each signal names the two joins that it is for', async () => {
  await enter([early, late]);
  expect(told(2, 'offer')).toEqual([{ type: 'offer', sdp: 'offer audio', fresh: true, fs: 10, ts: 5 }]);
  expect(told(3, 'offer')).toEqual([]);
  // The connection to the early one, as none is opened to the late one before its offer comes.
  const connection = lastConnection();
  // An offer of somebody who should wait, and words of and to earlier presences.
  await hearFrom(early, 'offer', offer());
  // Join 4 is not the 5 that the server lists, so the mesh drops the answer. The next one is meant
  // for join 9 of this phone, which is now 10, and is dropped as well.
  await hearFrom({ ...early, seq: 4 }, 'answer', { sdp: 'old' });
  await hearFrom(early, 'answer', { sdp: 'old', ts: 9 });
  expect(connection.remoteDescription).toBeNull();
  await hearFrom(early, 'answer', { sdp: 'theirs' });
  // A second answer must not replace the one that is already in use.
  await hearFrom(early, 'answer', { sdp: 'again' });
  expect(connection.remoteDescription?.sdp.trim()).toBe('theirs');
  connection.changePath('connected');
  expect(groupView().peers).toMatchObject([
    { id: 2, connected: true },
    { id: 3, connected: false },
  ]);
});

test('an offer is answered in the places that it has, with candidates that came before it', async () => {
  await enter([late]);
  // The candidate already opens the link. The offer that follows finds no earlier offer there and
  // keeps that link, or the candidate would be lost with it.
  await hearFrom(late, 'ice', { c: [{ candidate: 'c1' }] });
  await hearFrom(late, 'offer', offer('places audio video'));
  const connection = lastConnection();
  expect(connection.candidates).toEqual([{ candidate: 'c1' }]);
  // No track was added beside the offer: the microphone went into the offered audio place, and the
  // video place stays empty because this phone has no camera on.
  expect(connection.senders).toEqual([]);
  expect(connection.places.map(({ sender, direction }) => [sender.track?.kind, direction])).toEqual([
    ['audio', 'sendrecv'],
    [undefined, 'recvonly'],
  ]);
  expect(told(3, 'answer')).toMatchObject([{ sdp: 'answer to places audio video', fs: 10, ts: 20 }]);

  // An offer that arrives twice, or looks for another way, needs no other connection; a new first offer does.
  await hearFrom(late, 'offer', offer('places audio video'));
  // The repeated offer above has the same sdp as the last one and is dropped. This one is not
  // fresh, so it is answered on the same connection.
  await hearFrom(late, 'offer', offer('restart', false));
  expect(lastConnection()).toBe(connection);
  await hearFrom(late, 'offer', offer());
  expect(lastConnection()).not.toBe(connection);
  expect(connection.signalingState).toBe('closed');
  // One answer each for the first offer, the restart and the new first offer, and none for the
  // repeated one.
  expect(told(3, 'answer')).toHaveLength(3);
});

test('whoever joins again, or leaves, is forgotten with their connection', async () => {
  await enter([early]);
  const connection = lastConnection();
  // The same person with join 30 instead of 5. The old link ends, and the roles turn round: 10 is
  // now the earlier join, so this phone waits for their offer.
  groupServer.state = stateWith([participant(2, 30)]);
  await pass(600);
  expect(connection.signalingState).toBe('closed');
  await hearFrom(participant(2, 30), 'offer', offer());
  expect(lastConnection()).not.toBe(connection);
  groupServer.state = stateWith([]);
  await pass(1000);
  expect(lastConnection().signalingState).toBe('closed');
  expect(groupView().peers).toEqual([]);
});

describe('a path that is lost', () => {
  const connect = async (connection: FakeConnection) => {
    await hearFrom(early, 'answer', { sdp: 'theirs' });
    connection.changePath('connected');
  };

  test('is looked for again, and then everything begins anew', async () => {
    await enter([early]);
    const connection = lastConnection();
    await connect(connection);
    connection.changePath('disconnected');
    // The restart is due 2500 ms after the loss, so one millisecond earlier there must be no
    // second offer.
    await pass(2499);
    expect(offersTo(2)).toEqual(['new']);
    await pass(1);
    expect(offersTo(2)).toEqual(['new', 'restart']);
    // With 12,500 ms more, 15 seconds after the loss, the connection is given up and replaced by
    // one with a fresh offer.
    await pass(12_499);
    expect(lastConnection()).toBe(connection);
    await pass(1);
    expect(offersTo(2)).toEqual(['new', 'restart', 'new']);
    expect(connection.signalingState).toBe('closed');
  });

  test('needs nothing when it comes back, and is left to whoever has offered', async () => {
    await enter([early, late]);
    await connect(lastConnection());
    lastConnection().changePath('disconnected');
    // No time passes between loss and return, so the restart must not go out later either.
    lastConnection().changePath('connected');
    await hearFrom(late, 'offer', offer());
    // The last connection is now the one that the late participant has offered, so even a failure
    // makes no offer from this side.
    lastConnection().changePath('failed');
    await pass(60_000);
    expect(offersTo(2)).toEqual(['new']);
    expect(offersTo(3)).toEqual([]);
  });

  test('is offered anew every 25 seconds when it never came up', async () => {
    await enter([early]);
    await pass(24_999);
    expect(offersTo(2)).toHaveLength(1);
    await pass(1);
    // The second offer goes out at 25,000 ms and the third at 50,000 ms.
    await pass(25_000);
    expect(offersTo(2)).toEqual(['new', 'new', 'new']);
  });
});

test('words wait for a line that is gone, but not those of a connection that was given up', async () => {
  groupServer.groupCallSignals.mockRejectedValue(refusal(0));
  await enter([early]);
  // Long enough for the first connection to be given up, so that offers of two connections have
  // failed to leave.
  await pass(25_000);
  // Clearing forgets the earlier calls but keeps the rejection, which the next line has to
  // replace.
  groupServer.groupCallSignals.mockClear();
  groupServer.groupCallSignals.mockResolvedValue(undefined);
  await pass(2000);
  // The offer of the second connection. That of the first was dropped when its link ended.
  expect(offersTo(2)).toEqual(['new']);
});

describe('a shared screen', () => {
  const share = async () => {
    groupCalls.startShare();
    await pass();
  };
  const sentTo = (connection: FakeConnection) =>
    connection.places.find(({ receiver }) => receiver.track.kind === 'video')?.sender;

  test('goes to everybody in a voice room, also to those who come later, without a new offer', async () => {
    const notice = jest.spyOn(MireloNative, 'showScreenShareNotification');
    const endNotice = jest.spyOn(MireloNative, 'cancelScreenShareNotification');
    // A negative key is a space room, where the call is audio and a screen can be shared.
    await enter([early], -7);
    const first = lastConnection();
    expect(first.places).toMatchObject([{ direction: 'sendrecv' }]);
    await share();
    expect(groupView()).toMatchObject({ sharing: true, shareBusy: false, shareUrl: expect.any(String) });
    expect(groupServer.groupCallState).toHaveBeenLastCalledWith(50, 0, true, true);
    expect(notice).toHaveBeenCalledWith('Ekranınız paylaşılıyor', 'Mutfak · herkes görüyor', 'mirelo://grup-arama/-7');
    expect(sentTo(first)?.parameters.encodings).toEqual([{ maxBitrate: 900_000, maxFramerate: 15 }]);

    groupServer.state = stateWith([early, late]);
    await hearFrom(late, 'offer', offer('places audio video'));
    const second = lastConnection();
    const screen = sentTo(first)?.track;
    // Whoever joins during a share gets the same track, put into the video place of their own
    // offer.
    expect(sentTo(second)?.track).toBe(screen);
    expect(offersTo(2)).toEqual(['new']);

    // Stands for a capture that ends without a tap on stop in the app.
    screen?.emit('ended');
    await pass();
    // The places stay and are emptied: null is a place without a track, while undefined would mean
    // that there is no video place.
    expect([sentTo(first)?.track, sentTo(second)?.track]).toEqual([null, null]);
    expect(groupView()).toMatchObject({ sharing: false, shareUrl: null });
    expect(endNotice).toHaveBeenCalledTimes(1);
  });

  test('is one at a time', async () => {
    // The start returns before it sets shareBusy, so nothing has to be undone.
    await enter([{ ...early, cam: true }], -7);
    await share();
    expect(useToast.getState().current?.body).toBe('Kişi 2 şu anda ekranını paylaşıyor.');
    expect(groupView().shareBusy).toBe(false);
  });

  test('that the phone gives after the call was left is closed, and a refusal shows no message', async () => {
    const late = Promise.withResolvers<FakeStream>();
    // The first capture stays open until the test resolves it, and the second is refused at once.
    jest.spyOn(capture, 'screen').mockReturnValueOnce(late.promise).mockRejectedValueOnce(new Error('NotAllowed'));
    await enter([early], -7);
    await share();
    expect(groupView().shareBusy).toBe(true);
    groupCalls.leave();
    // The screen arrives when its call is over, and must not show up as a share in the next one.
    late.resolve(new FakeStream([new FakeTrack('video')]));
    await enter([early], -7);
    await share();
    expect(groupView()).toMatchObject({ sharing: false, shareBusy: false });
    expect(useToast.getState().current).toBeNull();
  });
});

test('somebody is seen while their camera is on', async () => {
  await enter([{ ...early, cam: true }]);
  lastConnection().receive(new FakeStream([new FakeTrack('audio'), new FakeTrack('video')]));
  expect(groupView().peers[0]?.videoUrl).toEqual(expect.any(String));
  const { peers } = groupView();
  await pass(600);
  // The very same array, as a poll that changes nothing must not make the screens draw again.
  expect(groupView().peers).toBe(peers);
  groupServer.state = stateWith([early]);
  await pass(1000);
  // The stream still has its video track, but the picture goes as soon as the server lists the
  // camera as off.
  expect(groupView().peers[0]?.videoUrl).toBeNull();
});
