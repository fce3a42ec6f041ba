/*
 * Drives the whole search screen against a mocked API and checks both the queries it sends and the
 * rows it draws. Fake timers control the typing pause and the day that counts as today. Each test
 * renders through open, which sets the route's parameters first. The query client is shared by the
 * tests, so it is cleared before each one, lest cached pages answer a later search.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { conversation } from '@test/chatFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { queryClient } from '@/api/serverCache';
import { setConversations } from '@/chat/engine/conversations/conversationList';
import MesajAra from './MesajAra';

/**
 * Jest hoists the jest.mock calls above this line and lets their factories use outside variables
 * only if the name starts with 'mock'.
 */
const mockApi = { conversations: jest.fn(), searchMessages: jest.fn(), fileSource: () => null };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
/**
 * Read whenever useRoute is called, so open can still set it before rendering.
 */
let mockParams: object | undefined;
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useRoute: () => ({ params: mockParams }) }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

// The list draws as many rows as fit, so everything needs a size.
jest.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(400);
jest.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(70);
jest.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 400, 70));

const hit = (id: number, fields: object) => ({
  id,
  conversation_id: 5,
  conversation: 'Moda ekibi',
  kind: 'group',
  user_id: 2,
  user_name: 'Mert',
  type: 'text',
  body: 'Kasa fişi',
  created_at: '2026-05-01T10:00:00Z',
  attachment: null,
  link: null,
  ...fields,
});

/**
 * Lets promises and state updates settle while the clock moves, which plain advancing would not.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const asked = () => mockApi.searchMessages.mock.calls.map(([query]) => query);
const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const type = (value: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value } });

async function open(params?: object): Promise<void> {
  mockParams = params;
  render(
    <QueryClientProvider client={queryClient}>
      <MesajAra />
    </QueryClientProvider>,
  );
  await pass(1);
}

beforeEach(() => {
  // Late in the evening of 30 April by UTC, but 1 May in Istanbul.
  jest.useFakeTimers({ now: Date.UTC(2026, 3, 30, 22) });
  queryClient.clear();
  // Never settles, so no answer can replace the list set below.
  mockApi.conversations.mockReturnValue(new Promise(() => {}));
  mockApi.searchMessages.mockReset().mockResolvedValue({ messages: [] });
  setConversations([conversation(9, { kind: 'direct', peer_id: 2, title: 'Mert Çağlar' })]);
});
afterEach(() => jest.useRealTimers());

test('typing is searched for after a pause, a filter at once, and neither without words or a kind', async () => {
  await open();
  tap('Bugün');
  await pass(1000);
  expect(screen.getByText(/\(1 süzgeç etkin\)$/)).toBeTruthy();
  type('kas');
  await pass(300);
  type('kasa');
  await pass(300);
  // A filter chosen meanwhile waits with the words.
  tap('Fotoğraf');
  await pass(300);
  // 'kasa' restarted the pause at 300 ms and the filter did so again at 600 ms. At 900 ms only 300
  // of the 320 ms have passed; the next 30 complete them.
  expect(asked()).toEqual([]);
  await pass(30);
  const today = { date_from: '2026-05-01', date_to: '2026-05-01' };
  expect(asked()).toEqual([{ q: 'kasa', type: 'photo', ...today }]);
  // A second tap removes the range. The words are unchanged, so the search follows without the
  // pause.
  tap('Bugün');
  await pass(1);
  expect(asked().at(-1)).toEqual({ q: 'kasa', type: 'photo' });
  tap('Kişi');
  await pass(500);
  fireEvent.click(screen.getByText('Mert Çağlar'));
  await pass(1);
  expect(asked().at(-1)).toEqual({ q: 'kasa', type: 'photo', from: 2 });
  tap('Mert Çağlar');
  tap('Fotoğraf');
  await pass(1);
  expect(asked().at(-1)).toEqual({ q: 'kasa' });
});

test('of many people to choose from, only those in sight are drawn', async () => {
  setConversations(
    Array.from({ length: 600 }, (_, i) => conversation(i + 1, { kind: 'direct', peer_id: i + 1, title: `Kişi ${i}` })),
  );
  await open();
  tap('Kişi');
  await pass(500);
  const drawn = screen.getAllByText(/^Kişi \d/).length;
  expect(drawn).toBeGreaterThan(0);
  expect(drawn).toBeLessThan(60);
});

test("a conversation's search goes on here, and pages follow as the list ends", async () => {
  // The first page names 7 as the place to go on from, and null on the second ends the paging. One
  // row leaves the end of the list in reach, so the second page is asked for without scrolling.
  mockApi.searchMessages.mockImplementation(async ({ before }) =>
    before
      ? {
          messages: [hit(2, { kind: 'self', type: 'file', body: '', link: { url: 'https://a.b' } })],
          next_before: null,
        }
      : { messages: [hit(7, {})], next_before: 7 },
  );
  await open({ q: 'fi%20', conv: '5' });
  // The id arrives as text and is sent as a number, while '%20' must stay undecoded in the words.
  expect(asked()).toEqual([
    { q: 'fi%20', conversation_id: 5 },
    { q: 'fi%20', conversation_id: 5, before: 7 },
  ]);
  expect(screen.getByText('Kendime not')).toBeTruthy();
  expect(screen.getByText('Mert · 📄 Belge · bağlantı')).toBeTruthy();
  tap('Bu sohbet');
  await pass(1);
  expect(asked()).toContainEqual({ q: 'fi%20' });
  expect(screen.queryByText('Bu sohbet')).toBeNull();
});
