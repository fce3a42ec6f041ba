/*
 * Tests the forwarding screen against a fake API, router and navigation, with the real query cache
 * and toast store. Before each test the screen is drawn on fake timers for conversation 5 and the
 * messages 41, 42 and 43, with a limit of two messages and two targets. The tests tick rows, press
 * send with a prepared answer, and then check the request, the notice and the way the screen is
 * left.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { conversation, message } from '@test/chatFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { readServerTime } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { setConversations } from '@/chat/engine/conversations/conversationList';
import { useToast } from '@/services/toastStore';
import Ilet from './Ilet';

/**
 * Jest lifts `jest.mock` calls above the imports and lets their factories use outer variables only
 * if the names begin with `mock`.
 */
const mockApi = {
  conversations: jest.fn(),
  chatConfig: jest.fn(),
  forward: jest.fn(),
  messages: jest.fn(),
  fileSource: () => null,
};
jest.mock('@/api/apiFactory', () => ({
  // The object is read when `getApi` is called. The factory itself runs while the imports load,
  // before `mockApi` has a value.
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
/**
 * Read at each call of `isFocused`, so a test can move the user elsewhere after the screen has
 * been drawn.
 */
let mockInFront = true;
jest.mock('expo-router', () => ({
  router: { replace: jest.fn() },
  useNavigation: () => ({ isFocused: () => mockInFront }),
  // `x` becomes NaN and is filtered out, which leaves three ids, one more than the limit of 2.
  useLocalSearchParams: () => ({ conv: '5', ids: '41,x,42,43' }),
}));
const mockBack = jest.fn();
jest.mock('@/services/backNavigation', () => ({ useBackFromHere: () => mockBack }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

// The list draws as many rows as fit, so everything needs a size.
jest.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(400);
jest.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(66);
jest.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 400, 66));

/** Long enough for the app to give up without a line. */
const settle = () => act(() => jest.advanceTimersByTimeAsync(5000));
const tick = (name: string) => fireEvent.click(screen.getByRole('checkbox', { name }));

afterEach(() => jest.useRealTimers());
beforeEach(async () => {
  // Must come before the render, so that the timers the screen starts are fake ones.
  jest.useFakeTimers();
  queryClient.clear();
  // Forgets recorded calls but keeps implementations. The element sizes above therefore stay, and
  // so would answers set by an earlier test, which is why the API answers are set again below.
  jest.clearAllMocks();
  mockInFront = true;
  // A request that never ends cannot replace the list that is set below.
  mockApi.conversations.mockReturnValue(new Promise(() => {}));
  mockApi.messages.mockResolvedValue({ messages: [] });
  mockApi.chatConfig.mockResolvedValue({ pro: { forward_targets_max: 2, forward_messages_max: 2 } });
  // Conversation 4 cannot be written to, so it gets no row. Conversation 1 is labelled "Kendime
  // not" in its row, while the notice about a failure uses its title "Ayşe".
  setConversations([
    conversation(1, { kind: 'self', title: 'Ayşe' }),
    conversation(2),
    conversation(3),
    conversation(4, { can_post: false }),
  ]);
  render(
    <QueryClientProvider client={queryClient}>
      <Ilet />
    </QueryClientProvider>,
  );
  // Until the settings arrive the screen works with its default limits, so the tests start only
  // after this.
  await settle();
});

/**
 * Presses the send button, whatever count its label carries, and waits for the outcome.
 * `conversations` now rejects, so the refresh after a success brings no other list.
 */
async function send(answer: Promise<object>): Promise<void> {
  mockApi.forward.mockReturnValue(answer);
  mockApi.conversations.mockRejectedValue(new ApiError('Yok', 400));
  fireEvent.click(screen.getByRole('button', { name: /sohbete gönder$/ }));
  await settle();
}

const sentTo = (...ids: number[]) => ids.map((conversation_id) => ({ conversation_id }));
const refusedBy = (...ids: number[]) => ids.map((conversation_id) => ({ conversation_id, message: 'Yazamazsınız.' }));

test('only so many messages and conversations go out, and the user hears of it before and after', async () => {
  // The header counts all readable ids, not the two that will be sent.
  expect(screen.getByText('3 mesajı ilet')).toBeTruthy();
  expect(screen.getAllByRole('checkbox')).toHaveLength(3);
  tick('Sohbet 2');
  tick('Kendime not');
  // Conversations 2 and 1 already fill the limit of 2, so this tick changes nothing but brings up
  // the notice.
  tick('Sohbet 3');
  expect(useToast.getState().current).toMatchObject({ title: 'Sınıra ulaşıldı' });
  // Unticking works at the limit, too. It leaves [1], and the next tick makes it [1, 3], which is
  // the order of the names and targets below.
  tick('Sohbet 2');
  tick('Sohbet 3');
  expect(screen.getByText('Kendime not, Sohbet 3')).toBeTruthy();
  expect(screen.getByText('Yalnızca ilk 2 mesaj iletilecek.')).toBeTruthy();
  fireEvent.click(screen.getByRole('switch', { name: 'Sessiz' }));

  await send(Promise.resolve({ sent: sentTo(1, 3), failed: [] }));
  expect(mockApi.forward).toHaveBeenCalledWith({
    conversation_id: 5,
    message_ids: [41, 42],
    targets: [1, 3],
    silent: true,
  });
  expect(useToast.getState().current).toMatchObject({
    kind: 'success',
    title: '2 sohbete iletildi',
    body: 'İlk 2 mesaj iletildi',
  });
  // Two conversations took the messages, so there is no single one to open and the screen goes
  // back.
  expect(mockBack).toHaveBeenCalledTimes(1);
});

test.each([
  ['nobody took them', Promise.resolve({ sent: [], failed: refusedBy(1, 2) })],
  ['the answer is empty', Promise.resolve({ sent: [], failed: [] })],
  ['the server cannot be reached', () => Promise.reject(new ApiError('Bağlantı yok.', 0))],
])('the choice stays when %s', async (_case, answer) => {
  tick('Kendime not');
  tick('Sohbet 2');
  // The rejected promise is made only here. Made in the table, it would stand unhandled until its
  // test ran.
  await send(typeof answer === 'function' ? answer() : answer);
  expect(useToast.getState().current).toMatchObject({ kind: 'error' });
  expect(mockBack).not.toHaveBeenCalled();
  expect(router.replace).not.toHaveBeenCalled();
  expect(screen.getByRole('button', { name: '2 sohbete gönder' }).getAttribute('aria-disabled')).not.toBe('true');
});

test('messages that arrived without an answer are not sent again', async () => {
  // The copies below carry the user id 9, and only messages of the signed-in user count as
  // arrived.
  useSession.setState({ me: { user: { id: 9 } } as Me });
  readServerTime(new Date().toUTCString(), Date.now());
  // What another phone of the account has forwarded before is none of these.
  const copyIn = (id: number) => {
    // The copy in conversation 3 is new, while the one in conversation 2 is a minute old and so
    // belongs to an earlier forward. One target counts as reached and one as failed.
    const created_at = new Date(Date.now() - (id === 3 ? 0 : 60_000)).toISOString();
    return message(50, { user_id: 9, forwarded: true, created_at });
  };
  mockApi.messages.mockImplementation(async (id) => ({ messages: [copyIn(id)] }));
  tick('Sohbet 2');
  tick('Sohbet 3');
  await send(Promise.reject(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout')));
  expect(useToast.getState().current).toMatchObject({ title: '1 sohbete iletildi, 1 sohbete iletilemedi' });
  // Finding the messages in one target settles the matter, so the request does not go out a second
  // time.
  expect(mockApi.forward).toHaveBeenCalledTimes(1);
});

test('the one conversation that took them opens, unless the user is elsewhere by then', async () => {
  tick('Kendime not');
  tick('Sohbet 2');
  const answer = { sent: sentTo(2), failed: refusedBy(1) };
  // The user has left before the answer comes, so no conversation may open over the place they are
  // at. The choice stays on the screen, which lets the same test send again with the focus back.
  mockInFront = false;
  await send(Promise.resolve(answer));
  expect(useToast.getState().current).toMatchObject({
    kind: 'info',
    title: '1 sohbete iletildi, 1 sohbete iletilemedi',
    body: 'İlk 2 mesaj iletildi\nAyşe: Yazamazsınız.',
  });
  expect(router.replace).not.toHaveBeenCalled();
  mockInFront = true;
  await send(Promise.resolve(answer));
  expect(router.replace).toHaveBeenCalledWith({ pathname: '/sohbet/[id]', params: { id: '2' } });
});
