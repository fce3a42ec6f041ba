import { ApiError } from '@/api/errors';
import type { OrderLine, TableAnswer } from '@/api/records/restaurant';
import { addToCart, type NewLine, stepLine } from '../core/cartRules';
import { useWaiterCarts } from '../core/waiterCarts';
import { sendCart, stateAfter } from './sendOrder';

const CART = '||A1';
const to = { cart: CART, code: 'A1', branch: null, menu: undefined };

/** A kitchen that takes an order once per key, behind a connection that may lose the answer. */
const kitchen = {
  orders: new Map<string, OrderLine[]>(),
  connection: [] as ('lost' | 'dead' | 'slow' | number)[],
  cooked: () => [...kitchen.orders.values()].flat().map(({ productId, qty }) => `${qty} ${productId}`),
};

const timeout = new ApiError('', 0, 'timeout');
const cut = new ApiError('', 0, 'network');

async function mockOrder(_code: string, lines: OrderLine[], key: string): Promise<TableAnswer> {
  const fault = kitchen.connection.shift();
  if (fault === 'dead') throw cut;
  if (typeof fault === 'number') throw new ApiError('', fault);
  if (!kitchen.orders.has(key)) kitchen.orders.set(key, lines);
  if (fault === 'lost') throw cut;
  if (fault === 'slow') throw timeout;
  return { table: {} } as TableAnswer;
}

jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ waiterOrder: mockOrder }) }));

const dish = (productId: string, qty = 1): NewLine => ({
  productId,
  name: productId,
  unit: 10,
  qty,
  note: '',
  options: [],
  optionNames: [],
});
const { set } = useWaiterCarts.getState();
const add = (productId: string, qty?: number) => set(CART, (cart) => addToCart(cart, dish(productId, qty)));
const step = (productId: string, by: 1 | -1) =>
  set(CART, (cart) => stepLine(cart, cart.find((line) => line.productId === productId)!.key, by));
const left = () => (useWaiterCarts.getState().carts[CART] ?? []).map(({ productId, qty }) => `${qty} ${productId}`);
const send = async (where = to) => {
  const sent = sendCart(where).catch(() => 'failed');
  await jest.advanceTimersByTimeAsync(10_000);
  return sent;
};

afterEach(() => jest.useRealTimers());
beforeEach(() => {
  jest.useFakeTimers();
  useWaiterCarts.setState({ carts: {}, orders: {} });
  kitchen.orders.clear();
  kitchen.connection = [];
});

test('a lost answer is asked for again, and the waiter hears that the order arrived', async () => {
  kitchen.connection = ['lost'];
  add('çay', 2);
  expect(await send()).toMatchObject({ count: 2 });
  expect([kitchen.cooked(), left()]).toEqual([['2 çay'], []]);
});

test.each<[string, () => void, string[]]>([
  ['as it was', () => {}, ['2 çay', '1 tost']],
  ['with more on it', () => [add('çay'), add('kek')], ['2 çay', '1 tost', '1 çay', '1 kek']],
  ['with less on it', () => [step('çay', -1), step('tost', -1)], ['2 çay', '1 tost']],
])('after no answer the cart goes out again %s, and nothing is cooked twice', async (_, change, cooked) => {
  kitchen.connection = ['slow', 'slow'];
  add('çay', 2);
  add('tost');
  expect(await send()).toBe('failed');
  expect(useWaiterCarts.getState().orders[CART]?.[0]?.state).toBe('unknown');
  change();
  await send();
  expect([kitchen.cooked(), left()]).toEqual([cooked, []]);
});

test('an order that never arrived goes out as the waiter has left it', async () => {
  kitchen.connection = ['dead', 'dead', 'dead'];
  add('çay', 2);
  add('tost');
  expect(await send()).toBe('failed');
  step('tost', -1);
  await send();
  expect(kitchen.cooked()).toEqual(['2 çay']);
});

test('a refused order keeps its key until the cart changes, and then goes out whole', async () => {
  kitchen.connection = [422, 422];
  add('çay');
  const keys = [];
  for (const change of [() => {}, () => add('tost')]) {
    await send();
    keys.push(useWaiterCarts.getState().orders[CART]?.[0]?.uuid);
    change();
  }
  await send();
  expect(keys[0]).toBe(keys[1]);
  expect(kitchen.orders.has(keys[0]!)).toBe(false);
  expect([...kitchen.orders.values()]).toHaveLength(1);
});

test('a new wish for the same dish is a new order', async () => {
  kitchen.connection = ['slow', 'slow'];
  add('çay');
  await send();
  step('çay', -1);
  add('çay');
  await send();
  expect(kitchen.cooked()).toEqual(['1 çay', '1 çay']);
});

test('what is added while an order is on its way stays in the cart', async () => {
  add('çay');
  const sent = send();
  add('çay');
  add('kek');
  await sent;
  expect([kitchen.cooked(), left()]).toEqual([['1 çay'], ['1 çay', '1 kek']]);
});

test('what is taken out of the cart while there is no line is not cooked', async () => {
  kitchen.connection = ['dead'];
  add('çay', 2);
  add('tost');
  const sent = send();
  step('tost', -1);
  expect([await sent, left()]).toEqual(['failed', ['2 çay']]);
  await send();
  expect(kitchen.cooked()).toEqual(['2 çay']);
});

test('two carts that meet at one table keep what may have been sent apart, and send it once', async () => {
  const OTHER = '||A2';
  const other = { ...to, cart: OTHER, code: 'A2' };
  for (const cart of [CART, OTHER]) set(cart, (lines) => addToCart(lines, dish('çay')));
  kitchen.connection = ['slow', 'slow', 'lost', 401];
  expect(await send()).toBe('failed');
  expect(await send(other)).toBe('failed');
  add('çay');
  add('kek');
  useWaiterCarts.getState().move(CART, OTHER, useWaiterCarts.getState().carts[CART]!);
  expect(useWaiterCarts.getState()).toMatchObject({ carts: { [OTHER]: expect.anything() }, orders: {} });
  expect(left()).toEqual([]);
  expect(await send(other)).toMatchObject({ count: 4 });
  expect(kitchen.cooked().sort()).toEqual(['1 kek', '1 çay', '1 çay', '1 çay'].sort());
  expect(useWaiterCarts.getState()).toMatchObject({ carts: {}, orders: {} });
});

test.each([
  [0, undefined, 'unknown'],
  [503, undefined, 'unknown'],
  [422, undefined, 'refused'],
  [429, undefined, 'refused'],
  [429, 'unknown', 'unknown'],
  [422, 'unknown', 'refused'],
  [404, 'unknown', 'unknown'],
] as const)('a failure with status %p after %p leaves an order %p', (status, before, after) => {
  expect(stateAfter(new ApiError('', status), before)).toBe(after);
});
