/*
 * Plays guests who move between tables against a fake room, with the real query cache, cart store
 * and toasts. A first read of a table leaves its order in the cache; the test then changes the
 * room, and the next read compares the two and may take the cart along. Room, cache, stores and
 * toast are shared, so they are reset before each test.
 */
import { ApiError } from '@/api/errors';
import type { TableAnswer, TableLine } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { addToCart } from './cartRules';
import { followCarts, readTable } from './guestsMoved';
import { cartKey, useWaiterCarts } from './waiterCarts';
import { waiterTableKey } from './waiterKeys';

const room: Record<string, TableLine[]> = {};
/**
 * A table that is not in the room answers 404, the one failure that counts as the table being
 * gone.
 */
const mockTable = async (code: string): Promise<TableAnswer> => {
  const lines = room[code];
  if (!lines) throw new ApiError('Masa bulunamadı.', 404);
  return { table: { code, lines } } as TableAnswer;
};
const list = () => ({
  branch: { id: 3, name: 'Moda' },
  shift_open: true,
  tables: Object.entries(room).map(([code, lines]) => ({ code, items: lines.length }) as never),
});
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ waiterTable: (code: string) => mockTable(code), waiterTables: async () => list() }),
}));

const line = (id: string, at: string | null = '2026-12-23T12:00:00Z') => ({ id, name: 'Çay', qty: 1, at }) as TableLine;
const placeOf = (code: string) => ({ tenant: null, branch: 3, code });
const keyOf = (code: string) => cartKey(null, 3, code);
const cake = { productId: '7', name: 'Kek', unit: 90, qty: 2, note: '', options: [], optionNames: [] };
const carts = () => Object.keys(useWaiterCarts.getState().carts);

/** What a waiter sees who has opened the table before, read the way a screen does it. */
const look = (code: string) => {
  // No stale time makes every look read the room again, and without retries a refused move rejects
  // at once.
  const place = placeOf(code);
  const queryKey = waiterTableKey(null, 3, code);
  return queryClient.fetchQuery({ queryKey, queryFn: () => readTable(place), staleTime: 0, retry: false });
};

beforeEach(async () => {
  queryClient.clear();
  useToast.getState().hide();
  for (const code of Object.keys(room)) delete room[code];
  Object.assign(room, { A1: [line('a')], A2: [], A3: [line('c')] });
  useWaiterCarts.setState({ carts: {}, orders: {} });
  // Must come before the room changes: with no cached order there is nothing to miss, and the cart
  // would never move.
  await look('A1');
  useWaiterCarts.getState().set(keyOf('A1'), (cart) => addToCart(cart, cake));
});
afterAll(() => queryClient.clear());

// The last column is how the toast's body starts. Undefined stands for no body at all, as the
// slice then keeps the whole text.
test.each<[string, () => void, string, string | undefined]>([
  ['to an empty table', () => Object.assign(room, { A1: [], A2: [line('a')] }), 'A2', 'Göndermediğiniz'],
  ['to other guests', () => Object.assign(room, { A1: [], A3: [line('c'), line('a')] }), 'A3', 'Göndermediğiniz'],
  ['and others sit there now', () => Object.assign(room, { A1: [line('n')], A2: [line('a')] }), 'A2', 'A1 masasında'],
  ['nowhere: more was ordered', () => Object.assign(room, { A1: [line('a'), line('b')] }), 'A1', undefined],
  ['nowhere: they have paid', () => Object.assign(room, { A1: [] }), 'A1', undefined],
  [
    'nowhere: another table only has a line of the same number',
    () => Object.assign(room, { A1: [], A3: [line('a', null)] }),
    'A1',
    undefined,
  ],
])('the cart follows guests who have moved %s', async (_, move, code, told) => {
  move();
  await look('A1');
  expect(carts()).toEqual([keyOf(code)]);
  expect(useToast.getState().current?.body?.slice(0, told?.length)).toBe(told);
});

test('a cart whose table was put together with another is found from the list of tables', async () => {
  delete room.A1;
  room.A3!.push(line('a'));
  followCarts(list(), placeOf(''));
  // The reads are started without being awaited, so the test lets their promises settle first.
  await new Promise((done) => setTimeout(done));
  expect(carts()).toEqual([keyOf('A3')]);
});

test('a cart waits for its order to arrive before it moves', async () => {
  const { setOrders } = useWaiterCarts.getState();
  setOrders(keyOf('A1'), () => [{ uuid: 'u', lines: [], state: 'sending' }]);
  Object.assign(room, { A1: [], A2: [line('a')] });
  // The failed read leaves the old order in the cache, which is why the same look succeeds once
  // nothing is being sent.
  await expect(look('A1')).rejects.toThrow();
  expect(carts()).toEqual([keyOf('A1')]);
  setOrders(keyOf('A1'), () => []);
  await look('A1');
  expect(carts()).toEqual([keyOf('A2')]);
});
