/*
 * Checks the branch choice, the inbox query and the read mark of a pushed notification against the
 * real session store, branch store and query cache; only the API and the route parameters are
 * mocked. Those stores live at module level, so each test starts from the reset in `beforeEach`.
 * The tests then change a store or rerender a hook and look at what reached the API mock, the
 * storage or the cache. The last test holds answers back, to settle requests in an order of its
 * own.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import { useLocalSearchParams } from 'expo-router';
import type { ReactNode } from 'react';
import { getApi } from '@/api/apiFactory';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { withinSession } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { getJSON } from '@/api/storage';
import { useBizBranch, useBranches, useForgetForeignBranch, useInbox, useMarkPushNotificationRead } from './bizHooks';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));
jest.mock('expo-router', () => ({ useLocalSearchParams: jest.fn() }));

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
const me = { user: { id: 1, platform_owner: false }, tenant: {}, permissions: { reports: true }, modules: {} };

beforeEach(() => {
  queryClient.clear();
  useSession.setState({ token: 'x', me: me as unknown as Me, tenantOverride: null, tenantCard: null });
  // Goes through `setBranch` rather than `setState`, because that also removes the stored copy,
  // which would otherwise carry over to the next test.
  useBizBranch.getState().setBranch(null);
});

test('the branch choice stays until the tenant changes', () => {
  const { setBranch } = useBizBranch.getState();
  setBranch(3);
  // Replacing the account record leaves `tenantOverride` alone, so the store's subscriber returns
  // early and keeps branch 3.
  useSession.getState().setMe(null);
  expect(useBizBranch.getState().branch).toBe(3);
  expect(getJSON('home.branch', null)).toBe(3);
  // Each value differs from the one before, starting from null, so each round is a real change.
  // The last one, from 8 back to null, must reset the branch as well.
  for (const tenant of [5, 8, null]) {
    setBranch(3);
    useSession.getState().setTenantOverride(tenant);
    expect(useBizBranch.getState().branch).toBeNull();
    expect(getJSON('home.branch', null)).toBeNull();
  }
});

test('a branch of somebody else’s business is let go once the branch list is there', async () => {
  useBizBranch.getState().setBranch(77);
  const branches = jest.fn().mockResolvedValue({ branches: [{ id: 3, name: 'Çarşı', code: '' }], can_switch: false });
  jest.mocked(getApi).mockReturnValue({ branches } as never);
  renderHook(() => useForgetForeignBranch(useBranches().data), { wrapper });
  // While the list is still loading, its data are undefined and no branch counts as foreign, so 77
  // has to survive the first render.
  expect(useBizBranch.getState().branch).toBe(77);
  await waitFor(() => expect(useBizBranch.getState().branch).toBeNull());
});

test('the inbox is asked for the selected branch, and never for who has none', async () => {
  const inbox = jest.fn().mockResolvedValue({ generated_at: '', total: 0, items: [] });
  jest.mocked(getApi).mockReturnValue({ inbox } as never);
  useSession.setState({ me: null });
  renderHook(() => useInbox(), { wrapper });
  // This changes the query key to branch 3, but without an account the query is disabled and must
  // send nothing.
  act(() => useBizBranch.getState().setBranch(3));
  expect(inbox).not.toHaveBeenCalled();
  act(() => useSession.setState({ me: me as unknown as Me }));
  await waitFor(() => expect(inbox).toHaveBeenCalledWith(3));
  await waitFor(() => expect(queryClient.getQueryData(['inbox', 3, null])).toMatchObject({ total: 0 }));
});

test('the notification behind a push is marked read once, and the badge follows', async () => {
  const readNotification = jest.fn().mockResolvedValue(4);
  jest.mocked(getApi).mockReturnValue({ readNotification } as never);
  const { rerender } = renderHook(
    ({ bildirim }: { bildirim?: string }) => {
      jest.mocked(useLocalSearchParams).mockReturnValue({ bildirim } as never);
      useMarkPushNotificationRead();
    },
    { initialProps: {} },
  );
  // '0' and '' become 0 and 'yok' becomes NaN, which the hook skips. The first '17' is sent; the
  // second equals the id kept in the hook's ref, which the empty value in between did not clear.
  // That leaves one call.
  for (const bildirim of ['0', 'yok', '17', '', '17']) rerender({ bildirim });
  expect(readNotification.mock.calls).toEqual([[17]]);
  await waitFor(() => expect(queryClient.getQueryData(['notifications-unread'])).toBe(4));
});

test('the badge keeps the newer count, and the next account gets none of the old one’s', async () => {
  const key = ['notifications-unread'];
  // Holds the resolvers in the order of the calls: 0 is the plain load of the count, 1 the first
  // read mark, 2 the read mark that is pending at sign-out.
  const answers: ((unread: number) => void)[] = [];
  const later = () => new Promise<number>((resolve) => answers.push(resolve));
  jest.mocked(getApi).mockReturnValue(withinSession({ readNotification: later }) as never);
  jest.mocked(useLocalSearchParams).mockReturnValue({ bildirim: '17' } as never);
  queryClient.setQueryData(key, 5);

  const look = queryClient.fetchQuery({ queryKey: key, queryFn: later, staleTime: 0 });
  renderHook(() => useMarkPushNotificationRead());
  // The later request answers first, with 4. The load that began before it then brings the
  // outdated 5, which must not replace the 4.
  await act(async () => answers[1]!(4));
  await act(async () => answers[0]!(5));
  await look;
  expect(queryClient.getQueryData(key)).toBe(4);

  // A fresh mount has its own ref, so the same id 17 is sent again.
  renderHook(() => useMarkPushNotificationRead());
  await useSession.getState().signOut();
  // Removes the 4 of the first half, so a value found at the end could only come from the late
  // answer 3.
  queryClient.clear();
  await act(async () => answers[2]!(3));
  expect(queryClient.getQueryData(key)).toBeUndefined();
});
