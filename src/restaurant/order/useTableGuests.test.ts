/*
 * Plays through a waiter's visits to table A1 and checks when the hook reports that the guests
 * have left, and which dishes count as written for them. A visit is opened with a cached table or
 * none, then gets fresh readings through show and cart changes through tap. What is remembered
 * between visits lies in the global store, so it outlives an unmount and is emptied before each
 * test. Where time matters, fake timers put the clock forward.
 */
import { act, renderHook } from '@testing-library/react';
import type { DiningTableDetail, TableLine } from '@/api/records/restaurant';
import { addToCart } from '../core/cartRules';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { useTableGuests } from './useTableGuests';

jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

const table = (since_min: number | null, ...dishes: string[]) =>
  ({
    status: since_min === null ? 'empty' : 'occupied',
    since_min,
    lines: dishes.map((name) => ({ id: name, name }) as TableLine),
  }) as DiningTableDetail;
const free = table(null);
const cartOf = (...dishes: string[]) =>
  dishes
    .map((name) => ({ productId: name, name, unit: 10, qty: 1, note: '', options: [], optionNames: [] }))
    .reduce(addToCart, []);

/** A table's screen, from its opening on. `show` gives what it tells when the waiter has dishes in hand, or has none. */
function open(cached?: DiningTableDetail, isWriting = false, lines = cartOf('su')) {
  // With readAt 0 the cached table is older than the opening of the screen, so the hook does not
  // remember its guests as present.
  let reading = { table: cached, readAt: 0, lines };
  const initialProps = { ...reading, isWriting };
  const { result, rerender, unmount } = renderHook((props) => useTableGuests('A1', props), { initialProps });
  // Counts as read at this moment. The result is taken after the hook's effect has run, so it
  // already reflects what the effect stored.
  const show = (now: DiningTableDetail, writes = true) => {
    reading = { ...reading, table: now, readAt: Date.now() };
    rerender({ ...reading, isWriting: writes });
    return result.current.haveLeft;
  };
  // Changes the cart without a new reading: table and readAt stay as they were, as when a dish is
  // tapped before the next answer arrives.
  const tap = (cart = lines) => {
    reading = { ...reading, lines: cart };
    rerender({ ...reading, isWriting: true });
  };
  const theirs = () => result.current.theirs.map(({ name }) => name);
  return { show, theirs, tap, unmount, answer: (to: 'stay' | 'accept') => act(() => void result.current[to]()) };
}

beforeEach(() => useWaiterCarts.setState({ carts: {}, orders: {}, guests: {} }));
afterEach(() => jest.useRealTimers());

test.each<[string, DiningTableDetail, DiningTableDetail, boolean]>([
  ['paid', table(40, 'çay'), free, true],
  ['been moved, and others sit there', table(40, 'çay'), table(70, 'kek'), true],
  ['been moved before their first order', table(5), free, true],
  ['been moved before their first order, and others came', table(5), table(1), true],
  ['changed tables with others before their first order', table(5), table(70, 'kek'), true],
  ['only ordered', table(5), table(6, 'çay'), false],
  ['only been entered at the till', free, table(0, 'çay'), false],
  ['sat down where a table was reserved', { ...free, status: 'reserved' }, free, false],
])('a waiter with dishes in hand is asked when the guests have %s', (_, before, now, asked) => {
  const { show } = open();
  // With nothing in hand nobody is remembered. The next call, with dishes, remembers the guests of
  // before, and the last one is compared with them.
  show(before, false);
  expect([show(before), show(now)]).toEqual([false, asked]);
});

test('on a slow line nobody is asked about the guests of an earlier visit, and these are remembered from then on', () => {
  const earlier = open();
  earlier.show(table(40, 'çay'), false);
  earlier.unmount();
  const { show, tap } = open(table(40, 'çay'));
  // Dishes are in hand now, but the table is only the cached one, so çay is not remembered. The
  // first fresh reading makes kek the guests of this cart, and their leaving is what is reported.
  tap();
  expect([show(table(2, 'kek')), show(free)]).toEqual([false, true]);
});

test.each<[string, string[], boolean, boolean, string[]]>([
  ['they order', ['çay', 'kek'], false, true, ['çay']],
  ['they order, and the rest is taken out by hand', ['kek'], false, false, ['kek']],
  ['everything was sent, and may have arrived', ['çay', 'kek'], true, true, ['çay', 'kek']],
])('on a slow line the next guests join a cart that was left behind: %s', (_, present, sent, asked, theirs) => {
  const earlier = open();
  earlier.show(table(40, 'tost'));
  earlier.unmount();
  pass(1);
  const cart = cartOf('çay', 'kek');
  // The screen finds only çay in the cart; kek joins it with the tap below. If çay is then taken
  // out, nothing is left of the earlier guests' dishes, and the new reading is remembered without
  // a question.
  const later = open(table(40, 'tost'), true, cart.slice(0, 1));
  later.tap(cart.filter(({ name }) => present.includes(name)));
  // Accepting makes the whole present cart count as found, so kek belongs to the earlier guests as
  // well.
  if (sent) later.answer('accept');
  expect([later.show(table(2, 'su')), later.theirs()]).toEqual([asked, theirs]);
});

/** Lets time pass for the phone, too: it sleeps, or shows something else. */
const pass = (minutes: number) => jest.useFakeTimers({ now: Date.now() + minutes * 60_000 });

test('guests may wait for long before their first order', () => {
  const { show } = open();
  // since_min grows from 5 to 35 while the clock moves by the same 30 minutes, so these are the
  // same guests with their first order.
  show(table(5));
  pass(30);
  expect([show(table(35, 'çay')), show(free)]).toEqual([false, true]);
});

test.each<[string, DiningTableDetail, boolean]>([
  ['others have sat down', table(20, 'çay'), true],
  ['nobody has ordered', free, true],
  ['a colleague has ordered soon after', table(55, 'çay'), false],
])('a cart from before the till knew of its guests is asked about an hour later when %s', (_, now, asked) => {
  // The cart is written over a free table. An hour later a since_min of 20 means guests who came
  // 40 minutes after it, and 55 means guests entered 5 minutes after it, who pass for those it was
  // written for.
  const first = open();
  first.show(free);
  first.unmount();
  pass(60);
  expect(open(free, true).show(now)).toBe(asked);
});

test('who taps a dish on a phone that has just woken is not asked about the guests from before', () => {
  const { show, tap } = open();
  show(table(40, 'çay'), false);
  // The reading is now 40 minutes old, far beyond the 60 seconds for which the hook takes it as
  // present.
  pass(40);
  tap();
  expect([show(table(2, 'kek')), show(free)]).toEqual([false, true]);
});

test('a cart that was left behind is asked about again for the next guests, and once for each', () => {
  const first = open();
  first.show(table(40, 'çay'));
  expect(first.show(free)).toBe(true);
  // Over a free table this only marks the remembered guests as staying, which silences the
  // question until somebody else sits there.
  first.answer('stay');
  expect([first.show(free), first.show(table(1, 'kek'))]).toEqual([false, true]);
  // Over an occupied table the same answer makes kek the guests of the cart, so the later visit
  // asks only when tost has replaced them.
  first.answer('stay');
  expect(first.show(table(1, 'kek'))).toBe(false);
  first.unmount();

  const later = open(free, true);
  expect([later.show(table(3, 'kek')), later.show(table(50, 'tost'))]).toEqual([false, true]);
});

test('the guests of a cart that was taken to another table are those who sit there', () => {
  const { keepFor, move } = useWaiterCarts.getState();
  // These guests would make kek look like strangers. The move has to drop them, so that the first
  // fresh reading decides whose cart it is.
  keepFor(cartKey(null, null, 'A1'), { table: table(40, 'çay'), at: Date.now() });
  move(cartKey(null, null, 'B1'), cartKey(null, null, 'A1'), []);
  const { show } = open(undefined, true);
  expect([show(table(5, 'kek')), show(free)]).toEqual([false, true]);
});
