import { act, renderHook } from '@testing-library/react';
import type { TableAnswer } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { addToCart } from '../core/cartRules';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { useSendOrder } from './useSendOrder';

const mockRead = jest.fn();
const mockOrder = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ waiterTable: mockRead, waiterOrder: mockOrder }) }));
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

const CART = cartKey(null, null, 'A1');
const add = (productId: string) =>
  useWaiterCarts
    .getState()
    .set(CART, (cart) =>
      addToCart(cart, { productId, name: productId, unit: 10, qty: 1, note: '', options: [], optionNames: [] }),
    );

test('a dish that is tapped after its order was sent waits for the next one', async () => {
  const answer = { table: { code: 'A1', lines: [] } } as unknown as TableAnswer;
  let look = (_: TableAnswer) => {};
  mockRead.mockResolvedValue(answer).mockReturnValueOnce(new Promise((resolve) => (look = resolve)));
  mockOrder.mockResolvedValue(answer);
  const { result } = renderHook(() => useSendOrder('A1', undefined));

  add('çay');
  await act(async () => result.current.send());
  add('tost');
  await act(async () => look(answer));
  expect(mockOrder.mock.calls.map(([, lines]) => lines)).toEqual([[{ productId: 'çay', qty: 1 }]]);
  expect(useWaiterCarts.getState().carts[CART]?.map(({ productId }) => productId)).toEqual(['tost']);
  queryClient.clear();
});
