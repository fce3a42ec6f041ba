import { ApiError } from '@/api/errors';
import type { Menu, MenuItem } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { bizKeys } from '@/business/core/bizKeys';
import { useToast } from '@/services/toastStore';
import { setOnSale, showChange } from './menuChanges';
import { menuKey } from './menuQueries';

const mockSwitch = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ setMenuItemActive: mockSwitch }) }));

const latte = { id: 1, name: 'Latte', price: 95, price_half: null, active: true } as MenuItem;
const shown = () => queryClient.getQueryData<Menu>(menuKey(null))?.items[0];
const toastTitle = () => useToast.getState().current?.title;

beforeEach(() => {
  mockSwitch.mockReset();
  queryClient.setQueryData<Menu>(menuKey(null), { categories: [], items: [latte] });
});
afterEach(() => queryClient.clear());

test('a sold-out mark is shown at once, leaves a new price alone, and the last word counts', async () => {
  const answers: (() => void)[] = [];
  mockSwitch.mockImplementation(
    // The server answered before it took the price.
    (_, active) => new Promise((resolve) => answers.push(() => resolve({ item: { ...latte, active } }))),
  );
  const warnings = bizKeys.menuRunout(null, 3);
  queryClient.setQueryData(warnings, { items: [latte] });
  const marked = setOnSale(null, latte, false);
  await setOnSale(null, latte, true);
  await setOnSale(null, latte, false);
  showChange(null, 1, { price: 110 });
  expect(shown()).toMatchObject({ active: false });
  answers.shift()!();
  await marked;
  expect(shown()).toMatchObject({ active: false, price: 110 });
  expect(mockSwitch.mock.calls).toEqual([[1, false]]);
  expect(toastTitle()).toBe('Latte bitti olarak işaretlendi');
  // The home need not warn of it any more.
  expect(queryClient.getQueryState(warnings)?.isInvalidated).toBe(true);
});

test('a refused mark goes back and gives the reason', async () => {
  mockSwitch.mockRejectedValue(new Error('Yetkiniz yok.'));
  await setOnSale(null, latte, false);
  expect(shown()).toMatchObject({ active: true });
  expect(toastTitle()).toBe('Yetkiniz yok.');
});

test('a mark whose answer got lost is not called failed', async () => {
  mockSwitch.mockRejectedValueOnce(new ApiError('', 0, 'network'));
  mockSwitch.mockResolvedValue({ item: { ...latte, active: false } });
  await setOnSale(null, latte, false);
  expect(shown()).toMatchObject({ active: false });
  expect(toastTitle()).toBe('Latte bitti olarak işaretlendi');
});
