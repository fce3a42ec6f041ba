/*
 * Checks when the film and the poster start, pause and end, using fake timers and haptic calls as
 * signs of the film's progress. Each test renders the intro, moves time with pass and releases the
 * start with markSplashDone. What matters throughout is that onDone comes once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { AppState, type AppStateStatus } from 'react-native';
import * as haptics from '@/platform/haptics';
import { markSplashDone, useOpening } from '../opening';
import { CinematicIntro } from './CinematicIntro';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

/**
 * The listener the component registers, caught by the spy below so that a test can send the app to
 * the background.
 */
let changeAppState: (state: AppStateStatus) => void;
const onDone = jest.fn();
let impact: jest.SpyInstance;

// The opening store outlives a test, so splashDone is reset; otherwise the next film would start
// at once.
beforeEach(() => {
  jest.useFakeTimers();
  onDone.mockClear();
  useOpening.setState({ splashDone: false });
  impact = jest.spyOn(haptics, 'impact').mockClear();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    changeAppState = listener as typeof changeAppState;
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

/**
 * Wrapped in act so that state changes made by timers are rendered before the next check.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test('the film waits for the start-up animation, stops in the background and goes on from there', () => {
  render(<CinematicIntro mode="full" onDone={onDone} />);
  pass(10_000);
  expect(impact).not.toHaveBeenCalled();
  act(markSplashDone);
  pass(3000);
  expect(impact).toHaveBeenCalledTimes(1);
  act(() => changeAppState('background'));
  // A minute away must not count. The second hit is due between 4600 and 4700 ms of playing time,
  // and 3000 had passed before the pause, so it comes after another 1600 to 1700.
  pass(60_000);
  expect(impact).toHaveBeenCalledTimes(1);
  act(() => changeAppState('active'));
  pass(1600);
  expect(impact).toHaveBeenCalledTimes(1);
  pass(100);
  expect(impact).toHaveBeenCalledTimes(2);
  pass(700);
  expect(onDone).not.toHaveBeenCalled();
  pass(300);
  expect(onDone).toHaveBeenCalledTimes(1);
  pass(10_000);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test.each(['full', 'static'] as const)('"%s" is skipped once, also when no frame comes', (mode) => {
  // The callback is never called, so the ending has to arrive without a frame.
  jest.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  render(<CinematicIntro mode={mode} onDone={onDone} />);
  const button = screen.getByRole('button', { name: 'Tanıtım filmini atla' });
  fireEvent.click(button);
  fireEvent.click(button);
  pass(50);
  act(markSplashDone);
  // Long enough for the whole film or poster, to show that its normal end doesn't call onDone
  // again after the skip.
  pass(20_000);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('the poster stands for 2600 ms after the start-up animation', () => {
  render(<CinematicIntro mode="static" onDone={onDone} />);
  pass(10_000);
  act(markSplashDone);
  pass(2599);
  expect(onDone).not.toHaveBeenCalled();
  // The 60 ms leave room for the ending to follow a little after the 2600.
  pass(60);
  expect(onDone).toHaveBeenCalledTimes(1);
});
