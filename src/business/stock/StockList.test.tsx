import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import type { StockItem, StockPage } from '@/api/records/operations';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '../core/bizHooks';
import StockList from './StockList';

const mockStock = jest.fn();
const mockCount = jest.fn(() => new Promise(() => {}));
const mockBranches = { branches: [1, 2].map((id) => ({ id, name: `Şube ${id}`, code: '' })), can_switch: true };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ stock: mockStock, stockCount: mockCount, branches: async () => mockBranches }),
}));
jest.mock('expo-router', () => ({ router: {}, useLocalSearchParams: () => ({}) }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/platform/list', () => ({
  List: ({ data, renderItem }: { data: StockItem[]; renderItem(row: { item: StockItem }): ReactNode }) =>
    data.map((item) => <div key={item.id}>{renderItem({ item })}</div>),
}));

const shelf = (branch: number, quantity: number): StockPage => ({
  branch: { id: branch, name: `Şube ${branch}` },
  counts: { all: 1, low: 0, out: 0, alert: 0 },
  items: [
    { id: 100, name: 'Somon', category: null, unit: 'kg', quantity, min: 0, tracked: false, status: 'ok' } as StockItem,
  ],
  next_cursor: null,
});
const press = (text: string) => act(async () => fireEvent.click(screen.getByText(text)));

test('a count belongs to the branch whose shelf was tapped, though another branch arrives meanwhile', async () => {
  const permissions = { stock: true, stock_write: true };
  useSession.setState({ token: 'x', me: { user: { id: 1 }, tenant: {}, permissions, modules: {} } as unknown as Me });
  useBizBranch.setState({ branch: 1 });
  mockStock.mockResolvedValueOnce(shelf(1, 5));
  render(
    <QueryClientProvider client={queryClient}>
      <StockList />
    </QueryClientProvider>,
  );
  await screen.findByText('5 kg');

  let arrive!: (page: StockPage) => void;
  mockStock.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  act(() => useBizBranch.setState({ branch: 2 }));
  await press('Say');
  arrive(shelf(2, 40));
  await screen.findByText('40 kg');
  await press('7');
  await press('Kaydet');
  expect(mockCount).toHaveBeenCalledWith(100, { branch: 1, quantity: 7 });
});
