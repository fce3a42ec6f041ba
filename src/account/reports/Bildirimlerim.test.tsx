import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import Bildirimlerim from './Bildirimlerim';

const mockReports = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ myReports: mockReports }) }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

interface MockList {
  data: { id: number }[];
  renderItem: (row: { item: object }) => ReactNode;
  onEndReached: () => void;
  ListFooterComponent: ReactNode;
}
let mockReachEnd: () => void;
jest.mock('@/platform/list', () => ({
  List({ data, renderItem, onEndReached, ListFooterComponent }: MockList) {
    mockReachEnd = onEndReached;
    return (
      <>
        {data.map((item) => (
          <div key={item.id}>{renderItem({ item })}</div>
        ))}
        {ListFooterComponent}
      </>
    );
  },
}));

const page = (name: string, next_before: number | null) => ({
  reports: [{ id: next_before ?? 1, target: { id: 1, name }, created_at: '2026-01-01T10:00:00Z' }],
  next_before,
});
const reachEnd = () => act(async () => mockReachEnd());

test('at the end of the list, a failure is told there, and the reader asks again', async () => {
  mockReports.mockResolvedValueOnce(page('Ece', 7)).mockRejectedValueOnce(new ApiError('Olmadı', 422));
  render(
    <QueryClientProvider client={queryClient}>
      <Bildirimlerim />
    </QueryClientProvider>,
  );
  await screen.findByText('Ece');
  await reachEnd();
  await screen.findByText('Olmadı');
  await reachEnd();
  expect(mockReports).toHaveBeenCalledTimes(2);

  mockReports.mockResolvedValueOnce(page('Can', null));
  await act(async () => fireEvent.click(screen.getByText('Yeniden dene')));
  await screen.findByText('Can');
  expect(mockReports).toHaveBeenLastCalledWith(7);
  expect(screen.queryByText('Olmadı')).toBeNull();
});
