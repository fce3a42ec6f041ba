/*
 * Presses the save button of a price sheet against a mocked API, then checks what was sent and
 * what the sheet asks of its owner. The first test queues its answers in the order in which the
 * calls use them up: a lost request, one that waits, then a default. The second resets the mock,
 * which would otherwise still hold those calls.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { ApiError } from '@/api/errors';
import type { MenuItem } from '@/api/records/restaurant';
import { editPrice, PriceSheet } from './PriceSheet';

const mockPrice = jest.fn();
// Jest hoists this above the imports and lets the factory name an outside variable only because it
// begins with "mock". The variable is read when getApi is called, by which time it has its value.
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ setMenuItemPrice: mockPrice }) }));

const latte = { id: 1, name: 'Latte', price: 95, price_half: null } as MenuItem;
const open = (price: string) =>
  render(
    <SafeAreaProvider>
      <PriceSheet edit={{ ...editPrice(latte), price }} onEdit={() => {}} />
    </SafeAreaProvider>,
  );
const button = () => screen.getByLabelText<HTMLButtonElement>('Fiyatı kaydet');
const save = () => act(async () => fireEvent.click(button()));

test('a price whose request got lost is saved all the same, and undoes no later one', async () => {
  let answer = (_: { item: MenuItem }) => {};
  mockPrice.mockRejectedValueOnce(new ApiError('', 0, 'network'));
  mockPrice.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  mockPrice.mockResolvedValue({ item: latte });
  const { unmount } = open('110');
  await save();

  // The menu is left and opened again meanwhile.
  unmount();
  open('120');
  await save();
  await waitFor(() => expect(mockPrice).toHaveBeenCalledTimes(2), { timeout: 3000 });
  expect(mockPrice.mock.calls).toEqual([
    [1, 110],
    [1, 110],
  ]);
  // Until this answer the change to 110 is still under way, which is why the press on the second
  // sheet has sent nothing.
  answer({ item: latte });
  await waitFor(() => expect(button().disabled).toBe(false));
  await save();
  expect(mockPrice.mock.calls.at(-1)).toEqual([1, 120]);
});

test('a saved price closes its sheet, but not the one in which another price has been typed since', async () => {
  mockPrice.mockReset().mockResolvedValue({ item: latte });
  const edit = { ...editPrice(latte), price: '110' };
  const onEdit = jest.fn();
  render(
    <SafeAreaProvider>
      <PriceSheet edit={edit} onEdit={onEdit} />
    </SafeAreaProvider>,
  );
  await save();
  await waitFor(() => expect(onEdit).toHaveBeenCalledTimes(1));
  // The sheet passes on a function, not a value, so it is run here on both states: the edit that
  // was sent gives null, a newer one comes back as it is.
  const [after] = onEdit.mock.calls[0]!;
  const later = { ...editPrice(latte), price: '120' };
  expect([after(edit), after(later)]).toEqual([null, later]);
});
