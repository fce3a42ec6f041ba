/*
 * Runs the store of live bursts against a fixed clock and a window of 400 by 800, and checks
 * throttling, default positions, the limit of three and the seeds.
 */
import { Dimensions } from 'react-native';
import { type Burst, dismissBurst, reward, useBursts } from './rewardBursts';

const START = 1767225600123;

const live = () => useBursts.getState().list;
const newest = (): Burst => live().at(-1)!;

beforeAll(() => {
  jest.useFakeTimers({ now: START });
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 400, height: 800, scale: 1, fontScale: 1 });
});

// One run of the app: ids and the confetti gap carry on from burst to burst.
test('confetti soon after confetti is a sparkle of its own size', () => {
  // Five seconds is within the gap of 8; exactly 8 is enough, as the sparkle in between did not
  // restart the gap. At 12 only 4 have passed since the last confetti.
  const shown = [0, 5, 8, 12].map((second) => {
    jest.setSystemTime(START + second * 1000);
    reward({ kind: 'confetti', count: 30 });
    const { kind, count, x, y } = newest();
    return [kind, count, x, y];
  });
  expect(shown).toEqual([
    ['confetti', 30, 200, 496],
    ['sparkle', 12, 200, 400],
    ['confetti', 30, 200, 496],
    ['sparkle', 12, 200, 400],
  ]);
});

test('hearts always come, and only the last three bursts live', () => {
  for (let i = 0; i < 10; i++) reward({ kind: 'hearts', x: 0, y: i });
  expect(live().map(({ kind, x, y }) => [kind, x, y])).toEqual([
    ['hearts', 0, 7],
    ['hearts', 0, 8],
    ['hearts', 0, 9],
  ]);
  dismissBurst(live()[1]!.id);
  // An id that is not in the list removes nothing.
  dismissBurst(-1);
  expect(live().map(({ y }) => y)).toEqual([7, 9]);
});

test('seeds are unsigned, and differ within one millisecond', () => {
  jest.setSystemTime(START);
  // A fresh copy of the module starts its ids at 1 again, which the seeds depend on.
  jest.isolateModules(() => {
    const fresh = require('./rewardBursts') as typeof import('./rewardBursts');
    fresh.reward({ kind: 'hearts' });
    fresh.reward({ kind: 'hearts' });
    expect(fresh.useBursts.getState().list.map(({ id, seed }) => [id, seed])).toEqual([
      [1, 3907899850],
      [2, 1253333785],
    ]);
  });
});
