/*
 * Drives the card sheet as a user would, with a false server and false timers: choosing a kind,
 * typing a search, sharing with a note, closing and opening again. The search pause passes only
 * when a test moves the clock with `pass`. The share is settled by hand where its timing against
 * closing matters.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { CardSearchItem } from '@/api/records/chat';
import { useToast } from '@/services/toastStore';
import { CardSheet, type CardSheetProps } from './CardSheet';

const mockApi = { cardSearch: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/errors'),
  getApi: () => mockApi,
}));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

const milk: CardSearchItem = { kind: 'stock', ref_id: 7, title: 'Süt', subtitle: 'Merkez' };
const search = mockApi.cardSearch;

beforeEach(() => {
  jest.useFakeTimers();
  // An empty text and any beginning of 'süt' find the milk, among stock items alone; 'çay' finds
  // nothing.
  search
    .mockReset()
    .mockImplementation(async (kind: string, q: string) => (kind === 'stock' && 'süt'.startsWith(q) ? [milk] : []));
});
afterEach(() => jest.useRealTimers());

/**
 * Moves the clock and lets promises settle inside `act`, so that the drawing is up to date
 * afterwards.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

function sheet(props: Partial<CardSheetProps> = {}) {
  // A client for each sheet, so that results kept from one test do not spare another its search.
  const client = new QueryClient();
  const given = { open: true, onClose: jest.fn(), onShare: jest.fn(async () => {}), accent: '#7c4dff', ...props };
  const draw = (open: boolean) => (
    <QueryClientProvider client={client}>
      <CardSheet kinds={['receipt', 'stock']} {...given} open={open} />
    </QueryClientProvider>
  );
  const { rerender } = render(draw(true));
  return { ...given, setOpen: (open: boolean) => rerender(draw(open)) };
}

test('the offered kinds keep their own order, and a pause in typing sends one search', async () => {
  sheet();
  await pass(0);
  // The sheet was given the receipt first, yet the stock tab leads.
  expect(screen.getAllByRole('tab').map((tab) => tab.textContent)).toEqual(['Stok kalemi', 'Fiş / sipariş']);
  const field = screen.getByPlaceholderText('Ürün adı');
  // All three changes fall within one pause. The last has a space at its end, which is trimmed
  // before the search.
  for (const typed of ['s', 'sü', 'süt ']) fireEvent.change(field, { target: { value: typed } });
  await pass(300);
  expect(search.mock.calls).toEqual([
    ['stock', ''],
    ['stock', 'süt'],
  ]);
  fireEvent.change(field, { target: { value: 'çay' } });
  await pass(300);
  await pass(0);
  expect(screen.getByText('Stok kalemi bulunamadı.')).toBeTruthy();
});

test('a refused share keeps the note; a late answer leaves the next opening alone', async () => {
  // Each share overwrites this, so it settles the latest one.
  let answer = { resolve: () => {}, reject: (_: Error) => {} };
  const onShare = jest.fn(
    () =>
      new Promise<void>((resolve, reject) => {
        answer = { resolve, reject };
      }),
  );
  const { setOpen, onClose } = sheet({ onShare });
  await pass(0);
  fireEvent.click(screen.getByText('Süt'));
  fireEvent.change(screen.getByPlaceholderText('Not ekle (isteğe bağlı)'), { target: { value: 'Bitiyor' } });
  fireEvent.click(screen.getByRole('button', { name: 'Sohbette paylaş' }));
  await pass(0);
  expect(onShare).toHaveBeenCalledWith(milk, 'Bitiyor');
  answer.reject(new Error('Bu kayıt paylaşılamaz.'));
  await pass(0);
  expect(useToast.getState().current).toMatchObject({ title: 'Paylaşılamadı', body: 'Bu kayıt paylaşılamaz.' });
  expect(screen.getByDisplayValue('Bitiyor')).toBeTruthy();

  // The second share puts new functions into `answer`; the `resolve` below belongs to it and not
  // to the refused one.
  fireEvent.click(screen.getByRole('button', { name: 'Sohbette paylaş' }));
  await pass(0);
  fireEvent.click(screen.getByRole('button', { name: 'Kapat' }));
  expect(onClose).toHaveBeenCalledTimes(1);
  setOpen(false);
  setOpen(true);
  answer.resolve();
  await pass(0);
  // Still the one call from the button: the late success must not close the sheet that was opened
  // again.
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(screen.getByText('İşletme kartı')).toBeTruthy();
});
