/*
 * Renders the stock list and the item screen against a mocked API and checks which branch they
 * show and write to. Quantities differ by branch, so the text on screen tells whose data it is.
 * The tests share the app's query client, its stores and the mocked route address, which the setup
 * resets before each one. Several of them change the branch while a request or a sheet is still
 * open, so the order of their steps is what they test.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import type { ReactElement, ReactNode } from 'react';
import type { StockItem, StockItemDetail, StockPage } from '@/api/records/operations';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '../core/bizHooks';
import StockDetail from './StockDetail';
import StockList from './StockList';
import { stockBusyStore } from './stockBusy';
import { keepUnsaved } from './unsaved';

/**
 * The part of the list's props that the mock below reads; it ignores others, such as the empty
 * view.
 */
interface MockList {
  data: StockItem[];
  renderItem(row: { item: StockItem }): ReactNode;
  ListHeaderComponent?: ReactNode;
}

const mockStock = jest.fn();
const mockItem = jest.fn();
/**
 * Jest lifts jest.mock calls above the declarations and lets their factories use outer variables
 * only if the names begin with "mock". This one is read at each call, so a test can set the
 * address before it renders.
 */
let mockAddress: { id?: string; sube?: string } = {};
/**
 * Never settles, so a count stays under way: the tests look only at what was sent, and no answer
 * can change the screen afterwards.
 */
const mockCount = jest.fn(() => new Promise(() => {}));
const mockBranches = { branches: [1, 2].map((id) => ({ id, name: `Şube ${id}`, code: '' })), can_switch: true };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ stock: mockStock, stockItem: mockItem, stockCount: mockCount, branches: async () => mockBranches }),
}));
jest.mock('expo-router', () => ({ router: {}, useLocalSearchParams: () => mockAddress }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
// Draws the header and each row at once as plain elements. A virtualised list would need a
// measured layout, which the test DOM does not provide.
jest.mock('@/platform/list', () => ({
  List: ({ data, renderItem, ListHeaderComponent }: MockList) => (
    <>
      {ListHeaderComponent}
      {data.map((item) => (
        <div key={item.id}>{renderItem({ item })}</div>
      ))}
    </>
  ),
}));

/**
 * A page with a single item, always id 100, so only branch and quantity set two shelves apart.
 */
const shelf = (branch: number, quantity: number): StockPage => ({
  branch: { id: branch, name: `Şube ${branch}` },
  counts: { all: 1, low: 0, out: 0, alert: 0 },
  items: [
    { id: 100, name: 'Somon', category: null, unit: 'kg', quantity, min: 0, tracked: false, status: 'ok' } as StockItem,
  ],
  next_cursor: null,
});
/**
 * The quantity is five times the branch id: branch 1 shows 5 kg and branch 2 shows 10 kg.
 */
const record = (branch: number): StockItemDetail => {
  const { items, ...page } = shelf(branch, branch * 5);
  return { branch: page.branch!, item: items[0]!, movements: [], can: { count: true, move: true } };
};
/**
 * The async act lets promises and state updates set off by the press settle before the test goes
 * on.
 */
const press = (text: string) => act(async () => fireEvent.click(screen.getByText(text)));
/**
 * Uses the client the app itself exports, so its cache outlives a test and has to be cleared in
 * the setup.
 */
const open = (page: ReactElement) => render(<QueryClientProvider client={queryClient}>{page}</QueryClientProvider>);

// The stores live at module level and would carry over. clearAllMocks forgets calls but keeps
// implementations, so mockCount stays pending and each test sets the answers it needs.
beforeEach(() => {
  const permissions = { stock: true, stock_write: true };
  useSession.setState({ token: 'x', me: { user: { id: 1 }, tenant: {}, permissions, modules: {} } as unknown as Me });
  useBizBranch.setState({ branch: 1 });
  stockBusyStore.setState({ keys: {} });
  mockAddress = {};
  queryClient.clear();
  jest.clearAllMocks();
});

test('a count belongs to the branch whose shelf was tapped, though another branch arrives meanwhile', async () => {
  mockStock.mockResolvedValueOnce(shelf(1, 5));
  open(<StockList />);
  await screen.findByText('5 kg');

  // The promise's executor runs at once and fills `arrive` on the next line; TypeScript cannot see
  // that, hence the "!".
  let arrive!: (page: StockPage) => void;
  // Holds back branch 2's page, so that "Say" is pressed while branch 2 is selected but branch 1's
  // row is still on screen.
  mockStock.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  act(() => useBizBranch.setState({ branch: 2 }));
  await press('Say');
  arrive(shelf(2, 40));
  await screen.findByText('40 kg');
  await press('7');
  await press('Kaydet');
  // Branch 1, though branch 2's shelf had arrived before the quantity was typed.
  expect(mockCount).toHaveBeenCalledWith(100, { branch: 1, quantity: 7 });
});

test('a count that was begun on an item’s screen belongs to the branch that was shown then', async () => {
  mockAddress = { id: '100' };
  mockItem.mockImplementation(async (_, branch: number) => record(branch));
  open(<StockDetail />);
  await screen.findByText('Sayım yap');
  await press('Sayım yap');
  expect(screen.getByText('Şube 1 · Şu an: 5 kg')).toBeTruthy();
  await press('4');
  // Another branch comes on screen beneath the open sheet.
  act(() => useBizBranch.getState().setBranch(2));
  await screen.findByRole('button', { name: 'Şube: Şube 2. Değiştir' });
  await press('Kaydet');
  expect(mockCount).toHaveBeenCalledWith(100, { branch: 1, quantity: 4 });
});

test('a sheet tells beside its keypad that what is being entered again has arrived after all', async () => {
  mockAddress = { id: '100' };
  mockItem.mockImplementation(async () => record(1));
  // `look` decides from a fresh record whether the write got through: 5 kg in stock plus the 5
  // that came in makes 10. The first record still has 5, so the entry counts as unsaved.
  keepUnsaved(1, 100, { op: 'in', quantity: 5, look: ({ item }) => item.quantity === 10 });
  open(<StockDetail />);
  await screen.findByText('Giriş');
  await press('Giriş');
  // On the item's card, and beside the keypad.
  expect(screen.getAllByText('Giriş kaydedilemedi: 5 kg')).toHaveLength(2);
  // Still branch 1, but with the item of record(2), whose quantity is 10. That is what `look`
  // waits for, so the refetch turns the note from failed to saved.
  mockItem.mockImplementation(async () => ({ ...record(1), item: record(2).item }));
  await act(() => queryClient.refetchQueries({ type: 'active' }));
  await screen.findByText('Giriş kaydedildi: 5 kg');
});

test('a link shows another branch until one is picked, though it be the one that was selected all along', async () => {
  mockAddress = { sube: '2' };
  mockStock.mockImplementation(async ({ branch }: { branch: number }) => shelf(branch, branch * 5));
  open(<StockList />);
  await screen.findByText('10 kg');
  // The setup has already selected branch 1, so the stored value does not change. The act of
  // picking alone must end the link's hold.
  act(() => useBizBranch.getState().setBranch(1));
  await screen.findByText('5 kg');
});

test('a branch that another account has left selected does not end the link’s', async () => {
  mockAddress = { sube: '2' };
  // 77 is not among the mocked branches 1 and 2, so the selection must fall back to null without
  // counting as a pick.
  useBizBranch.setState({ branch: 77 });
  mockStock.mockImplementation(async ({ branch }: { branch: number }) => shelf(branch, branch * 5));
  open(<StockList />);
  await waitFor(() => expect(useBizBranch.getState().branch).toBeNull());
  await screen.findByText('10 kg');
  // Exactly one request, for the link's branch: the list must never have asked for 77 or for no
  // branch.
  expect(mockStock.mock.calls.map(([{ branch }]) => branch)).toEqual([2]);
});
