import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { KIO_LABEL } from '@/chat/engine/config/proChatSettings';
import type { KioRequest } from '@/chat/thread/threadTypes';
import { KioSheet } from './KioSheet';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
afterEach(cleanup);

type Result = { text: string; label: string; count?: number };

/** The sheet with answers that come when the test wants them. */
function open(first: KioRequest) {
  const answers: { resolve(result: Result): void; reject(error: unknown): void; lang?: string }[] = [];
  const run = (_: KioRequest, lang?: string) =>
    new Promise<Result>((resolve, reject) => answers.push({ resolve, reject, lang }));
  const sheet = (req: KioRequest | null) => (
    <KioSheet req={req} onClose={() => {}} langs={['en', 'xx']} run={run} accent="#7c4dff" />
  );
  const { rerender } = render(sheet(first));
  return { answers, show: (req: KioRequest | null) => act(async () => rerender(sheet(req))) };
}
const settle = () => act(async () => {});

test('a summary runs once for each request, and an answer for a closed one is dropped', async () => {
  const { answers, show } = open({ kind: 'summary' });
  await settle();
  expect(answers).toHaveLength(1);
  screen.getByText('Kio düşünüyor… (isimler sunucuda gizlenir)');

  await show(null);
  await show({ kind: 'summary' });
  expect(answers).toHaveLength(2);
  await act(async () => answers[0]!.resolve({ text: 'Eski özet', label: '' }));
  expect(screen.queryByText('Eski özet')).toBeNull();
  await act(async () => answers[1]!.resolve({ text: 'Yeni özet', label: '', count: 12 }));
  screen.getByText('Yeni özet');
  screen.getByText(KIO_LABEL);
  screen.getByText('12 mesaj özetlendi · yalnızca sana gösterilir, kaydedilmez');
});

test('a translation waits for its language, and offers the languages again after a failure', async () => {
  const { answers } = open({ kind: 'translate', messageId: 4, preview: 'Süt geldi mi?' });
  await settle();
  expect(answers).toHaveLength(0);
  screen.getByText('“Süt geldi mi?”');
  await act(async () => fireEvent.click(screen.getByText('XX')));
  expect(screen.queryByText('İngilizce')).toBeNull();
  await act(async () => answers[0]!.reject(new ApiError('Kio bu sohbette kapalı.', 403, null)));
  screen.getByText('Kio bu sohbette kapalı.');

  await act(async () => fireEvent.click(screen.getByText('İngilizce')));
  await act(async () => answers[1]!.resolve({ text: 'Has the milk arrived?', label: 'Kio · çeviri motoru' }));
  expect([answers[0]!.lang, answers[1]!.lang]).toEqual(['xx', 'en']);
  screen.getByText('Kio · çeviri motoru');
  screen.getByText('Yalnızca sana gösterilir, kaydedilmez');
  expect(screen.queryByText('HANGİ DİLE?')).toBeNull();
});
