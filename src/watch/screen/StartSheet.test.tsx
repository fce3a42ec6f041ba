import { act, fireEvent, render, screen } from '@testing-library/react';
import { readText } from '@/platform/clipboard';
import { StartForm } from './StartForm';

jest.mock('@/platform/clipboard', () => ({ readText: jest.fn() }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({}) }));

const onSubmit = jest.fn<Promise<void>, [string, string]>(async () => {});
const field = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'Bağlantı' });

async function open(clipboard: string): Promise<void> {
  jest.mocked(readText).mockResolvedValue(clipboard);
  render(<StartForm mode="start" conv={5} control="host" onControl={() => {}} onSubmit={onSubmit} />);
  await act(async () => {});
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
  fireEvent.change(field(), { target: { value: typed } });
  onSubmit.mockRejectedValueOnce(new Error('Bu bağlantı izlenemez.'));
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Başlat' })));
  expect(onSubmit.mock.calls).toEqual([[typed, 'host']]);
  expect(screen.getByText('Bu bağlantı izlenemez.')).toBeTruthy();
  expect(field().value).toBe(typed);
});
