/*
 * Tests that the splash ends by itself, and only once, when no animation frame ever arrives.
 */
import { act, render } from '@testing-library/react';
import { Splash } from './AnimatedSplash';
import { useOpening } from './opening';

beforeEach(() => {
  jest.useFakeTimers();
  useOpening.setState({ splashDone: false });
});

test.each([
  ['in full', false, 3120],
  ['as a still picture', true, 900],
])('%s it ends once, even when its clock stalls', (_name, reduced, total) => {
  // No frame ever comes, as in a hidden page.
  jest.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  const onFinish = jest.fn();
  render(<Splash reduced={reduced} onFinish={onFinish} />);
  // It is drawn once the screen beneath stands.
  act(() => jest.advanceTimersByTime(100));
  // The end may come 900 ms after the normal length at the latest. For 3120 that is 4020: at 4019
  // the splash still stands, and one millisecond later it is done.
  act(() => jest.advanceTimersByTime(total + 899));
  expect(useOpening.getState().splashDone).toBe(false);
  act(() => jest.advanceTimersByTime(1));
  expect(useOpening.getState().splashDone).toBe(true);
  act(() => jest.advanceTimersByTime(5000));
  expect(onFinish).toHaveBeenCalledTimes(1);
});
