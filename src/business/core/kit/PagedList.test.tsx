/*
 * Runs two paged screens against a real query cache and checks which cursors they ask for once the
 * end of the list is reached. Both API methods lead to `mockPage`, whose calls are the record that
 * `cursors` reads. The list is replaced by a stub that draws only the footer and stores its end
 * handler in `mockReachEnd`, so a test can reach the end without scrolling.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import IsletmeSec from '../../home/IsletmeSec';
import ZRaporlari from '../../reports/ZRaporlari';

/**
 * Jest lifts `jest.mock` above the other statements and lets its factories use outer variables
 * only if their names begin with "mock".
 */
const mockPage = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({
    zReports: ({ cursor }: { cursor: string | null }) => mockPage(cursor),
    platformTenants: (_term: string, cursor: string | null) => mockPage(cursor),
    branches: async () => ({ branches: [], can_switch: false }),
  }),
}));
jest.mock('expo-router', () => ({ router: {}, useLocalSearchParams: () => ({}), useNavigation: () => ({}) }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

let mockReachEnd: (() => void) | undefined;
jest.mock('@/platform/list', () => ({
  List({ onEndReached, ListFooterComponent }: { onEndReached: () => void; ListFooterComponent: ReactNode }) {
    mockReachEnd = onEndReached;
    return ListFooterComponent;
  },
}));

/**
 * A page carries the rows under both names, so one answer serves either screen.
 */
const FIRST = { z_reports: [{ id: 2 }], tenants: [{ id: 2 }], next_cursor: 'son' };
const LAST = { z_reports: [{ id: 1 }], tenants: [{ id: 1 }], next_cursor: null };
const cursors = () => mockPage.mock.calls.map(([cursor]) => cursor);
const refresh = () => act(() => queryClient.refetchQueries({ type: 'active' }));

describe.each([
  ['closings', ZRaporlari],
  ['tenants', IsletmeSec],
])('the list of %s', (_name, Screen) => {
  beforeEach(async () => {
    // Forgetting the handler of the test before makes the wait below end only when this test's
    // list has been drawn.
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
    // This answer is used up by the refresh, since the first page was already fetched in
    // `beforeEach`. It stays pending until `end` is called.
    mockPage.mockReturnValueOnce(new Promise((resolve) => (end = resolve)));
    const refreshed = refresh();
    act(mockReachEnd!);
    // The second null is the refresh. Reaching the end meanwhile asks for nothing yet; "son" must
    // follow later without a second call of the handler.
    expect(cursors()).toEqual([null, null]);
    end(FIRST);
    await refreshed;
    await waitFor(() => expect(cursors()).toEqual([null, null, 'son']));
  });

  test('goes on by itself once its next page can be fetched', async () => {
    // Only the next call fails; later ones get the pages set up in `beforeEach`.
    mockPage.mockRejectedValueOnce(new ApiError('Olmadı', 422));
    act(mockReachEnd!);
    await screen.findByText(/Olmadı|Devamı yüklenemedi/);
    expect(cursors()).toEqual([null, 'son']);
    await refresh();
    // In order: first page, failed next page, refreshed first page, and the next page again,
    // though the end was reached only once.
    await waitFor(() => expect(cursors()).toEqual([null, 'son', null, 'son']));
  });
});
