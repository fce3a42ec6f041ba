import { act, renderHook } from '@testing-library/react';
import type { DiningTableDetail, TableLine } from '@/api/records/restaurant';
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

/** A table's screen, from its opening on. `show` gives what it tells when the waiter has dishes in hand, or has none. */
function open(cached?: DiningTableDetail, isWriting = false) {
  const initialProps = { table: cached, readAt: 0, isWriting };
  const { result, rerender, unmount } = renderHook((reading) => useTableGuests('A1', reading), { initialProps });
  const show = (now: DiningTableDetail, writes = true) => {
    rerender({ table: now, readAt: Date.now(), isWriting: writes });
    return result.current.haveLeft;
  };
  const tap = () => rerender({ table: cached, readAt: 0, isWriting: true });
  return { show, tap, unmount, answer: (to: 'stay' | 'accept') => act(() => void result.current[to]()) };
}

beforeEach(() => useWaiterCarts.setState({ carts: {}, orders: {}, guests: {} }));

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
  show(before, false);
  expect([show(before), show(now)]).toEqual([false, asked]);
});

test('on a slow line nobody is asked about the guests of an earlier visit, and these are remembered from then on', () => {
  const earlier = open();
  earlier.show(table(40, 'çay'), false);
  earlier.unmount();
  const { show, tap } = open(table(40, 'çay'));
  tap();
  expect([show(table(2, 'kek')), show(free)]).toEqual([false, true]);
});

test('guests may wait for long before their first order', () => {
  const { show } = open();
  show(table(5));
  jest.useFakeTimers({ now: Date.now() + 30 * 60_000 });
  expect([show(table(35, 'çay')), show(free)]).toEqual([false, true]);
  jest.useRealTimers();
});

test('a cart that was left behind is asked about again for the next guests', () => {
  const first = open();
  first.show(table(40, 'çay'));
  expect(first.show(free)).toBe(true);
  first.answer('stay');
  expect([first.show(free), first.show(table(1, 'kek'))]).toEqual([false, true]);
  first.unmount();

  const later = open(free, true);
  expect(later.show(table(3, 'kek'))).toBe(true);
  later.answer('stay');
  later.answer('accept');
  expect([later.show(table(4, 'kek')), later.show(free)]).toEqual([false, true]);
});

test('the guests of a cart that was taken to another table are those who sit there', () => {
  const { keepFor, move } = useWaiterCarts.getState();
  keepFor(cartKey(null, null, 'A1'), table(40, 'çay'));
  move(cartKey(null, null, 'B1'), cartKey(null, null, 'A1'));
  const { show } = open(undefined, true);
  expect([show(table(5, 'kek')), show(free)]).toEqual([false, true]);
});
