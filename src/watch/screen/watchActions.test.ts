/*
 * Tests the actions of the watch screen against a staged server, with a fake player whose position
 * and end the tests set by hand. Taps follow each other without waiting, so the later ones meet a
 * queue that has changed since their item was read. The last test covers the rights: what is
 * refused must not even reach the server.
 */
import { FILM, openStage, pass, SECOND_FILM, signOut, type WatchStage } from '@test/watchFixture';
import type { WatchQueueItem } from '@/api/records/watch';
import { fetchWatch, startWatch } from '../core/watchRequests';
import type { SyncedPlayerHandle } from '../player/SyncedPlayer';
import { sessionOf, watchActions } from './watchActions';

const THIRD_FILM = 'https://film.mirelo.test/ucuncu.mp4';

let stage: WatchStage;
let at: number;
let isOver: boolean;
/**
 * The methods read `at` and `isOver` when they are called, so a test moves the film by assigning
 * to them.
 */
const player = { current: { time: () => at, duration: () => 100, isOver: () => isOver } as SyncedPlayerHandle };
const actions = () => watchActions(stage.key, player);
const queue = () => sessionOf(stage.key)!.queue!;
const links = () => queue().map(({ url }) => url);

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  stage = openStage();
  at = 0;
  isOver = false;
});
afterEach(() => {
  signOut();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** The user's own session, with three films to come. */
async function openQueue(): Promise<[WatchQueueItem, WatchQueueItem, WatchQueueItem]> {
  await startWatch(stage.key, FILM);
  for (const url of [FILM, SECOND_FILM, THIRD_FILM]) stage.friendDoes({ action: 'queue_add', url });
  await pass(10);
  // Slow only from here on: the queue is filled first, and the taps of the tests then overlap with
  // requests under way.
  stage.way = { there: 200, back: 200 };
  return queue() as [WatchQueueItem, WatchQueueItem, WatchQueueItem];
}

test('the chosen films leave the queue, also when their places have changed', async () => {
  const [first, , third] = await openQueue();
  actions().removeFromQueue(first, 0, stage.me.id);
  // Once the first film is gone, the third stands at 1 and place 2 is empty, so it is found by
  // address and member. The repeated removal of the first then finds no match and sends nothing.
  actions().removeFromQueue(third, 2, stage.me.id);
  actions().removeFromQueue(first, 0, stage.me.id);
  await pass(3000);
  expect(links()).toEqual([SECOND_FILM]);
});

test.each([200, 6000])(
  'two taps go on to the next film once, also when the first one is on its way for %i ms',
  async (there) => {
    const [first] = await openQueue();
    stage.way = { there, back: 200 };
    actions().next(first);
    // After the first tap has taken effect, SECOND_FILM heads the queue. It is not the item
    // tapped, so the second tap does nothing.
    actions().next(first);
    await pass(20_000);
    expect(links()).toEqual([SECOND_FILM, THIRD_FILM]);
  },
);

test('a film that is over begins anew, also where the server does not know its length', async () => {
  await startWatch(stage.key, FILM);
  actions().toggle();
  at = 100;
  isOver = true;
  // The player's own `isOver` makes the start position 0, where its time would give 100.
  actions().toggle();
  expect(sessionOf(stage.key)).toMatchObject({ state: 'playing', position: 0 });
});

test('a skip stays within the film', async () => {
  await startWatch(stage.key, FILM);
  at = 97;
  // 97 + 10 = 107 is cut to 100 - 0.5 = 99.5. Below, 4 - 10 = -6 is raised to 0 by `seek`.
  actions().skip(10);
  expect(sessionOf(stage.key)?.position).toBe(99.5);
  at = 4;
  actions().skip(-10);
  expect(sessionOf(stage.key)?.position).toBe(0);
});

test('whoever may not control changes nothing, except for their own films', async () => {
  stage.rooms.start(stage.place(stage.friend), FILM, 'host');
  stage.rooms.control(stage.place(stage.me), { action: 'queue_add', url: SECOND_FILM });
  stage.friendDoes({ action: 'queue_add', url: THIRD_FILM });
  await fetchWatch(stage.key);
  const [mine, theirs] = queue() as [WatchQueueItem, WatchQueueItem];
  const { toggle, seek, setRate, setControl, countDown, next, removeFromQueue } = actions();
  toggle();
  seek(30);
  setRate(2);
  setControl('all');
  countDown();
  // This item heads the queue, so it is the missing right alone that stops `next`.
  next(mine);
  removeFromQueue(theirs, 1, stage.me.id);
  removeFromQueue(mine, 0, stage.me.id);
  await pass(1000);
  expect(stage.asked.filter((question) => question.startsWith('watchControl'))).toEqual(['watchControl queue_remove']);
  expect(links()).toEqual([THIRD_FILM]);
});
