import { QueryClientProvider } from '@tanstack/react-query';
import { message } from '@test/chatFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { Text } from 'react-native';
import type { Message } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { PRO_DEFAULTS } from '@/chat/engine/config/proDefaults';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import type { ComposerProps } from '@/chat/thread/threadTypes';
import { closeTopOverlay } from '@/services/overlayStack';
import { Composer } from './Composer';

const mockApi = { typing: jest.fn(), send: jest.fn(), mentionable: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('expo-router', () => ({ usePreventRemove: () => () => {} }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/platform/audio', () => ({}));
jest.mock('@/ui/chatSounds', () => ({ playChatSound: () => {}, preloadSfx: () => {} }));

const App = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/**
 * Never reset between tests, so a test compares it with a value read beforehand.
 */
let listDrawn = 0;
function List() {
  // Subscribes to all threads, so a change in the store draws it again.
  const count = useThreads(({ threads }) => threads)[5]?.messages.length;
  listDrawn += 1;
  return <Text>{count} mesaj</Text>;
}

/**
 * Set on each drawing of `Thread`, so that a test can start a reply from outside, as a message in
 * the list would.
 */
let reply: (to: Message | null) => void;
/**
 * The given props are spread last and win over the state here: a test that passes `editing` or
 * `pro` fixes it for good.
 */
function Thread(props: Partial<ComposerProps>) {
  const [replyTo, setReplyTo] = useState<Message | null>(null);
  const [editing, setEditing] = useState<Message | null>(null);
  reply = setReplyTo;
  return (
    <>
      <List />
      <Composer
        conversationId={5}
        replyTo={replyTo}
        editing={editing}
        onClearReply={() => setReplyTo(null)}
        onClearEdit={() => setEditing(null)}
        onEdit={setEditing}
        onSent={() => {}}
        accent="#7c4dff"
        pro={PRO_DEFAULTS}
        mentions
        myId={1}
        {...props}
      />
    </>
  );
}

const field = () => screen.getByPlaceholderText<HTMLTextAreaElement>('Mesaj yaz');
/**
 * Changing the value alone would not tell the composer where the caret is, so the field is
 * focused, the caret put at the end and a select event sent.
 */
function write(text: string): void {
  fireEvent.change(field(), { target: { value: text } });
  act(() => field().focus());
  field().setSelectionRange(text.length, text.length);
  fireEvent.select(field());
}
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const names = () => screen.queryAllByLabelText(/, @/).map((row) => row.getAttribute('aria-label')?.split(',')[0]);

beforeEach(() => {
  jest.useFakeTimers();
  // The cache is shared by the whole file; without this, people fetched in one test would answer
  // the mentions of the next.
  queryClient.clear();
  // Each operation answers with an empty object unless a test says otherwise, so that awaited
  // calls settle.
  for (const operation of Object.values(mockApi)) operation.mockReset().mockResolvedValue({});
  useThreads.setState({ threads: { 5: { ...emptyThread, status: 'ready' } } });
});
afterEach(() => jest.useRealTimers());

test('writing draws nothing but the composer; sending draws the list', async () => {
  render(<Thread />, { wrapper: App });
  const before = listDrawn;
  for (const text of ['M', 'Me', 'Mer', 'Merh', 'Merhaba']) write(text);
  await pass(100);
  expect(listDrawn).toBe(before);
  fireEvent.click(screen.getByLabelText('Gönder'));
  await pass(100);
  expect(listDrawn).toBeGreaterThan(before);
  expect(field().value).toBe('');
  // With the field empty again, the button for a voice message is back.
  expect(screen.queryByLabelText('Sesli mesaj kaydet')).not.toBeNull();
});

test('people are offered while a mention is typed, from the server once per text, and not after going back', async () => {
  const person = (id: number, name: string, username: string) => ({ id, name, username, avatar: null });
  // The first has the id given as `myId`, and is therefore missing from the names expected below.
  const people = [person(1, 'Ben', 'ben'), person(2, 'Deniz Korkmaz', 'deniz'), person(3, 'Mert Ak', 'mert')];
  mockApi.mentionable.mockResolvedValue({ people, everyone: true });
  render(<Thread />, { wrapper: App });
  write('Selam @');
  await pass(10);
  expect(names()).toEqual(['Deniz Korkmaz', 'Mert Ak']);
  expect(screen.queryByLabelText('Herkesten bahset')).not.toBeNull();
  // No time passes before the check: the names are narrowed from the people already there. The
  // false server gives the same three for any text, so the narrowing happens on the phone.
  write('Selam @d');
  expect(names()).toEqual(['Deniz Korkmaz']);
  write('Selam @de');
  expect(names()).toEqual(['Deniz Korkmaz']);
  await pass(10);
  write('Selam @d');
  await pass(10);
  // 'd' is missing although it was typed twice, and the empty text and 'de' were asked for once
  // each.
  expect(mockApi.mentionable.mock.calls).toEqual([
    [5, ''],
    [5, 'de'],
  ]);

  // Going back closes the list of people. It stays closed while the same mention is typed on, and
  // opens again once that mention was left and a new one begun.
  act(() => void closeTopOverlay());
  expect(names()).toEqual([]);
  write('Selam @de');
  expect(names()).toEqual([]);
  write('Selam ');
  write('Selam @d');
  expect(names()).toEqual(['Deniz Korkmaz']);
  write('Selam @de ve @me');
  expect(names()).toEqual(['Mert Ak']);
  fireEvent.click(screen.getByLabelText('Mert Ak, @mert'));
  expect(field().value).toBe('Selam @de ve @mert ');
});

test('without the advanced features there are no mentions, formats or long presses', async () => {
  render(<Thread pro={null} />, { wrapper: App });
  write('@de');
  field().setSelectionRange(0, 3);
  fireEvent.select(field());
  await pass(10);
  expect(mockApi.mentionable).not.toHaveBeenCalled();
  expect(screen.queryByLabelText('Kalın')).toBeNull();
});

test('while a message is edited, nothing can be scheduled', async () => {
  render(<Thread editing={message(7, { body: 'Masa 4' })} />, { wrapper: App });
  fireEvent.click(screen.getByLabelText('Ek ekle'));
  await pass(500);
  // Finding the poll proves that the choices are open; without it, the missing entry for
  // scheduling would prove nothing.
  expect(screen.queryByLabelText('Anket')).not.toBeNull();
  expect(screen.queryByLabelText('Zamanla')).toBeNull();
});

test('a reply is named above the field as it now is, and the field is ready to write', async () => {
  const asked = message(7, { conversation_id: 5, body: 'Masa 4 *hesap* istiyor' });
  render(<Thread />, { wrapper: App });
  act(() => reply(asked));
  await pass(50);
  expect(document.activeElement).toBe(field());
  expect(screen.queryByText('Mert Çağlar kişisine yanıt')).not.toBeNull();
  // The stars around 'hesap' are marks for bold text and do not appear in the quote.
  expect(screen.queryByText('Masa 4 hesap istiyor')).not.toBeNull();
  const deleted = { ...asked, body: null, deleted: true };
  // The reply still holds the message with its old text. Only the copy in the store is deleted, so
  // the quote has to be read from there.
  act(() => useThreads.setState({ threads: { 5: { ...emptyThread, messages: [deleted] } } }));
  expect(screen.queryByText('Silinmiş mesaj')).not.toBeNull();
  fireEvent.click(screen.getByLabelText('Vazgeç'));
  // Leaves time for the bar to go before looking for it.
  await pass(500);
  expect(screen.queryByText('Mert Çağlar kişisine yanıt')).toBeNull();
});
