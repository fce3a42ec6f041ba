import { QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { TeamNotifications } from '@/account/notifications/TeamNotifications';
import Bildirimlerim from '@/account/reports/Bildirimlerim';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import IsletmeSec from '@/business/home/IsletmeSec';
import ZRaporlari from '@/business/reports/ZRaporlari';

const mockPage = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({
    zReports: ({ cursor }: { cursor: string | null }) => mockPage(cursor),
    notifications: mockPage,
    myReports: mockPage,
    platformTenants: (_term: string, cursor: string | null) => mockPage(cursor),
    branches: async () => ({ branches: [], can_switch: false }),
  }),
}));
jest.mock('expo-router', () => ({
  router: {},
  useLocalSearchParams: () => ({}),
  useNavigation: () => ({}),
  useFocusEffect() {},
}));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

let mockReachEnd: (() => void) | undefined;
jest.mock('@/platform/list', () => ({
  List({ onEndReached, ListFooterComponent }: { onEndReached: () => void; ListFooterComponent: ReactNode }) {
    mockReachEnd = onEndReached;
    return ListFooterComponent;
  },
}));

const pageWith = (id: number, next: string | null) => {
  const rows = [{ id }];
  const lists = { z_reports: rows, tenants: rows, notifications: rows, reports: rows };
  return { ...lists, next_cursor: next, next_before: next };
};
const FIRST = pageWith(2, 'son');
const LAST = pageWith(1, null);
const cursors = () => mockPage.mock.calls.map(([cursor]) => cursor);
const refresh = () => act(() => queryClient.refetchQueries({ type: 'active' }));

describe.each([
  ['closings', ZRaporlari],
  ['tenants', IsletmeSec],
  ['notifications', TeamNotifications],
  ['reports', Bildirimlerim],
])('the list of %s', (_name, Screen) => {
  beforeEach(async () => {
    mockReachEnd = undefined;
    const permissions = { reports: true };
    useSession.setState({ me: { user: { id: 1 }, tenant: {}, permissions, modules: {} } as unknown as Me });
    queryClient.clear();
    mockPage.mockReset().mockImplementation(async (cursor) => (cursor ? LAST : FIRST));
    render(
      <QueryClientProvider client={queryClient}>
        <Screen />
      </QueryClientProvider>,
    );
    await waitFor(() => expect(mockReachEnd).toBeDefined());
  });

  test('goes on after a refresh during which its end was reached', async () => {
    let end = (_page: typeof FIRST) => {};
    mockPage.mockReturnValueOnce(new Promise((resolve) => (end = resolve)));
    const refreshed = refresh();
    act(mockReachEnd!);
    expect(cursors()).toEqual([null, null]);
    end(FIRST);
    await refreshed;
    await waitFor(() => expect(cursors()).toEqual([null, null, 'son']));
  });

  test('goes on by itself once its next page can be fetched', async () => {
    mockPage.mockRejectedValueOnce(new ApiError('Olmadı', 422));
    act(mockReachEnd!);
    await screen.findByText(/Olmadı|Devamı yüklenemedi/);
    expect(cursors()).toEqual([null, 'son']);
    await refresh();
    await waitFor(() => expect(cursors()).toEqual([null, 'son', null, 'son']));
  });
});
