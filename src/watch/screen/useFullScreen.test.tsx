/*
 * Runs useFullScreen on Jest's clock to check when the controls disappear, and that going back
 * closes full screen first.
 */
import { act, renderHook } from '@testing-library/react';
import { closeTopOverlay } from '@/services/overlayStack';
import { useFullScreen } from './useFullScreen';

// The hook asks the router for focus; no navigator is mounted here, so the answer is fixed.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// Holding at 3000 ms cancels the timer of 3500, and letting go starts a full new one: still shown
// after 3400, gone after 3600.
test('the controls hide by themselves, but not under the finger that moves the film', () => {
  const { result } = renderHook(() => useFullScreen(true));
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  act(() => result.current.enter());
  wait(3000);
  act(() => result.current.hold(true));
  wait(10_000);
  expect(result.current.hasControls).toBe(true);
  act(() => result.current.hold(false));
  wait(3400);
  expect(result.current.hasControls).toBe(true);
  wait(200);
  expect(result.current.hasControls).toBe(false);
});

// The last false shows that leaving has also taken the overlay off the stack.
test('the back button leaves full screen first, and only then the film', () => {
  const { result } = renderHook(() => useFullScreen(true));
  expect(closeTopOverlay()).toBe(false);
  act(() => result.current.enter());
  act(() => void closeTopOverlay());
  expect(result.current.isFull).toBe(false);
  expect(closeTopOverlay()).toBe(false);
});
