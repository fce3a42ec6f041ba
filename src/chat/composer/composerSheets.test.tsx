import { act, fireEvent, render, screen } from '@testing-library/react';
import { PRO_DEFAULTS } from '@/chat/engine/config/proDefaults';
import { PollSheet, ScheduleSheet, type ScheduleSheetProps } from './composerSheets';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

const write = (label: string, text: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value: text } });
const tap = async (name: string | RegExp) => {
  const targets = screen.getAllByText(name);
  await act(async () => void fireEvent.click(targets.at(-1)!));
};
const optionFields = () => screen.getAllByPlaceholderText(/^Seçenek/).map((field) => (field as HTMLInputElement).value);

beforeEach(() => {
  jest.useFakeTimers({ now: new Date(2026, 4, 6, 17, 40) });
});
afterEach(() => jest.useRealTimers());

test('a poll opens its fields as it is filled in, and keeps them until it has gone out', async () => {
  const create = jest.fn().mockRejectedValueOnce(new Error('Anket gönderilemedi.')).mockResolvedValue(undefined);
  const close = jest.fn();
  render(<PollSheet open onClose={close} onCreate={create} pro={PRO_DEFAULTS} />);
  await tap('Anketi gönder');
  expect(screen.queryByText('Anket sorusunu yazın.')).not.toBeNull();

  write('Anket sorusu', ' Öğle yemeği? ');
  write('Seçenek 1', 'Çorba');
  write('Seçenek 2', 'ÇORBA ');
  expect(optionFields()).toEqual(['Çorba', 'ÇORBA ', '']);
  await tap('Anketi gönder');
  expect(screen.queryByText('Aynı seçenek iki kez yazılmış.')).not.toBeNull();
  expect(create).not.toHaveBeenCalled();

  write('Seçenek 3', 'Pilav  üstü');
  fireEvent.click(screen.getByLabelText('Seçenek 2 sil'));
  expect(optionFields()).toEqual(['Çorba', 'Pilav  üstü', '']);
  expect(screen.queryByText('2 / 12 seçenek · boş alan otomatik açılır')).not.toBeNull();

  await tap('Anketi gönder');
  expect(screen.queryByText('Anket gönderilemedi.')).not.toBeNull();
  expect(close).not.toHaveBeenCalled();
  await tap('Anketi gönder');
  expect(create).toHaveBeenLastCalledWith({
    question: 'Öğle yemeği?',
    options: ['Çorba', 'Pilav üstü'],
    multiple: false,
    anonymous: false,
  });
  expect(close).toHaveBeenCalledTimes(1);
  expect(optionFields()).toEqual(['', '']);
});

test('an option that was emptied takes its field along, and the next one keeps its own', () => {
  render(<PollSheet open onClose={() => {}} onCreate={async () => {}} pro={PRO_DEFAULTS} />);
  ['Çorba', 'Pilav', 'Salata'].forEach((text, at) => void write(`Seçenek ${at + 1}`, text));
  const [emptied, next] = [screen.getByLabelText('Seçenek 2'), screen.getByLabelText('Seçenek 3')];
  write('Seçenek 2', '');
  expect(optionFields()).toEqual(['Çorba', 'Salata', '']);
  expect(emptied.isConnected).toBe(false);
  expect(screen.getByLabelText('Seçenek 2')).toBe(next);
});

function schedule(first: Partial<ScheduleSheetProps> = {}) {
  const onSchedule = jest.fn().mockResolvedValue(undefined);
  const sheet = (changes: Partial<ScheduleSheetProps>) => (
    <ScheduleSheet
      open={false}
      onClose={() => {}}
      initialText=""
      onSchedule={onSchedule}
      pro={PRO_DEFAULTS}
      accent="#7c4dff"
      {...changes}
    />
  );
  const { rerender } = render(sheet(first));
  return { onSchedule, show: (changes: Partial<ScheduleSheetProps>) => rerender(sheet(changes)) };
}

test('a message is scheduled for the chip chosen last', async () => {
  const { onSchedule, show } = schedule();
  show({ open: true });
  expect(screen.queryByText('Bugün 18:00')).toBeNull();
  await tap('Zamanla');
  expect(screen.queryByText('Zamanlanacak mesajı yazın.')).not.toBeNull();
  write('Zamanlanacak mesaj', ' Günaydın ');
  await tap('Zamanla');
  expect(screen.queryByText('Bir zaman seçin.')).not.toBeNull();
  await tap('09:00');
  await tap('Zamanla · Bugün 09:00');
  expect(screen.queryByText('En az 1 dakika sonrası seçilmeli.')).not.toBeNull();
  await tap('Yarın 13:00');
  expect(screen.queryByText('Zamanla · Yarın 13:00')).not.toBeNull();
  await tap('Cum 8');
  await tap('07:30');
  await tap('Zamanla · Cuma 07:30');
  expect(onSchedule).toHaveBeenCalledWith('Günaydın', new Date(2026, 4, 8, 7, 30), false);
});

test('changing a scheduled message starts from its own moment and silence, not from the last one changed', async () => {
  const { onSchedule, show } = schedule();
  const first = new Date(2026, 4, 7, 9, 30);
  const second = new Date(2026, 4, 25, 14, 17, 42);
  show({ open: true, initialText: 'Birinci', initialAt: first.toISOString(), initialSilent: true });
  expect(screen.getByRole('radio', { name: '09:30' }).getAttribute('aria-checked')).toBe('true');
  await tap('22:00');
  show({ open: false });
  show({ open: true, initialText: 'İkinci', initialAt: second.toISOString(), initialSilent: false });
  await tap('Zamanla · 25 May 14:17');
  expect(onSchedule).toHaveBeenCalledWith('İkinci', second, false);
  // The time of day stays when only the day is moved.
  await tap('Yarın');
  expect(screen.queryByText('Zamanla · Yarın 14:17')).not.toBeNull();
});

test('the silent send takes the text that stands in the sheet', async () => {
  const onSilent = jest.fn();
  const { show } = schedule();
  show({ open: true, initialText: '', onSilent });
  expect(screen.queryByText('Şimdi sessiz gönder')).toBeNull();
  write('Zamanlanacak mesaj', 'Kasa açığı yok ');
  await tap('Şimdi sessiz gönder');
  expect(onSilent).toHaveBeenCalledWith('Kasa açığı yok');
});
