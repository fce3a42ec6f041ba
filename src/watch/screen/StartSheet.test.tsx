import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { readText } from '@/platform/clipboard';
import { ScreenInFront } from '@/services/screenInFront';
import { StartSheet } from './StartSheet';

jest.mock('@/platform/clipboard', () => ({ readText: jest.fn() }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({}) }));

// The test's browser cannot scroll, and a field with an error comes into view.
Element.prototype.scrollIntoView = () => {};

const onSubmit = jest.fn<Promise<void>, [string, string]>(async () => {});
const field = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'Bağlantı' });

const sheetUnder = (path: string) => (
  <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
    <ScreenInFront value={path}>
      <StartSheet open conv={5} onClose={() => {}} onSubmit={onSubmit} />
    </ScreenInFront>
  </SafeAreaInsetsContext>
);

/** Gives how to bring another screen in front. */
async function open(clipboard: string): Promise<(path: string) => void> {
  jest.mocked(readText).mockResolvedValue(clipboard);
  const { rerender } = render(sheetUnder('/izle/5'));
  await act(async () => {});
  return (path) => rerender(sheetUnder(path));
}

test.each([
  ['a film', ' https://youtu.be/aaaaaaaaaaa?t=95 ', 'https://youtu.be/aaaaaaaaaaa?t=95'],
  ['a web site', 'https://www.netflix.com/watch/1', ''],
  ['no link', 'süt, ekmek', ''],
])('the clipboard with %s', async (_name, clipboard, filled) => {
  await open(clipboard);
  expect(field().value).toBe(filled);
  expect(screen.queryByText('Başlangıç: 1:35') !== null).toBe(filled !== '');
});

test('sends the text as typed, and says under it why it was refused', async () => {
  await open('');
  const typed = 'şuna bak https://vimeo.com/123456 çok güzel';
  field().focus();
  fireEvent.change(field(), { target: { value: typed } });
  const comesIntoView = jest.spyOn(Element.prototype, 'scrollIntoView');
  onSubmit.mockRejectedValueOnce(new Error('Bu bağlantı izlenemez.'));
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Başlat' })));
  expect(onSubmit.mock.calls).toEqual([[typed, 'host']]);
  expect(screen.getByText('Bu bağlantı izlenemez.')).toBeTruthy();
  await waitFor(() => expect(comesIntoView).toHaveBeenCalled());
  expect(field().value).toBe(typed);
});

test('what was typed is still there after a call', async () => {
  const goTo = await open('');
  fireEvent.change(field(), { target: { value: 'https://vimeo.com/12' } });
  goTo('/arama/3');
  expect(screen.queryByRole('textbox')).toBeNull();
  goTo('/izle/5');
  await act(async () => {});
  expect(field().value).toBe('https://vimeo.com/12');
});
