import { message } from '@test/chatFixtures';
import { act, cleanup, renderHook } from '@testing-library/react';
import { AccessibilityInfo } from 'react-native';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { realtime } from '@/chat/engine/realtime/realtime';
import { emptyThread, type ThreadState, useThreads } from '@/chat/engine/threads/threads';
import { toast, useToast } from '@/services/toastStore';
import { useThreadLife } from './useThreadLife';

const mockApi = {
  messages: jest.fn(),
  markRead: jest.fn(async () => 0),
  typing: jest.fn(async () => {}),
  wait: () => new Promise(() => {}),
};
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/errors'),
  getApi: () => mockApi,
}));
let mockFocused = true;
const mockBack = jest.fn();
jest.mock('expo-router', () => ({
  router: { canGoBack: () => true, back: () => mockBack() },
  useIsFocused: () => mockFocused,
}));

const page = { messages: [], has_before: false };
const settle = () => act(async () => {});
const open = () => renderHook(() => useThreadLife({ id: 5, unread: 0, messageId: 0 }));

beforeEach(() => {
  useThreads.getState().reset();
  useToast.getState().hide();
  mockFocused = true;
  jest.clearAllMocks();
  mockApi.messages.mockResolvedValue(page);
});
afterEach(cleanup);

test('whoever was let in again is not thrown out for what the last opening learnt', async () => {
  useThreads.setState({ threads: { 5: { ...emptyThread, gone: true } } });
  open();
  await settle();
  expect(mockBack).not.toHaveBeenCalled();
});

test('a conversation that has gone closes its own screen, not the one above it', async () => {
  mockFocused = false;
  mockApi.messages.mockRejectedValue(new ApiError('Sohbet bulunamadı.', 404, null));
  const { rerender } = open();
  await settle();
  expect(mockBack).not.toHaveBeenCalled();
  mockFocused = true;
  rerender();
  await settle();
  expect(mockBack).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current).toMatchObject({
    title: 'Sohbet kapandı',
    body: 'Bu sohbete artık erişiminiz yok.',
  });
});

test('the screen in front holds its conversation, reads it, and says when the user stops typing', async () => {
  const { rerender } = open();
  await settle();
  expect(realtime.activeConversation).toBe(5);
  expect(mockApi.markRead).toHaveBeenCalledWith(5);
  expect(mockApi.typing).not.toHaveBeenCalled();
  mockFocused = false;
  rerender();
  await settle();
  expect(realtime.activeConversation).toBeNull();
  expect(mockApi.typing).toHaveBeenCalledWith(5, true);
});

test('an opened conversation takes away the notice of its own new message, and no other', async () => {
  const title = () => useToast.getState().current?.title;
  toast.show({ kind: 'message', title: 'Mutfak', conversationId: 6 });
  open();
  await settle();
  expect(title()).toBe('Mutfak');
  cleanup();
  toast.show({ kind: 'message', title: 'Moda', conversationId: 5 });
  open();
  await settle();
  expect(title()).toBeUndefined();
});

test('what others write in the open conversation is read out, and nothing older or of one’s own', async () => {
  const said = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockReturnValue(undefined);
  useSession.setState({ me: { user: { id: 1 } } as Me });
  mockApi.messages.mockResolvedValue({ ...page, messages: [message(1), message(2)] });
  open();
  await settle();
  const show = (more: Partial<ThreadState>) =>
    act(() => useThreads.setState(({ threads }) => ({ threads: { 5: { ...threads[5]!, ...more } } })));
  const two = [message(1), message(2)];
  show({ messages: [...two, message(3, { user_id: 1 }), message(-1, { user_id: 1 })] });
  show({ messages: [message(1)], hasAfter: true });
  show({ messages: [...two, message(4, { type: 'voice', body: '' })], hasAfter: false });
  show({ typing: ['Mert'] });
  expect(said.mock.calls).toEqual([['Mert Çağlar: 🎤 Sesli mesaj']]);
});
