import { act, fireEvent, render, screen } from '@testing-library/react';
import { ActionSheetHost, actionSheet } from './actionSheets';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

const wait = (ms: number) => act(() => void jest.advanceTimersByTime(ms));
const windowOpen = () => screen.queryByRole('dialog') !== null;

beforeEach(() => {
  jest.useFakeTimers();
  render(<ActionSheetHost />);
});
afterEach(() => {
  act(actionSheet.hide);
  wait(1000);
  jest.useRealTimers();
});

test('a chosen action runs once the menu is leaving, and can open the next one', () => {
  const confirm = () => actionSheet.show({ title: 'Silinsin mi?', options: [] });
  act(() => actionSheet.show({ title: 'Sohbet', options: [{ label: 'Sil', onPress: confirm }] }));
  fireEvent.click(screen.getByText('Sil'));
  wait(59);
  expect(screen.queryByText('Silinsin mi?')).toBeNull();
  wait(1);
  expect(screen.queryByText('Silinsin mi?')).not.toBeNull();
  wait(1000);
  expect(windowOpen()).toBe(true);
});

test('the present choice is told by more than its colour', () => {
  const options = [true, false].map((chosen) => ({ label: chosen ? 'Moda' : 'Karaköy', chosen, onPress: () => {} }));
  act(() => actionSheet.show({ title: 'Şube seçin', options }));
  // The window is still fading in.
  const pressed = (is: boolean) => screen.getAllByRole('button', { hidden: true, pressed: is });
  expect(pressed(true).map((one) => one.textContent)).toEqual(['Moda ✓']);
  expect(pressed(false).map((one) => one.textContent)).toEqual(['Karaköy']);
});

test('a second request takes the place of the first and is not followed by it', () => {
  act(() => {
    actionSheet.show({ title: 'Birinci', options: [] });
    actionSheet.show({ title: 'İkinci', options: [] });
  });
  expect(screen.queryByText('Birinci')).toBeNull();
  expect(screen.queryByText('İkinci')).not.toBeNull();
  fireEvent.click(screen.getByLabelText('Kapat'));
  wait(179);
  expect(windowOpen()).toBe(true);
  wait(1);
  expect(windowOpen()).toBe(false);
});
