/*
 * Renders the follow requests screen against a mocked API and follows one request from its answer
 * to its removal. The real query client and unread store are used, so the test sees the same cache
 * and count as the screen does. Pulling the list is done by calling the refresh handler that the
 * mocked list has caught.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useCommunityUnread } from '../core/communityStores';
import TakipIstekleri from './TakipIstekleri';

/**
 * Jest lifts the jest.mock calls above the imports and lets their factories use outer variables
 * whose names begin with "mock". getApi reads this object only when called, by which time it
 * exists.
 */
const mockApi = { followRequests: jest.fn(), acceptRequest: jest.fn(), declineRequest: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));
jest.mock('../core/communityGate', () => ({ CommunityGate: ({ children }: { children: unknown }) => children }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

interface MockList {
  data: object[];
  renderItem: (row: { item: object }) => ReactNode;
  refreshControl: { props: { onRefresh: () => Promise<void> } };
}
/** A browser cannot pull a list. */
let mockPull: () => Promise<void>;
// Draws all rows at once and keeps the latest refresh handler, so mockPull belongs to the last
// render.
jest.mock('@/platform/list', () => ({
  List({ data, renderItem, refreshControl }: MockList) {
    mockPull = refreshControl.props.onRefresh;
    return data.map((item) => renderItem({ item }));
  },
}));

const request = (id: number, name: string) => ({ id, user: { id, username: name, name }, created_at: '2026-01-01' });
/**
 * Counts the requests still open, as an answered row has no buttons. getAllByRole throws on none,
 * so this never gives 0.
 */
const rows = () => screen.getAllByRole('button', { name: 'Onayla' }).length;

test('an answered request is marked until the list has really been fetched anew', async () => {
  mockApi.followRequests.mockResolvedValue({ requests: [request(1, 'ece'), request(2, 'can')] });
  mockApi.acceptRequest.mockResolvedValue(1);
  render(
    <QueryClientProvider client={queryClient}>
      <TakipIstekleri />
    </QueryClientProvider>,
  );
  const buttons = await screen.findAllByRole('button', { name: 'Onayla' });
  await act(async () => fireEvent.click(buttons[0]!));
  expect(screen.getByText('Artık seni takip ediyor')).toBeTruthy();
  expect(rows()).toBe(1);
  // The count comes from the 1 that acceptRequest resolved with, not from counting rows.
  expect(useCommunityUnread.getState().requests).toBe(1);

  // A failed refresh must keep the mark, or the first row would offer its buttons again and the
  // count would be 2.
  mockApi.followRequests.mockRejectedValue(new ApiError('Olmadı', 422));
  await act(() => mockPull());
  expect(rows()).toBe(1);

  // Now the answered request is really missing from the answer, so its mark goes and only the
  // second row remains.
  mockApi.followRequests.mockResolvedValue({ requests: [request(2, 'can')] });
  await act(() => mockPull());
  expect(screen.queryByText('Artık seni takip ediyor')).toBeNull();
  expect(rows()).toBe(1);
});
