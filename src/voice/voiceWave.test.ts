import { playerBars, pseudoWave } from './voiceWave';

test('levels become thirty bars, each the mean of its part', () => {
  const bars = playerBars({ id: 1, size: 0, waveform: Array.from({ length: 60 }, (_, i) => (i % 2 ? 255 : 51)) });
  expect(bars).toHaveLength(30);
  for (const bar of bars) expect(bar).toBeCloseTo(0.6);
  expect(playerBars({ id: 1, size: 0, waveform: Array(30).fill(0) })[0]).toBe(0.08);
  expect(playerBars({ id: 1, size: 0, waveform: Array(60).fill(0) })[0]).toBe(0.12);
});

test('with few levels the other bars stay low', () => {
  const bars = playerBars({ id: 1, size: 0, waveform: Array(10).fill(255) });
  expect([bars.filter((bar) => bar === 1).length, bars.filter((bar) => bar === 0.2).length]).toEqual([10, 20]);
});

test('a message without levels draws the same wave every time', () => {
  const wave = pseudoWave(42);
  expect(playerBars({ id: 42, size: 9, waveform: null })).toEqual(wave);
  expect(playerBars({ id: 0, size: 42 })).toEqual(wave);
  expect(pseudoWave(43)).not.toEqual(wave);
  expect(wave).toHaveLength(30);
  expect(Math.min(...wave)).toBeGreaterThanOrEqual(0.15);
  expect(Math.max(...wave)).toBeLessThanOrEqual(1);
});
