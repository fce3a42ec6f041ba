import { getJSON, kv, setJSON } from '@/api/storage';
import { reward } from '../rewards/rewardBursts';
import { celebrateBadge, celebrateNewBadges } from './badgeCelebration';

jest.mock('../rewards/rewardBursts', () => ({ reward: jest.fn() }));
jest.mock('../chatSounds', () => ({ playChatSound: jest.fn() }));

const KEY = 'fx.badges.celebrated.v1';
const burst = jest.mocked(reward);

beforeEach(() => {
  kv.remove(KEY);
  burst.mockClear();
});

const show = (...badges: [key: string, rarity?: string][]) =>
  celebrateNewBadges(
    badges.map(([key, rarity]) => ({ key, rarity })),
    ({ key }) => `Rozet ${key}`,
  );

test('the first list on a phone is recorded, not celebrated', () => {
  expect(show()).toBeNull();
  expect(kv.getString(KEY)).toBeUndefined();
  expect(show(['veteran:3', 'epic'], ['beta:0'])).toBeNull();
  expect(burst).not.toHaveBeenCalled();
  expect(getJSON(KEY, null)).toEqual(['veteran:3', 'beta:0']);
});

test('the rarest new badge is celebrated once, and all are recorded', () => {
  setJSON(KEY, []);
  expect(show(['a:0', 'common'], ['b:0', 'epic'], ['c:0', 'epic'])).toMatchObject({ key: 'b:0' });
  expect(burst.mock.calls).toEqual([
    [{ kind: 'confetti', count: 32, title: 'YENİ ROZET!', subtitle: 'Rozet b:0', tint: '#e879f9' }],
  ]);
  expect(show(['a:0', 'common'], ['b:0', 'epic'], ['c:0', 'epic'])).toBeNull();
  expect(getJSON(KEY, null)).toEqual(['a:0', 'b:0', 'c:0']);
});

test.each([
  ['veteran', null],
  ['veteran:2', 'veteran:3'],
])('with %s on record, the screen that shows veteran:3 celebrates %s', (recorded, celebrated) => {
  setJSON(KEY, [recorded]);
  expect(show(['veteran:3'])?.key ?? null).toBe(celebrated);
});

test('a badge from a notice is recorded by its key and has the common effect', () => {
  celebrateBadge('Üç yıl', { key: 'veteran' });
  celebrateBadge('Yeni rozet');
  expect(burst.mock.calls.map(([request]) => request)).toEqual([
    { kind: 'sparkle', count: 14, title: 'YENİ ROZET!', subtitle: 'Üç yıl', tint: '#ffffff' },
    { kind: 'sparkle', count: 14, title: 'YENİ ROZET!', subtitle: 'Yeni rozet', tint: '#ffffff' },
  ]);
  expect(getJSON(KEY, null)).toEqual(['veteran']);
});

test('the record keeps the last 300', () => {
  setJSON(
    KEY,
    Array.from({ length: 300 }, (_, i) => `old${i}`),
  );
  celebrateBadge('', { key: 'new' });
  celebrateBadge('', { key: 'old5' });
  const kept = getJSON<string[]>(KEY, []);
  expect([kept.length, kept[0], kept.at(-1)]).toEqual([300, 'old1', 'new']);
});
