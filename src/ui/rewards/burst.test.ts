/*
 * Pins down the numbers behind the reward bursts: the random generator, the particles made from a
 * seed, their motion over time and the choice of a badge to celebrate. Expected values are
 * literals, so a change in the order or number of random draws shows up as a failure.
 */
import { type BurstKind, burstDuration, clampCount, makeParticles, particleAt, pickCelebration, rng } from './burst';

test('the generator gives the known draws, also for seeds beyond 31 bits', () => {
  const first = rng(0);
  expect([first(), first(), first()]).toEqual([0.26642920868471265, 0.0003297457005828619, 0.2232720274478197]);
  // 4294967295 becomes -1 as a signed 32-bit integer, and the generator works on from there.
  const high = rng(4294967295);
  expect([high(), high()]).toEqual([0.8964226141106337, 0.189478256739676]);
});

// The second of three particles: it shows that each one takes exactly its own draws, in order.
const SECOND: Record<BurstKind, object> = {
  confetti: {
    color: '#7c4dff',
    vx: expect.closeTo(-304.979708, 5),
    vy: expect.closeTo(-351.500811, 5),
    x0: expect.closeTo(8.229019, 5),
    y0: 0,
    size: 8,
    delay: 32,
    life: 1699,
    sway: expect.closeTo(7.059466, 5),
    g: 900,
    shape: 'square',
  },
  hearts: {
    color: '#fb7185',
    vx: expect.closeTo(-29.192554, 5),
    vy: expect.closeTo(-84.834613, 5),
    x0: expect.closeTo(-5.34146, 5),
    y0: 0,
    size: 9,
    delay: 50,
    life: 722,
    sway: expect.closeTo(5.081544, 5),
    g: -40,
    shape: 'heart',
  },
  sparkle: {
    color: '#ffffff',
    vx: expect.closeTo(-61.023906, 5),
    vy: expect.closeTo(78.115583, 5),
    x0: 0,
    y0: 0,
    size: 10,
    delay: 16,
    life: 688,
    sway: 0,
    g: 0,
    shape: 'spark',
  },
};

test.each(Object.keys(SECOND) as BurstKind[])('a seed always gives the same %s', (kind) => {
  expect(makeParticles(kind, 3, 20260101)[1]).toEqual(SECOND[kind]);
});

test('the number of particles is whole and at most 40', () => {
  // Halves round up, so 2.5 gives 3; infinity counts as invalid and gives 0, not 40.
  expect([2.5, -3, 41, Number.NaN, Number.POSITIVE_INFINITY].map(clampCount)).toEqual([3, 0, 40, 0, 0]);
  expect(makeParticles('confetti', 100, 1)).toHaveLength(40);
  expect(burstDuration(makeParticles('confetti', 0, 1))).toBe(0);
});

test('a particle waits, flies on the grid, fades in four steps and is gone', () => {
  // Twelve steps of a life of one second.
  const spark = { vx: 100, vy: 0, g: 0, x0: 0, y0: 0, size: 8, color: '', delay: 50, life: 1000, sway: 0 };
  // Half a step is added so that rounding down lands clearly in the wanted step. Step 1 asks for
  // 175 ms, which is 125 after the delay and rounds down to 83.3, so x is 8.3 and snaps to 8.
  const at = (step: number) => particleAt({ ...spark, shape: 'spark' }, 50 + (step + 0.5) * (1000 / 12));
  const gone = { x: 0, y: 0, o: 0, s: 0 };
  expect(particleAt({ ...spark, shape: 'spark' }, 49)).toEqual(gone);
  expect([0, 1, 5, 6, 7].map(at)).toEqual([
    { x: 0, y: 0, o: 1, s: 1 },
    { x: 8, y: 0, o: 1, s: 1 },
    { x: 42, y: 0, o: 1, s: 1 },
    { x: 50, y: 0, o: 1, s: 0.5 },
    { x: 58, y: 0, o: 1, s: 0.5 },
  ]);
  // Step 8 is two thirds of the life, just past the 0.65 where the fade begins.
  expect([8, 9, 10, 11].map((step) => at(step).o)).toEqual([0.75, 0.5, 0.25, 0]);
  expect(at(12)).toEqual(gone);
});

test.each([
  ['nothing on record', null, ['epic'], null],
  ['no candidates', [], [], null],
  ['the first of the rarest', [], ['rare', 'epic', 'epic'], 1],
  ['unknown rarities are common', [], ['common', 'mythic'], 0],
  ['seen ones are out', ['1'], ['rare', 'epic', 'common'], 0],
] as const)('picks a badge to celebrate: %s', (_, seen, rarities, picked) => {
  // Keys are the indexes as text, so the seen key '1' takes out the epic badge in the last case.
  const candidates = rarities.map((rarity, i) => ({ key: String(i), rarity }));
  expect(pickCelebration(seen, candidates)).toBe(picked === null ? null : candidates[picked]);
});
