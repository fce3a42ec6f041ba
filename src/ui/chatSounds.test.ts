/*
 * Checks the chat sounds against mocked haptics and a mocked player factory, and then the WAV
 * files themselves. Each start() loads fresh modules, so throttle times, players and the failure
 * flag begin anew, while the stored setting outlives it. Fake timers drive both Date.now and the
 * delayed steps of the reward haptics.
 */
import { readFileSync } from 'node:fs';

/**
 * Jest hoists jest.mock above these constants and lets its factories use outer variables only if
 * their names begin with "mock". The factories run at the first require in start(), when the
 * constants are set.
 */
const mockHaptics = { impact: jest.fn(), notice: jest.fn(), selectionTick: jest.fn() };
const mockCreate = jest.fn();
jest.mock('@/platform/haptics', () => mockHaptics);
jest.mock('@/platform/shortSounds', () => ({ createShortSound: mockCreate }));

const { impact, notice, selectionTick } = mockHaptics;
const restart = jest.fn();

/** A fresh start of the app. */
function start() {
  // Both modules are required after one reset and so share one effectsSetting: setFxEnabled then
  // acts on the playChatSound returned beside it.
  jest.resetModules();
  return {
    ...(require('./chatSounds') as typeof import('./chatSounds')),
    ...(require('./effectsSetting') as typeof import('./effectsSetting')),
  };
}

beforeEach(() => {
  // The clock starts far above 0 because a sound not yet played counts as played at 0: at time 0
  // the first 'receive' would fall within its own gap of 1200 ms.
  jest.useFakeTimers({ now: 1_000_000 });
  jest.clearAllMocks();
  mockCreate.mockReturnValue({ restart });
});

test('a burst of messages is felt each time and heard once in 1200 ms', () => {
  const { playChatSound } = start();
  // Dropped requests do not put the next sound off.
  for (const ms of [0, 700, 499, 1, 1199]) {
    jest.advanceTimersByTime(ms);
    playChatSound('receive');
  }
  expect(impact).toHaveBeenCalledTimes(5);
  // The calls fall at 0, 700, 1199, 1200 and 2399 ms. Sounds start at 0 and 1200; the last call
  // comes 1199 ms after the second sound, 1 ms too early.
  expect(restart).toHaveBeenCalledTimes(2);
  expect(mockCreate).toHaveBeenCalledTimes(1);
});

test('with effects off only the recording cues are left', () => {
  const { playChatSound, preloadSfx, setFxEnabled, fx } = start();
  setFxEnabled(false);
  preloadSfx();
  playChatSound('send');
  playChatSound('error');
  fx.reward();
  // Would fire the later reward steps if any had been scheduled.
  jest.runAllTimers();
  expect([mockCreate, impact, notice].map((spy) => spy.mock.calls)).toEqual([[], [], []]);
  playChatSound('record_start');
  playChatSound('record_stop');
  playChatSound('voice_finish');
  expect(impact).toHaveBeenCalledWith('medium');
  expect(notice).toHaveBeenCalledWith('success');
  expect(selectionTick).toHaveBeenCalled();
  expect(start().fxEnabled()).toBe(false);
  // Also puts the stored setting back for the tests below.
  setFxEnabled(true);
  expect(start().fxEnabled()).toBe(true);
});

test('a phone that cannot make one sound stays silent until the next start, and keeps its haptics', () => {
  const { playChatSound } = start();
  mockCreate.mockImplementationOnce(() => {
    throw new Error('no audio');
  });
  playChatSound('send');
  playChatSound('welcome');
  // The failure on 'send' sets the flag, so 'welcome' does not even try to create a player. It has
  // no haptic either, hence the single impact.
  expect(mockCreate).toHaveBeenCalledTimes(1);
  expect(impact).toHaveBeenCalledTimes(1);
  start().playChatSound('send');
  expect(restart).toHaveBeenCalledTimes(1);
});

test('a new reward pattern takes the place of the one under way', () => {
  const { fx } = start();
  fx.reward();
  jest.advanceTimersByTime(100);
  fx.reward();
  jest.runAllTimers();
  // The first reward gives impacts at 0 and 90 ms. The second, at 100, cancels the notice due at
  // 210 and adds two impacts and a notice of its own.
  expect(impact).toHaveBeenCalledTimes(4);
  expect(notice).toHaveBeenCalledTimes(1);
});

test.each(['send', 'receive', 'reward', 'error', 'tap', 'welcome'])('%s.wav is short, and ends in silence', (name) => {
  const file = readFileSync(`${__dirname}/sfx/${name}.wav`);
  // Skips the 44 bytes of a plain WAV header. The slice copies the samples to offset 0, since an
  // Int16Array cannot start at an odd offset and a Buffer may lie anywhere in its memory. The
  // sample rate stands at byte 24 of the header.
  const samples = new Int16Array(file.buffer.slice(file.byteOffset + 44, file.byteOffset + file.length));
  expect(samples.length / file.readUInt32LE(24)).toBeLessThan(0.6);
  expect(Math.max(...samples)).toBeLessThan(0.65 * 32_768);
  expect(Math.abs(samples.at(-1)!)).toBeLessThan(8);
});
