/*
 * Tests the assistant's chat screen against a fake server API, while the query cache, the session
 * store and the chat functions behind it are the real ones. Each test sets what the fake calls
 * return, draws the screen, types or clicks as a user would, and checks the texts on display and
 * the calls made. The query cache outlives a single test, so it is emptied before each one. Where
 * the order of arrival matters, the test holds a promise open and settles it itself.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { KioMessage, KioReply } from '@/api/records/assistant';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import { openAddress } from '@/platform/links';
import { useToast } from '@/services/toastStore';
import { KioTalk } from './KioTalk';
import { clearKio } from './kioChat';

/**
 * Jest lifts the `jest.mock` calls above the imports and lets their factories use outer variables
 * only if the name begins with `mock`. `getApi` reads the constant when it is called, by which
 * time it has been set.
 */
const mockApi = { kioMessages: jest.fn(), kioAsk: jest.fn(), kioClear: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('expo-router', () => ({ router: {} }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

/**
 * The session below has no tenant override, so this is the key the screen itself uses.
 */
const KEY = chatKeys.kio(null);

/**
 * The html equals the text unless `more`, spread last, replaces it.
 */
const says = (id: number, sender: string, text: string, more: Partial<KioMessage> = {}): KioMessage => ({
  id,
  sender,
  text,
  html: text,
  actions: [],
  created_at: '2026-05-01T10:00:00Z',
  ...more,
});
const greeting = says(1, 'kio', 'Merhaba');
const question = says(2, 'user', 'Kaç fiş kesildi?');
const answer = says(3, 'kio', '44 fiş');
const chat = (...messages: KioMessage[]) => ({ messages, suggestions: [] });

/**
 * Waits 10 ms of real time inside `act`, so that pending promises and the renders they cause are
 * done before the next check.
 */
const settle = () => act(() => new Promise((done) => setTimeout(done, 10)));

/** A request that is answered when the test says so. */
function held<T>(call: jest.Mock): (value: T) => Promise<void> {
  // A promise runs its executor at once, so the real resolver has replaced this empty function
  // before `held` returns.
  let answerIt = (_value: T) => {};
  call.mockReturnValueOnce(
    new Promise<T>((resolve) => {
      answerIt = resolve;
    }),
  );
  return async (value) => {
    answerIt(value);
    await settle();
  };
}

async function open(): Promise<void> {
  render(
    <QueryClientProvider client={queryClient}>
      <KioTalk />
    </QueryClientProvider>,
  );
  await settle();
}

const field = () => screen.getByLabelText<HTMLTextAreaElement>("Kio'ya mesaj");
async function ask(text: string): Promise<void> {
  fireEvent.change(field(), { target: { value: text } });
  fireEvent.click(screen.getByRole('button', { name: 'Gönder' }));
  await settle();
}

/**
 * How often greeting, question and answer stand on the screen, in this order: [1, 1, 0] is a
 * question still waiting for its answer.
 */
const shown = () => ['Merhaba', question.text, answer.text].map((text) => screen.queryAllByText(text).length);

// `clearAllMocks` forgets the calls but keeps the implementations, so the default greeting is set
// anew here, and a test that asks something must set `kioAsk` itself.
beforeEach(() => {
  queryClient.clear();
  jest.clearAllMocks();
  useSession.setState({ server: 'https://mirelo.test', demo: false, tenantOverride: null });
  mockApi.kioMessages.mockResolvedValue(chat(greeting));
});

test('question and answer stand there once, whatever a refresh brings meanwhile', async () => {
  // An update time of 1 is long past the 60 seconds of freshness, so the screen shows the cached
  // greeting and starts a refresh, the one held back below.
  queryClient.setQueryData(KEY, chat(greeting), { updatedAt: 1 });
  const refreshed = held(mockApi.kioMessages);
  const answered = held<KioReply>(mockApi.kioAsk);
  await open();
  await ask(` ${question.text} `);
  expect(mockApi.kioAsk).toHaveBeenCalledWith(question.text);
  // Read before the question was asked.
  await refreshed(chat(greeting));
  // Asking has cancelled that refresh, so its list without the question must not take the question
  // off the screen.
  expect(shown()).toEqual([1, 1, 0]);
  expect(screen.getByLabelText('Kio düşünüyor')).toBeTruthy();

  // Replaces the whole list, local question included, before the answer arrives. The answer brings
  // ids 2 and 3 once more; they are dropped from the list and then appended, so each text stands
  // there once.
  act(() => void queryClient.setQueryData(KEY, chat(greeting, question, answer)));
  mockApi.kioMessages.mockResolvedValue(chat(greeting, question, answer));
  await answered({ messages: [question, answer] });
  expect(shown()).toEqual([1, 1, 1]);
  expect(screen.queryByLabelText('Kio düşünüyor')).toBeNull();
});

test('a question that could not be asked goes back into the field', async () => {
  mockApi.kioAsk.mockRejectedValue(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'));
  await open();
  // Trimming comes before cutting: the two spaces go first, then 1200 letters become 1000, and
  // that shorter text is what returns to the field.
  await ask(`  ${'a'.repeat(1200)}`);
  expect(field().value).toBe('a'.repeat(1000));
  expect(queryClient.getQueryData(KEY)).toEqual(chat(greeting));
  expect(useToast.getState().current).toMatchObject({ title: 'Sunucu yanıt vermedi.' });
});

test('a question whose answer got lost is not asked twice, and the one begun meanwhile stays', async () => {
  const next = 'Ya dün?';
  // Types the next question while the first is still being asked, then fails. The failed one has
  // to return in front of it, on a line of its own.
  mockApi.kioAsk.mockImplementation(async () => {
    fireEvent.change(field(), { target: { value: next } });
    throw new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
  });
  await open();
  await ask(question.text);
  expect(field().value).toBe(`${question.text}\n${next}`);

  // The server now has the question as id 2 and its answer as id 3, both above 1, the highest id
  // known when asking. The second attempt finds them through `kioMessages`, so `kioAsk` stays at
  // one call.
  mockApi.kioMessages.mockResolvedValue(chat(greeting, question, answer));
  await ask(question.text);
  expect(shown()).toEqual([1, 1, 1]);
  expect(mockApi.kioAsk).toHaveBeenCalledTimes(1);
});

test('what is asked while the chat is being cleared stays, though no answer to that comes', async () => {
  let lose = (_error: Error) => {};
  mockApi.kioClear.mockReturnValueOnce(
    new Promise((_, reject) => {
      lose = reject;
    }),
  );
  mockApi.kioAsk.mockResolvedValue({ messages: [question, answer] });
  await open();
  // Not awaited, so that the question falls into the time in which clearing is still pending.
  const cleared = clearKio(KEY).catch(() => {});
  await ask(question.text);
  lose(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'));
  await act(() => cleared);
  // Asking took a newer guard of the same name, so the failed clearing is not repeated and cannot
  // remove the new question.
  expect(mockApi.kioClear).toHaveBeenCalledTimes(1);
  expect(shown()).toEqual([1, 1, 1]);
});

test('an answer opens pages of the web and of the server, and nothing else', async () => {
  // The first is a path that gets the session's server in front and the second is opened as it
  // stands. The other four must be refused.
  const urls = ['/rapor/5.pdf', 'https://ornek.test/a', 'javascript:alert(1)', 'intent://x', '//ornek.test', 'tel:155'];
  const actions = urls.map((url) => ({ url, label: url }));
  mockApi.kioMessages.mockResolvedValue(chat({ ...answer, html: '<b>Başka</b>', actions }));
  await open();
  // The html differs from the text on purpose; its absence shows that it is not what gets drawn.
  expect(screen.queryByText(/Başka/)).toBeNull();
  const refused: string[] = [];
  for (const url of urls) {
    // Emptied before each click, so that a refusal found afterwards belongs to this address.
    useToast.setState({ current: null });
    fireEvent.click(screen.getByRole('button', { name: url }));
    await settle();
    if (useToast.getState().current?.title === 'Bağlantı açılamadı') refused.push(url);
  }
  expect(jest.mocked(openAddress).mock.calls).toEqual([['https://mirelo.test/rapor/5.pdf'], ['https://ornek.test/a']]);
  expect(refused).toEqual(urls.slice(2));
});
