type FirstFrame = typeof import('./firstFrame');

let afterFirstFrame: FirstFrame['afterFirstFrame'];
const done: string[] = [];
const work = (name: string) => () => {
  done.push(name);
  return name;
};

beforeEach(() => {
  jest.useFakeTimers();
  jest.resetModules();
  const fresh: FirstFrame = require('./firstFrame');
  afterFirstFrame = fresh.afterFirstFrame;
  fresh.startDrawing();
  done.length = 0;
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test('what can wait leaves the first frame to the first screen, keeps its order, and later runs at once', async () => {
  const answer = afterFirstFrame(work('first'));
  void afterFirstFrame(work('second'));
  expect(done).toEqual([]);
  await jest.advanceTimersByTimeAsync(50);
  expect(done).toEqual(['first', 'second']);
  await expect(answer).resolves.toBe('first');
  void afterFirstFrame(work('later'));
  expect(done.at(-1)).toBe('later');
});

test('an app that is not on screen does its work without a frame', async () => {
  jest.spyOn(globalThis, 'requestAnimationFrame').mockReturnValue(0);
  void afterFirstFrame(work('first'));
  await jest.advanceTimersByTimeAsync(2000);
  expect(done).toEqual(['first']);
});
