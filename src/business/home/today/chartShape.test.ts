import { area, chartFrame, hourAt, nowLabel, smooth } from './chartShape';

test('a soft line goes through all of its points', () => {
  const [a, b, c] = [
    { x: 0, y: 60 },
    { x: 30, y: 30 },
    { x: 60, y: 30 },
  ] as const;
  expect(smooth([a, b, c])).toBe('M0,60 C5,55 20,35 30,30 C40,25 55,30 60,30');
  expect(smooth([a])).toBe('M0,60');
  expect(smooth([])).toBe('');
  expect(area([a, b], 110)).toBe('M0,60 C5,55 25,35 30,30 L30,110 L0,110 Z');
  // Nothing lies under a single hour.
  expect(area([a], 110)).toBe('');
});

test('the label of the present stays inside the chart and off the forecast in its corner', () => {
  const frame = chartFrame(340, 1);
  expect(frame).toMatchObject({ height: 132, zero: 110 });
  expect(nowLabel(frame, { x: 10, y: 110 }, 60)).toEqual({ left: 0, top: 78, width: 60, height: 22 });
  expect(nowLabel(frame, { x: 330, y: 100 }, 60)).toMatchObject({ left: 280, top: 68 });
  expect(nowLabel(frame, { x: 330, y: 30 }, 60)).toMatchObject({ left: 220, top: 0 });
});

test.each([
  [-20, 0],
  [2, 0],
  [170, 12],
  [400, 23],
])('a finger at %d reads hour %d', (x, hour) => {
  expect(hourAt(chartFrame(340, 1), x, 24)).toBe(hour);
});
