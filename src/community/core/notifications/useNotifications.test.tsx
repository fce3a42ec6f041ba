/*
 * Tests when a visit to the notifications marks them as read and what that does to the unread
 * badge. Each visit mounts the hook, lets time pass and unmounts it, with the server's answers
 * faked. The query cache is shared by the visits within a test and emptied after it, so a later
 * visit meets what an earlier one has left there.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useCommunityUnread } from '../communityStores';
import { useNotifications } from './useNotifications';

/**
 * The name has to start with `mock`: Jest moves `jest.mock` above the other code and lets its
 * factory use only such outside variables.
 */
const mockApi = { notifications: jest.fn(), readNotifications: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  // The real session guard wraps the fake calls, because the last test changes the account while a
  // call is under way.
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession({ community: mockApi }),
}));

const pageWith = (unread: number) => async () => ({ notifications: [], unread });
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
const badge = () => useCommunityUnread.getState().n;

/** Looks at the list for a while, and tells how often it was marked as read. */
async function visit(unread: number | Error): Promise<number> {
  mockApi.readNotifications.mockClear();
  mockApi.notifications.mockImplementation(
    typeof unread === 'number' ? pageWith(unread) : () => Promise.reject(unread),
  );
  const { unmount } = renderHook(useNotifications, { wrapper });
  // Runs the timers due within 20 seconds and lets promises settle in between, so no real waiting
  // is needed.
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  unmount();
  return mockApi.readNotifications.mock.calls.length;
}

beforeEach(() => {
  jest.useFakeTimers();
  useSession.setState({ token: 'a' });
  // Starting from 4, a badge that still says 4 was not touched, while 1 can come from the answer
  // to the marking below.
  useCommunityUnread.getState().set({ n: 4 });
  mockApi.readNotifications.mockResolvedValue(1);
});
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

test('each visit marks what is new as read, also when the last visit found nothing', async () => {
  // The badge goes from 4 to 0 by loading alone. The second visit finds 3, marks once and takes
  // over the answer 1, although the cache still held the earlier 0.
  expect(await visit(0)).toBe(0);
  expect(badge()).toBe(0);
  expect(await visit(3)).toBe(1);
  expect(mockApi.readNotifications).toHaveBeenCalledWith();
  expect(badge()).toBe(1);
  expect(await visit(0)).toBe(0);
  expect(badge()).toBe(0);
});

test('without an answer the badge keeps its count', async () => {
  // Here the list itself fails to load, so nothing may be marked. Below, the list loads with 3 but
  // the marking fails, and the badge must stay at 4 rather than become 3.
  expect(await visit(new Error())).toBe(0);
  mockApi.readNotifications.mockRejectedValueOnce(new Error());
  expect(await visit(3)).toBe(1);
  expect(badge()).toBe(4);
});

test('an answer for the last account does not change the next one’s badge', async () => {
  // The account changes while the marking is under way: the next one signs in and gets the badge
  // 7, and only then does the answer 0 arrive. It must not replace the 7.
  mockApi.readNotifications.mockImplementation(async () => {
    await Promise.resolve();
    useSession.setState({ token: null });
    useSession.setState({ token: 'b' });
    useCommunityUnread.getState().set({ n: 7 });
    return 0;
  });
  await visit(3);
  expect(badge()).toBe(7);
});
