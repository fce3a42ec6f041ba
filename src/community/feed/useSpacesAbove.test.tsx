/*
 * Drives the hook with fake timers and a spaces request that resolves only when the test says so.
 * The first part answers before the one-second limit, the second after it, and the loop then tries
 * each mix of scroll position and focus.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { queryClient } from '@/api/serverCache';
import { useSpacesAbove } from './useSpacesAbove';

/**
 * Set anew by each request, so it resolves the latest one.
 */
let answer: () => void;
const mockList = () => new Promise((resolve) => (answer = () => resolve({ spaces: [], templates: [] })));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: { list: () => mockList() } }) }));
let mockInFront = true;
jest.mock('expo-router', () => ({ useIsFocused: () => mockInFront }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

let isAtTop = true;
const show = () =>
  renderHook(() => useSpacesAbove(isAtTop), {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  });
const after = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('posts wait for the spaces above them, but not long; late ones stand there at the next visit', async () => {
  const quick = show();
  await after(400);
  expect(quick.result.current).toBeUndefined();
  answer();
  await after(10);
  expect(quick.result.current).toBe(true);

  // Empties the cache so that the second hook has to ask again instead of finding the first
  // answer.
  queryClient.clear();
  const slow = show();
  await after(900);
  expect(slow.result.current).toBeUndefined();
  // 900 + 200 = 1100 ms, past the limit of 1000.
  await after(200);
  expect(slow.result.current).toBe(false);
  answer();
  await after(10);
  expect(slow.result.current).toBe(false);
  // Whoever has read further finds the same posts.
  for (isAtTop of [false, true]) {
    // Leaves the screen and comes back; the late spaces appear only in the round that is at the
    // top.
    for (mockInFront of [false, true]) slow.rerender();
    expect(slow.result.current).toBe(isAtTop);
  }
});
