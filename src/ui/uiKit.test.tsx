/*
 * Exercises the shared controls in a DOM: presses, busy and disabled states, counts, fields, the
 * back button, the accent colour, pixel titles, errors and switches. Haptics and the noted
 * handlers write to one log, so a test can check the order of both. Navigation and pixel text are
 * replaced by mocks, while the session store is the real one and keeps its state from test to
 * test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import { Text } from 'react-native';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { Button, Chip, CountBadge, EmptyState, ErrorBanner, Field, Header, Row } from './uiKit';

const log: string[] = [];
const note = (word: string) => () => void log.push(word);

// Jest moves the mocks above the imports. That works with log because these functions read it only
// when called.
jest.mock('@/platform/haptics', () => ({
  impact: (style: string) => log.push(style),
  selectionTick: () => log.push('tick'),
  notice: (kind: string) => log.push(kind),
}));
jest.mock('expo-router', () => ({ router: { canGoBack: jest.fn(), back: jest.fn(), replace: jest.fn() } }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 24, bottom: 0 }) }));
// Text and pixel size come out as plain text, so a test can read the chosen size.
jest.mock('./pixel/pixelFont', () => ({ PixelText: ({ text, px }: { text: string; px: number }) => `${text} ${px}` }));

beforeEach(() => {
  // Emptied in place, as the mocks and handlers hold on to this same array.
  log.length = 0;
});

/**
 * Carries just the fields these tests set, hence the cast by way of unknown.
 */
const account = (type: 'personal' | 'business', primary?: string) =>
  ({ account: { type }, user: {}, tenant: { brand: { primary } } }) as unknown as Me;

test('the phone answers a press before the app does', () => {
  render(
    <>
      <Button title="Gönder" onPress={note('sent')} />
      <Chip label="Tümü" onPress={note('chosen')} />
    </>,
  );
  fireEvent.click(screen.getByRole('button'));
  fireEvent.click(screen.getByRole('tab'));
  expect(log).toEqual(['light', 'sent', 'tick', 'chosen']);
});

test('a busy button keeps its title unless it has an icon, and takes no press', () => {
  render(
    <>
      <Button title="Kaydet" loading onPress={note('pressed')} />
      <Button title="Gönder" loading icon={<Text>ikon</Text>} onPress={note('pressed')} />
      <Button title="Sil" disabled onPress={note('pressed')} />
    </>,
  );
  for (const button of screen.getAllByRole('button')) fireEvent.click(button);
  expect(log).toEqual([]);
  // Two of the three are loading; the disabled one shows no progress.
  expect(screen.getAllByRole('progressbar')).toHaveLength(2);
  expect(screen.queryByText('Kaydet')).not.toBeNull();
  expect(screen.queryByText('Gönder')).toBeNull();
  expect(screen.queryByText('ikon')).toBeNull();
});

test('counts show nothing for none and end at 99+', () => {
  const { container } = render(
    <>
      <CountBadge n={0} />
      <CountBadge />
      <Chip label="Tümü" count={0} />
      <CountBadge n={99} />
      <CountBadge n={100} />
    </>,
  );
  // 'Tümü' without its zero, then 99, then 99+ for 100.
  expect(container.textContent).toBe('Tümü9999+');
});

test('a field shows its error in place of the hint, and still tells its owner of the focus', () => {
  render(
    <Field label="Ad" hint="Herkes görür." error="Adınızı yazın." onFocus={note('focus')} onBlur={note('blur')} />,
  );
  fireEvent.focus(screen.getByLabelText('Ad'));
  fireEvent.blur(screen.getByLabelText('Ad'));
  expect(log).toEqual(['focus', 'blur']);
  expect(screen.queryByText('Adınızı yazın.')).not.toBeNull();
  expect(screen.queryByText('Herkes görür.')).toBeNull();
});

test('a field that sends with Enter keeps the keyboard in a browser, too', () => {
  // Set before the fields render, so that timers started by Enter wait for runAllTimers.
  jest.useFakeTimers();
  const entered = jest.fn();
  render(
    <>
      <Field label="Mesaj" submitBehavior="submit" onSubmitEditing={entered} />
      <Field label="Ad" onSubmitEditing={entered} />
    </>,
  );
  const isFocusedAfterEnter = (label: string) => {
    const field = screen.getByLabelText(label);
    act(() => field.focus());
    fireEvent.keyDown(field, { key: 'Enter' });
    // Lets a blur that was put off by a timer happen before the focus is read.
    act(() => jest.runAllTimers());
    return document.activeElement === field;
  };
  expect([isFocusedAfterEnter('Mesaj'), isFocusedAfterEnter('Ad')]).toEqual([true, false]);
  expect(entered).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

test('"Geri" goes back, or home where nothing lies behind', () => {
  const own = jest.fn();
  const { rerender } = render(<Header title="Destek" />);
  const press = () => fireEvent.click(screen.getByLabelText('Geri'));

  jest.mocked(router.canGoBack).mockReturnValue(true);
  press();
  expect(router.back).toHaveBeenCalledTimes(1);

  jest.mocked(router.canGoBack).mockReturnValue(false);
  // Home depends on the account type: '/mesajlar' for personal, '/' for business.
  for (const type of ['personal', 'business'] as const) {
    act(() => useSession.setState({ me: account(type) }));
    press();
  }
  expect(jest.mocked(router.replace).mock.calls).toEqual([['/mesajlar'], ['/']]);

  rerender(<Header title="Destek" onBack={own} />);
  press();
  expect(own).toHaveBeenCalledTimes(1);
  // Still the one call from before: an own handler takes the place of going back.
  expect(router.back).toHaveBeenCalledTimes(1);
});

test('the accent follows the signed-in business', () => {
  act(() => useSession.setState({ me: null }));
  render(<Button title="Devam et" />);
  // Read anew on each call, since the button changes colour through the store without being
  // rendered again by the test.
  const fill = () => getComputedStyle(screen.getByRole('button')).backgroundColor;
  expect(fill()).toBe('rgb(124, 77, 255)');
  // The spaces are trimmed and the dark blue is lifted to #4870e1, which is 72, 112 and 225.
  act(() => useSession.setState({ me: account('business', ' #1E3A8A ') }));
  expect(fill()).toBe('rgb(72, 112, 225)');
});

// Capitals follow Turkish rules, so i becomes İ. Titles of 15, 18 and 24 characters get sizes 3,
// 2.5 and 1.5, while the label keeps the original spelling.
test.each([
  ['Henüz mesaj yok', 'HENÜZ MESAJ YOK 3'],
  ['İlk siparişiniz', 'İLK SİPARİŞİNİZ 3'],
  ['Bekleyen istek yok', 'BEKLEYEN İSTEK YOK 2.5'],
  ['Bildirimler burada gözük', 'BİLDİRİMLER BURADA GÖZÜK 1.5'],
])('the pixel title "%s" is drawn as large as it fits', (title, drawn) => {
  render(<EmptyState pemmo title={title} />);
  expect(screen.getByLabelText(title).textContent).toBe(drawn);
});

test('a failure offers another try only where there is one', () => {
  const { rerender } = render(<ErrorBanner text="Bağlantı yok" onRetry={note('again')} />);
  fireEvent.click(screen.getByText('Yeniden dene'));
  expect(log).toEqual(['again']);
  rerender(<ErrorBanner text="Bağlantı yok" />);
  expect(screen.getByRole('alert').textContent).toBe('Bağlantı yok');
});

test('a row that is a switch is turned by a tap anywhere on it, and is one control only', () => {
  const row = (on: boolean) => <Row title="Titreşim" subtitle="Sessizdeyken de" on={on} onPress={note('turned')} />;
  const { rerender } = render(row(false));
  // getByRole throws on more than one match, so a second such switch in the row would fail here.
  const control = screen.getByRole('switch', { name: 'Titreşim', checked: false });
  fireEvent.click(screen.getByText('Sessizdeyken de'));
  expect(log).toEqual(['turned']);
  rerender(row(true));
  // control is still the element found before, so the row must be updated in place.
  expect(control.getAttribute('aria-checked')).toBe('true');
});
