/*
 * Checks the pure rules for merging sessions, showing actions early and picking reactions, and
 * then the small helpers. Most tests vary one playing session by spreading it, so its numbers are
 * the base of the expected values. `toBe` is used where the very same object must come back, and
 * `toMatchObject` where only the named fields matter.
 */
import { message } from '@test/chatFixtures';
import type { WatchAction, WatchReaction, WatchSession } from '@/api/records/watch';
import {
  applyOptimistic,
  extrapolate,
  latestOtherId,
  mergeSession,
  pickReactions,
  playbackKey,
  rateLabel,
  supportsRate,
  watchAllowedKind,
} from './watchRules';

/**
 * At rate 1 from second 10, this session stands at second 15 when the server's time is 105_000.
 */
const session: WatchSession = {
  id: 3,
  version: 6,
  conversation_id: 5,
  status: 'active',
  video_id: 'aaaaaaaaaaa',
  title: 'Film',
  state: 'playing',
  position: 10,
  rate: 1,
  updated_ms: 100_000,
  server_ms: 100_000,
  control: 'host',
  host: { id: 1, name: 'Ayşe' },
  is_host: true,
  can_control: true,
  viewers: [],
  reactions: [],
};

test('a late answer changes nothing, one of the same version brings people but no playback', () => {
  const newer = { ...session, version: 7, position: 90 };
  expect(mergeSession(session, newer)).toBe(newer);
  expect(mergeSession(newer, session)).toBe(newer);
  const viewers = [{ id: 2, name: 'Mert', avatar: null }];
  // Both have version 6, so the viewers are taken over while state and position stay. The incoming
  // one has no duration, which must not wipe out the known 60.
  const same = mergeSession({ ...session, duration: 60 }, { ...session, position: 99, state: 'paused', viewers });
  expect(same).toMatchObject({ state: 'playing', position: 10, duration: 60, viewers });
  // Versions compare only within one id: another session wins even with a lower version.
  const another = { ...session, id: 4, version: 1 };
  expect(mergeSession(session, another)).toBe(another);
  expect(mergeSession(session, null)).toBeNull();
});

test('a session without a provider plays the same as one of YouTube', () => {
  expect(playbackKey({ ...session, provider: 'youtube' })).toBe(playbackKey(session));
  expect(playbackKey({ ...session, updated_ms: 1 })).not.toBe(playbackKey(session));
});

test.each<[WatchAction, Partial<WatchSession>]>([
  [{ action: 'pause' }, { state: 'paused', position: 15, updated_ms: 105_000 }],
  [
    { action: 'pause', position: 14 },
    { state: 'paused', position: 14 },
  ],
  [
    { action: 'play', position: 2, countdown: true },
    { updated_ms: 108_000, starts_at_ms: 108_000, position: 2 },
  ],
  [{ action: 'play' }, { updated_ms: 105_000, starts_at_ms: null, position: 15 }],
  [
    { action: 'seek', position: -4 },
    { state: 'playing', position: 0, updated_ms: 105_000 },
  ],
  [
    { action: 'rate', rate: 0 },
    { rate: 1, position: 15, updated_ms: 105_000 },
  ],
  [
    { action: 'control', control: 'all' },
    { control: 'all', updated_ms: 100_000 },
  ],
  [{ action: 'next' }, session],
])('%j shows at once', (action, changes) => {
  // The version stays 6, so the server's answer with a higher one still replaces what is shown
  // early. The countdown moves the start 3 s ahead, to 108_000, and `next` gives the session back
  // unchanged, as its film is not known here.
  expect(applyOptimistic(session, action, 105_000)).toMatchObject({ version: 6, ...changes });
});

test('a search in an ended film leaves it paused there', () => {
  const ended = { ...session, state: 'ended' as const };
  expect(applyOptimistic(ended, { action: 'seek', position: 5 }, 0)).toMatchObject({ state: 'paused', position: 5 });
});

const reaction = (id: string, fields: Partial<WatchReaction> = {}): WatchReaction => ({
  ...{ id, user_id: 1, emoji: '🔥', at_ms: 50_000 },
  ...fields,
});

test('each reaction floats once, the user’s own ones not again when the server sends them', () => {
  // The first two each swallow one reaction with the same emoji, here a and b. The third is 10 s
  // old at 50_000, beyond the 8 s that an echo waits, so it holds nothing back and d floats.
  const echoes = [
    { emoji: '🔥', at: 49_000 },
    { emoji: '🔥', at: 49_500 },
    { emoji: '😂', at: 40_000 },
  ];
  const reactions = [
    ...['a', 'b', 'c'].map((id) => reaction(id)),
    reaction('d', { emoji: '😂' }),
    reaction('e', { user_id: 2 }),
    reaction('old', { user_id: 2, at_ms: 43_500 }),
    reaction('known', { user_id: 2 }),
  ];
  const news = pickReactions(reactions, ['known'], echoes, 1, 50_000);
  expect(news.fresh.map(({ id }) => id)).toEqual(['c', 'd', 'e']);
  expect(news.echoes).toEqual([]);
  // With no echoes left, only the list of seen ids keeps all seven from floating again.
  expect(pickReactions(reactions, news.seen, [], 1, 50_000).fresh).toEqual([]);
});

test('the small rules', () => {
  expect(['direct', 'group_x', 'support', 'self', undefined].map(watchAllowedKind)).toEqual(
    [true, true, false, false, false], // biome-ignore format: one line for the five
  );
  // The nearest quarter to 1.05 is 0.05 away, more than the tolerance of 0.011, so such a player
  // cannot be nudged.
  const quarters = [0.25, 0.5, 0.75, 1, 1.25];
  expect([supportsRate(quarters, 1.05), supportsRate([1, 1.05], 1.05), supportsRate(null, 1)]).toEqual([
    false,
    true,
    false,
  ]);
  expect([1, 0.75, 1.5, 2].map(rateLabel)).toEqual(['Normal', '0,75×', '1,5×', '2×']);
  // Two seconds at rate 1.5 add 3. A report dated after now adds nothing instead of going
  // backwards.
  expect([extrapolate(10, 1000, 3000, true, 1.5), extrapolate(10, 3000, 1000, true, 1)]).toEqual([13, 10]);
  expect(extrapolate(10, 1000, 3000, false, 1)).toBe(10);
  const mine = message(9, { user_id: 1 });
  // The search runs from the end and passes over the user's own message, the unsent one and the
  // system's, down to 4.
  const others = [message(4), message(5, { type: 'system' }), message(6, { pending: 'sending' })];
  expect([latestOtherId([...others, mine], 1), latestOtherId([mine], 1), latestOtherId(null, 1)]).toEqual([4, 0, 0]);
});
