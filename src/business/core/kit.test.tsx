/*
 * Renders the branch button, the sheet, the keypad and the donut to the DOM and checks them by
 * label, text and drawn shape. The branch tests share the module-wide query cache, session store
 * and branch store, so `showBranches` resets these before it renders. The API is a mock, and the
 * action sheet is a spy whose options a test reads and presses itself. The sheet test plays the
 * part of the screen: `onClose` only records the call, and a rerender then closes the sheet.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { BranchList } from '@/api/records/business';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { closeTopOverlay } from '@/services/overlayStack';
import { actionSheet } from '@/ui/actionSheets';
import { BranchButton, NumericKeypad, Sheet } from './biz';
import { useBizBranch } from './bizHooks';
import { Donut } from './kit/bizCharts';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));

const metrics = { frame: { x: 0, y: 0, width: 412, height: 892 }, insets: { top: 0, right: 0, bottom: 0, left: 0 } };
const me = { user: { id: 1 }, tenant: { id: 5 }, permissions: { reports: true }, modules: {} } as unknown as Me;

/**
 * `list` is spread last, so a test can replace the two default branches as well as set
 * `can_switch`. The cache is emptied first, because an answer kept from an earlier test could
 * otherwise be shown instead of this one.
 */
function showBranches(list: Partial<BranchList>, allowAll?: boolean) {
  queryClient.clear();
  jest.mocked(getApi).mockReturnValue({
    branches: async () => ({
      branches: [
        { id: 3, name: 'Çarşı', code: 'CRS' },
        { id: 4, name: 'Sahil', code: '' },
      ],
      ...list,
    }),
  } as never);
  useSession.setState({ me });
  useBizBranch.getState().setBranch(null);
  render(
    <QueryClientProvider client={queryClient}>
      <BranchButton allowAll={allowAll} />
    </QueryClientProvider>,
  );
}

// With no branch set, the button reads "Tüm şubeler" in both rows, even where `allowAll` is false
// and the choice is missing from the options. Sahil has an empty code and so gets no brackets.
test.each([
  [undefined, ['Tüm şubeler', 'Çarşı (CRS)', 'Sahil']],
  [false, ['Çarşı (CRS)', 'Sahil']],
])('who may switch branches chooses among them (all together: %s)', async (allowAll, labels) => {
  const show = jest.spyOn(actionSheet, 'show').mockImplementation(() => {});
  showBranches({ can_switch: true }, allowAll);
  fireEvent.click(await screen.findByLabelText('Şube: Tüm şubeler. Değiştir'));
  const { options } = show.mock.lastCall![0];
  expect(options.map((option) => option.label)).toEqual(labels);
  // The last option is Sahil in both rows. The spy opens nothing, so its `onPress` is called by
  // hand, within `act` because it changes what the button shows.
  act(() => options.at(-1)!.onPress());
  await screen.findByLabelText('Şube: Sahil. Değiştir');
});

test('who may not switch sees the branch and nothing to press', async () => {
  // `spyOn` returns a spy that is already in place together with its recorded calls, so those are
  // cleared before the test expects none.
  const show = jest.spyOn(actionSheet, 'show').mockClear();
  showBranches({ can_switch: false });
  fireEvent.click(await screen.findByLabelText('Şube: Çarşı'));
  expect(show).not.toHaveBeenCalled();
});

test('the back button asks an open sheet to close, and only an open one', async () => {
  const onClose = jest.fn();
  const sheet = (visible: boolean) => (
    <SafeAreaProvider initialMetrics={metrics}>
      <Sheet visible={visible} onClose={onClose} title="Sayım">
        <Text>Miktar</Text>
      </Sheet>
    </SafeAreaProvider>
  );
  const { rerender } = render(sheet(true));
  expect(screen.getByText('Miktar')).toBeTruthy();
  // `onClose` is a bare mock and leaves `visible` true, so the sheet counts as open until the
  // rerender below.
  expect(closeTopOverlay()).toBe(true);
  expect(onClose).toHaveBeenCalledTimes(1);
  rerender(sheet(false));
  await waitFor(() => expect(screen.queryByText('Miktar')).toBeNull());
  expect(closeTopOverlay()).toBe(false);
});

test('the keypad has no comma where only whole numbers count', () => {
  const onChange = jest.fn();
  render(<NumericKeypad value="12" onChange={onChange} decimals={0} />);
  expect(screen.queryByLabelText('Virgül')).toBeNull();
  fireEvent.click(screen.getByLabelText('7'));
  fireEvent.click(screen.getByLabelText('Sil'));
  // The new text is never passed back as `value`, so both keys work on "12": 7 gives "127", and
  // deleting gives "1" rather than "12".
  expect(onChange.mock.calls).toEqual([['127'], ['1']]);
});

test('one payment method alone fills the whole ring', () => {
  const slices = [
    { key: 'card', label: 'Kart', value: 120, color: '#3987e5' },
    { key: 'cash', label: 'Nakit', value: 0, color: '#d95926' },
  ];
  const { container } = render(<Donut slices={slices} />);
  // The grey track beneath is a circle too, so finding a circle proves nothing; the colour must be
  // that of the card slice. Its 120 of 120 covers 360 degrees, and the cash slice of 0 adds no
  // path.
  expect([...container.querySelectorAll('circle')].map((ring) => ring.getAttribute('stroke'))).toContain('#3987e5');
  expect(container.querySelectorAll('path')).toHaveLength(0);
});
