/*
 * Runs the guard against the real overlay stack, with only the focus of the screen mocked.
 */
import { renderHook } from '@testing-library/react';
import { closeTopOverlay, hasOverlay } from '@/services/overlayStack';
import { useBackGuard } from './useBackGuard';

const mockScreen = { isFocused: true };
jest.mock('expo-router', () => ({ useIsFocused: () => mockScreen.isFocused }));

test('every press of the back button asks, unless nothing is at stake or a picker lies above', () => {
  const ask = jest.fn();
  const { rerender, unmount } = renderHook(({ isOn }) => useBackGuard(isOn, ask), { initialProps: { isOn: false } });
  expect(hasOverlay()).toBe(false);
  rerender({ isOn: true });
  // The second press finds a handler only because the first one put the entry back.
  closeTopOverlay();
  closeTopOverlay();
  expect(ask).toHaveBeenCalledTimes(2);
  // The mock is a plain object, so a change of focus counts from the next rerender on.
  mockScreen.isFocused = false;
  rerender({ isOn: true });
  expect(hasOverlay()).toBe(false);
  mockScreen.isFocused = true;
  rerender({ isOn: true });
  expect(hasOverlay()).toBe(true);
  unmount();
  expect(hasOverlay()).toBe(false);
});
