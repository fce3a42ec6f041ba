import { act, renderHook } from '@testing-library/react';
import type { TableAnswer, TableLine } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { addToCart } from '../core/cartRules';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { waiterTableKey } from '../core/waiterKeys';
import { useSendOrder } from './useSendOrder';

const mockOrder = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ waiterOrder: mockOrder }) }));
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

const CART = cartKey(null, null, 'A1');
const tableWith = (...ids: string[]): TableAnswer =>
  ({
    table: {
      code: 'A1',
      lines: ids.map((text) => {
        const [name, at] = text.split(' ');
        return { id: name, name, at } as TableLine;
      }),
    },
  }) as TableAnswer;

afterEach(() => queryClient.clear());

// The till moves guests and closes bills without telling the phones.
test.each<[string, string[], string[], boolean]>([
  ['nothing had been ordered', [], ['tost'], false],
  ['the guests are still there', ['çay', 'kek'], ['kek', 'tost'], false],
  ['the earlier order is gone', ['çay', 'kek'], ['tost'], true],
  ['the same has been ordered anew', ['tost 12:00'], ['tost 14:00'], true],
])('an order goes out without a look at its table, and its answer tells when %s', async (_, before, after, told) => {
  queryClient.setQueryData(waiterTableKey(null, null, 'A1'), tableWith(...before));
  mockOrder.mockResolvedValue(tableWith(...after));
  const line = { productId: 'tost', name: 'tost', unit: 10, qty: 1, note: '', options: [], optionNames: [] };
  useWaiterCarts.getState().set(CART, (cart) => addToCart(cart, line));
  const { result } = renderHook(() => useSendOrder('A1', undefined));
  await act(async () => result.current.send());
  const { title, body } = useToast.getState().current!;
  expect([title, body?.startsWith('A1 masasındaki eski siparişler artık yok.') ?? false]).toEqual([
    'Mutfağa gönderildi · 1 ürün',
    told,
  ]);
});
