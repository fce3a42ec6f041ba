/** @jest-environment node */
import { RealApi } from '@/api/realApi';
import type { WatchAction } from '@/api/records/watch';
import { TestServer } from './testServer';
import { WatchRooms } from './watchRooms';
import type { Account } from './world';

/**
 * The t=90 in it is what the first test expects back as position 90.
 */
const LINK = 'https://youtu.be/aaaaaaaaaaa?t=90';

let server: TestServer;
// A new server for each test keeps versions, queues and sessions from leaking into the next one,
// which the exact version numbers below depend on.
beforeEach(async () => {
  server = new TestServer();
  await server.listen();
});
afterEach(() => server.close());

/**
 * Signs the account in once and keeps that token, so each phone speaks for one person through the
 * real client.
 */
function phoneOf(account: Account) {
  const token = server.signIn(account);
  return new RealApi({ server: server.url, appVersion: '2.0.0', getToken: () => token });
}

test('one session for everybody, each with their own rights', async () => {
  const { ayse, mert, zeynep } = server.people;
  // Mert becomes the host by starting the session. Ayşe stands for the conversation's admin, who
  // is not the host, and Zeynep for a plain member.
  const [admin, host, guest] = [phoneOf(ayse), phoneOf(mert), phoneOf(zeynep)];
  const { team } = server;
  const started = await host.startWatch(team, LINK);
  expect(started).toMatchObject({ version: 1, position: 90, is_host: true, can_control: true, control: 'host' });
  await expect(guest.startWatch(team, LINK)).rejects.toMatchObject({
    name: 'WatchConflictError',
    watch: { id: started.id },
  });

  // The refused start has changed nothing, so joining is what raises the version from 1 to 2.
  const joined = await guest.watchPresence(team);
  expect(joined).toMatchObject({
    version: 2,
    is_host: false,
    can_control: false,
    viewers: [{ id: mert.id }, { id: zeynep.id }],
  });
  await expect(guest.watchControl(team, { action: 'play' })).rejects.toMatchObject({ status: 403 });
  await expect(guest.watchControl(team, { action: 'control', control: 'all' })).rejects.toMatchObject({ status: 403 });
  // Handing control to everybody is open to an admin who is not the host, and it is what makes the
  // guest's next 'play' succeed.
  await admin.watchControl(team, { action: 'control', control: 'all' });
  expect(await guest.watchControl(team, { action: 'play' })).toMatchObject({ state: 'playing', can_control: true });

  await guest.watchControl(team, { action: 'queue_add', url: 'https://film.mirelo.test/bir.mp4' });
  await host.watchControl(team, { action: 'queue_add', url: 'https://film.mirelo.test/iki.mp4' });
  // Index 1 is the host's film; the guest's own stands at index 0 and could be removed.
  await expect(guest.watchControl(team, { action: 'queue_remove', index: 1 })).rejects.toMatchObject({ status: 403 });
  expect(await host.watchControl(team, { action: 'next' })).toMatchObject({
    ...{ title: 'bir.mp4', provider: 'file', state: 'playing', position: 0 },
    queue: [{ title: 'iki.mp4', by_id: mert.id }],
  });
  // The film loaded last comes first, and the one still waiting in the queue is not part of the
  // history.
  expect((await host.watchHistory(team)).items.map(({ title }) => title)).toEqual(['bir.mp4', 'YouTube videosu']);
  // Two viewers, although three people took part: the admin sent a control but no presence, and
  // controls don't make a viewer.
  expect((await admin.watchLive()).live).toMatchObject([{ conversation_id: team, title: 'bir.mp4', viewers: 2 }]);

  expect(await host.watchControl(team, { action: 'end' })).toBeNull();
  await expect(host.watchReact(team, '🔥')).rejects.toMatchObject({ status: 404 });
});

test('whoever waits in the conversation hears of every change', async () => {
  const { mert, zeynep } = server.people;
  const [host, guest] = [phoneOf(mert), phoneOf(zeynep)];
  const c = server.team;
  const { v, watch } = await guest.wait({ c });
  expect(watch).toBeNull();
  // Not awaited yet, as the start below is what answers it. The v says what this phone already
  // knows.
  const news = guest.wait({ c, v });
  await host.startWatch(c, LINK);
  const started = await news;
  expect(started.watch).toMatchObject({ is_host: false, version: 1 });
  const more = guest.wait({ c, v: started.v });
  await host.watchReact(c, '🔥');
  expect((await more).watch).toMatchObject({ version: 2, reactions: [{ emoji: '🔥', user_id: mert.id }] });
});

test('a room of a space has a session of its own, for those who may enter', async () => {
  const { mert, ayse, ece } = server.people;
  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  const host = phoneOf(mert);
  await host.startWatch(-room.id, LINK);
  // Starting counts the host as a viewer, hence 1 without a presence call.
  expect(await phoneOf(ayse).spaces.room(room.id)).toMatchObject({ watch: { title: 'YouTube videosu', viewers: 1 } });
  expect((await phoneOf(ayse).watch(-room.id)).watch).toMatchObject({ conversation_id: -room.id, can_control: false });
  await expect(phoneOf(ece).watch(-room.id)).rejects.toMatchObject({ status: 404 });
});

test('the session follows the server’s clock', () => {
  let now = 1_000_000;
  // Built directly, with a clock the test moves by hand, so that minutes pass without waiting.
  const rooms = new WatchRooms(server.world, () => now);
  const { mert, zeynep } = server.people;
  const place = { account: mert, key: server.team, admin: false };
  const act = (action: WatchAction) => rooms.control(place, action);
  rooms.start(place, 'https://film.mirelo.test/film.mp4', 'host');
  rooms.presence({ ...place, account: zeynep }, false);

  // A countdown lets everybody begin at the same moment, whatever is pressed meanwhile.
  expect(act({ action: 'play', countdown: true })).toMatchObject({ updated_ms: now + 3000, starts_at_ms: now + 3000 });
  // The start stays fixed at 1,003,000, which is now 2000 ms ahead, and changing the rate keeps
  // it.
  now += 1000;
  expect(act({ action: 'rate', rate: 2 })).toMatchObject({ position: 0, updated_ms: now + 2000 });
  now += 12_000;
  expect(act({ action: 'meta', duration: 60 })).toMatchObject({ duration: 60, updated_ms: now - 10_000 });
  // The clock is at 1,023,000, so 20 seconds have played at rate 2, which makes position 40.
  now += 10_000;
  expect(act({ action: 'pause' })).toMatchObject({ position: 40, viewers: [{ id: mert.id }, { id: zeynep.id }] });
  act({ action: 'play' });

  // Nobody was heard of for a minute, and the film is over.
  now += 61_000;
  // 61 seconds more at rate 2 would lead to 40 + 122 = 162, past the duration of 60, so the
  // position stops there. Both viewers were last heard of 84 seconds ago.
  expect(rooms.view(place)).toMatchObject({ state: 'ended', position: 60, viewers: [] });
  expect(act({ action: 'seek', position: 5 })).toMatchObject({ state: 'paused', position: 5 });
});
