import { act, fireEvent, render, screen, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { AccessibilityInfo } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { toast, useToast } from '@/services/toastStore';
import { Backdrop, PanelWindow } from '@/ui/PanelWindow';
import { ToastHost } from './ToastHost';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const withPanels = (panels: ReactNode) => (
  <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
    <ToastHost />
    {panels}
  </SafeAreaInsetsContext>
);
const host = withPanels(null);
const shown = () => useToast.getState().current?.title ?? null;
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

test('a new toast takes the place of the old one and stays its own full time', () => {
  render(host);
  act(() => toast.success('first'));
  wait(2000);
  act(() => toast.error('second', 'why'));
  expect(screen.getByText('why')).toBeTruthy();
  wait(4499);
  expect(shown()).toBe('second');
  wait(1);
  expect(shown()).toBeNull();
  act(() => toast.show({ kind: 'message', title: 'third' }));
  wait(3999);
  expect(shown()).toBe('third');
  wait(1);
  expect(shown()).toBeNull();
});

test('the action runs alone, without the press of the card around it', () => {
  const onPress = jest.fn();
  const action = { label: 'Gör', onPress: jest.fn() };
  render(host);
  act(() => toast.show({ kind: 'info', title: 'news', onPress, action }));
  fireEvent.click(screen.getByText('Gör'));
  expect(action.onPress).toHaveBeenCalledTimes(1);
  expect(onPress).not.toHaveBeenCalled();
  expect(shown()).toBeNull();
});

test('a toast lies once above the uppermost panel, and its tap closes none', () => {
  const [onPress, onClose] = [jest.fn(), jest.fn()];
  const panel = (name: string) => (
    <PanelWindow key={name} label={name} onClose={onClose}>
      <Backdrop onPress={onClose} />
    </PanelWindow>
  );
  act(() => toast.show({ kind: 'message', title: 'news', duration: 9000, onPress }));
  const { rerender } = render(withPanels([panel('lower'), panel('upper')]));
  const upper = screen.getByRole('dialog', { name: 'upper' });
  expect(upper.contains(screen.getByText('news'))).toBe(true);
  rerender(withPanels([panel('lower')]));
  fireEvent.click(within(screen.getByRole('dialog', { name: 'lower' })).getByText('news'));
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(onClose).not.toHaveBeenCalled();

  act(() => toast.info('later'));
  rerender(host);
  expect(screen.getByText('later')).toBeTruthy();
});

test('a toast is read out once, also when a panel takes it over', () => {
  const said = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockReturnValue(undefined);
  const { rerender } = render(host);
  act(() => toast.error('Gönderilemedi', 'Bağlantı yok.'));
  rerender(
    withPanels(
      <PanelWindow label="panel" onClose={null}>
        {null}
      </PanelWindow>,
    ),
  );
  expect(within(screen.getByRole('dialog')).getByText('Gönderilemedi')).toBeTruthy();
  expect(said.mock.calls).toEqual([['Gönderilemedi. Bağlantı yok.']]);
});
