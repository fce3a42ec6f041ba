/*
 * Checks the texts, result rows, precision options and pick handling of `placeKit`. All of it runs
 * without a screen; the router is mocked because `pickPlace` pushes a route.
 */
import type { CommunityPlace } from '@/api/records/community';
import {
  asksPrecision,
  distanceLabel,
  finishPlacePick,
  pickPlace,
  placeAddress,
  placeRows,
  precisionOptions,
} from './placeKit';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

// Zero is a known distance, null is not. 1150 gives 1,1 because 1.15 is stored slightly below its
// value, while 1.25 is exact and rounds up. 9999 is still under the limit for one decimal, hence
// "10,0 km".
test.each([
  [null, ''],
  [0, '0 m'],
  [999, '999 m'],
  [1000, '1,0 km'],
  [1150, '1,1 km'],
  [1250, '1,3 km'],
  [9999, '10,0 km'],
  [16_500, '17 km'],
])('%s metres read "%s"', (metres, label) => expect(distanceLabel(metres)).toBe(label));

test('an address names nothing twice', () => {
  expect(placeAddress({ name: 'Gümbet', district: 'Bodrum', city: 'Bodrum' })).toBe('Bodrum');
  expect(placeAddress({ name: 'İzmir', city: 'İzmir' })).toBe('');
});

test('sections follow the order of the results', () => {
  // All results share one `ref`, so only the index can keep their keys apart. The missing section
  // counts as `places`, which puts results 1 and 2 under one heading, and the last result gets its
  // heading a second time.
  const results = ['mirelo', undefined, 'places', 'mirelo'].map((section, index) => ({
    name: String(index),
    ref: 'aynı',
    section,
  }));
  const rows = placeRows(results as CommunityPlace[]);
  expect(rows.map((row) => ('place' in row ? row.place.name : row.heading))).toEqual([
    'Mirelo’daki işletmeler',
    '0',
    'Yerler',
    '1',
    '2',
    'Mirelo’daki işletmeler',
    '3',
  ]);
  expect(new Set(rows.map(({ key }) => key)).size).toBe(rows.length);
});

const cafe: CommunityPlace = { name: 'Kafe', district: 'Moda', city: 'İstanbul' };

// Null means that the user is not asked. The city is not asked about because its name equals its
// `city`, which leaves nothing coarser to tell.
test.each<[string, CommunityPlace, string[] | null]>([
  ['a café', cafe, ['Tam yer: Kafe', 'Yalnızca semt: Moda, İstanbul', 'Yalnızca şehir: İstanbul']],
  ['a business on Mirelo', { ...cafe, mirelo: { verified: false } }, null],
  [
    'a district',
    { name: 'Kadıköy', group: 'district', city: 'İstanbul' },
    ['Kadıköy: Bu bölge', 'Yalnızca şehir: İstanbul'],
  ],
  ['a city', { name: 'İzmir', group: 'city', city: 'İzmir' }, null],
  ['a place without an address', { name: 'Sokak' }, null],
])('%s offers what can be told of it', (_, place, options) => {
  expect(asksPrecision(place)).toBe(options !== null);
  if (options) expect(precisionOptions(place).map(({ title, subtitle }) => `${title}: ${subtitle}`)).toEqual(options);
});

test('a second pick answers the first one', async () => {
  const first = pickPlace();
  const second = pickPlace();
  expect(await first).toBeNull();
  // Only the first answer counts: it clears the stored resolver, so the null after it reaches
  // nobody.
  finishPlacePick({ place: cafe, precision: 'city' });
  finishPlacePick(null);
  expect(await second).toEqual({ place: cafe, precision: 'city' });
});
