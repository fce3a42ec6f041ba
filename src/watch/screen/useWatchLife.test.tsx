/*
 * Tests the three hooks that tie a watch screen to its session: loading and polling, the mini
 * player, and leaving at the end. Each test renders one hook against a fresh stage on fake time.
 * It then changes focus, path or session and rerenders, because the mocked focus is a plain
 * variable that triggers no render by itself.
 */
import { FILM, openStage, pass, signOut, type WatchStage } from '@test/watchFixture';
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import { PathInFront } from '@/services/screenInFront';
import { useToast } from '@/services/toastStore';
import { controlWatch, fetchWatch, startWatch } from '../core/watchRequests';
import { setMini, useWatch } from '../core/watchStore';
import { useFilmAway, useSessionEnd, useWatchLife } from './useWatchLife';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
let mockFocused = true;
const mockBack = jest.fn();
jest.mock('expo-router', () => ({
  router: { canGoBack: () => true, back: () => mockBack() },
  useIsFocused: () => mockFocused,
}));

let stage: WatchStage;
beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  stage = openStage();
  mockFocused = true;
  mockBack.mockClear();
  useToast.getState().hide();
});
afterEach(() => {
  cleanup();
  signOut();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('the end of a session closes its own screen, not the call in front of it', async () => {
  await startWatch(stage.key, FILM);
  const { rerender } = renderHook(() => useSessionEnd(stage.key));
  mockFocused = false;
  rerender();
  // The session ends while the screen is out of focus, so the effect holds back. Regaining focus
  // runs it again, and `hasSeen` is still true.
  await act(() => controlWatch(stage.key, 'end'));
  expect(mockBack).not.toHaveBeenCalled();
  mockFocused = true;
  rerender();
  expect(mockBack).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current?.title).toBe('Birlikte İzle sona erdi');
});

test('a screen that has seen no session stays, and so does one whose user signs out', async () => {
  const { rerender } = renderHook(() => useSessionEnd(stage.key));
  await act(() => fetchWatch(stage.key));
  expect(mockBack).not.toHaveBeenCalled();
  await act(() => startWatch(stage.key, FILM));
  // The hook has seen a session by now, so losing it would be enough to leave if the effect did
  // not ask for `loaded` as well.
  act(signOut);
  rerender();
  expect(mockBack).not.toHaveBeenCalled();
});

test('a screen of no conversation learns that there can be no film', async () => {
  stage.refusals.watch = [new ApiError('Sohbet bulunamadı.', 404)];
  const { result } = renderHook(() => useWatchLife(-99));
  // Undefined means that no answer has come yet; null would already say that a film is possible.
  expect(result.current).toBeUndefined();
  await act(() => pass(10));
  expect(result.current).toBe('Sohbet bulunamadı.');
});

test("a room's screen finds a session that somebody starts later, and leaves the mini player alone", async () => {
  const room = -7;
  const { rerender } = renderHook(() => useWatchLife(room));
  await act(() => pass(10));
  stage.rooms.start(stage.place(stage.friend, room), FILM, 'host');
  act(() => setMini(room));
  rerender();
  // One full ROOM_POLL_MS, so that the interval asks for the session at least once.
  await act(() => pass(12_000));
  expect(useWatch.getState()).toMatchObject({ mini: room, convs: { [room]: { session: { url: FILM } } } });
});

test('the film goes along to a screen that opens over its own, but not into a call or beside another film', () => {
  let path = `/izle/${stage.key}`;
  const wrapper = ({ children }: { children: ReactNode }) => <PathInFront value={path}>{children}</PathInFront>;
  const { result, rerender } = renderHook(() => useFilmAway(stage.key), { wrapper });
  const after = (next: string) => {
    path = next;
    mockFocused = next === `/izle/${stage.key}`;
    rerender();
    return [result.current, useWatch.getState().mini];
  };
  // Each pair holds the hook's result and the store's mini player. A call gives false, since it
  // does not count as being away. Another film gives true with null: the screen is covered, but
  // its film does not go along.
  expect(after('/sohbet/12')).toEqual([true, stage.key]);
  expect(after(`/izle/${stage.key}`)).toEqual([false, null]);
  expect(after('/arama/3')).toEqual([false, null]);
  expect(after('/grup-arama/3')).toEqual([false, null]);
  expect(after('/izle/99')).toEqual([true, null]);
});
