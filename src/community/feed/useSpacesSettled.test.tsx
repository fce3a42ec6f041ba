/*
 * Checks with fake timers that the hook turns true on an early answer, and also without one after
 * a second. The request's promise is resolved by hand, which lets the slow case stay open to the
 * end.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { queryClient } from '@/api/serverCache';
import { useSpacesSettled } from './useSpacesSettled';

let answer: () => void;
const mockList = () => new Promise((resolve) => (answer = () => resolve({ spaces: [], templates: [] })));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: { list: () => mockList() } }) }));
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  // The client is shared by the tests of this module, so its cached answers have to go.
  queryClient.clear();
  jest.useRealTimers();
});

const show = () =>
  renderHook(useSpacesSettled, {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  }).result;

test('posts wait for the spaces above them, but not long', async () => {
  const quick = show();
  await act(() => jest.advanceTimersByTimeAsync(400));
  expect(quick.current).toBe(false);
  answer();
  await act(() => jest.advanceTimersByTimeAsync(10));
  expect(quick.current).toBe(true);

  // A cached answer would settle the second hook at once.
  queryClient.clear();
  const slow = show();
  await act(() => jest.advanceTimersByTimeAsync(900));
  expect(slow.current).toBe(false);
  // Brings the wait to 1100 ms, past the limit of 1000, with the request still unanswered.
  await act(() => jest.advanceTimersByTimeAsync(200));
  expect(slow.current).toBe(true);
});
