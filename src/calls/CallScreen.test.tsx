import { answerCalls, pass, record, ring, server, talk, view } from '@test/callFixture';
import { act, cleanup, fireEvent, render } from '@testing-library/react';
import { router } from 'expo-router';
import { MireloNative } from '@/platform/mireloNative';
import CallScreen from './CallScreen';
import { calls } from './direct/callManager';
import { CallControls } from './screen/CallControls';

jest.mock('@/platform/webrtc', () => require('@test/fakeWebrtc'));
jest.mock('./screen/CallLayout', () => ({ CallLayout: ({ name }: { name: string }) => name, CallGround: () => null }));
jest.mock('@/chat/engine/config/chatConfigQuery', () => ({ useChatConfig: () => ({}) }));
let mockParams: Record<string, string>;
let mockFocused: boolean;
jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn(), canGoBack: () => true },
  useRoute: () => ({ params: mockParams }),
  useIsFocused: () => mockFocused,
}));

afterEach(cleanup);
answerCalls();

const open = async (params: Record<string, string>) => {
  mockParams = params;
  mockFocused = true;
  const screen = render(<CallScreen />);
  await act(() => pass());
  return screen;
};
const later = (ms: number) => act(() => pass(ms));

test('a call opened by its address is looked up before the screen may leave, and stays when it rings', async () => {
  const answer = Promise.withResolvers<object>();
  server.callState.mockReturnValueOnce(answer.promise);
  const { container } = await open({ id: '801', ad: 'Ayşe' });
  await later(5000);
  expect(router.back).not.toHaveBeenCalled();
  server.state = { call: { ...record, id: 801 } };
  answer.resolve(server.state);
  await later(100);
  expect(view().phase).toBe('incoming');
  expect(router.back).not.toHaveBeenCalled();

  act(() => calls.decline());
  await later(949);
  expect(router.back).not.toHaveBeenCalled();
  // While the screen leaves, it must not name somebody else.
  expect(container.textContent).toBe('');
  await later(1);
  expect(router.back).toHaveBeenCalledTimes(1);
});

test('the screen leaves when nothing came of the look-up, and never from beneath another one', async () => {
  server.callState.mockRejectedValueOnce(new Error('offline'));
  const { rerender } = await open({ id: '802' });
  mockFocused = false;
  rerender(<CallScreen />);
  await later(1000);
  expect(router.back).not.toHaveBeenCalled();
  mockFocused = true;
  rerender(<CallScreen />);
  await later(50);
  expect(router.back).toHaveBeenCalledTimes(1);
});

test('nobody has to wait for the look-up on a slow line, and a call that rings after all brings its screen', async () => {
  const answer = Promise.withResolvers<object>();
  server.callState.mockReturnValueOnce(answer.promise);
  const { unmount } = await open({ id: '803' });
  const { getByRole } = render(<CallControls />);
  fireEvent.click(getByRole('button', { name: 'Kapat' }));
  expect(router.back).toHaveBeenCalledTimes(1);
  unmount();
  expect(router.push).not.toHaveBeenCalled();
  server.state = { call: { ...record, id: 803 } };
  answer.resolve(server.state);
  await later(100);
  expect(view().phase).toBe('incoming');
  expect(router.push).toHaveBeenCalledTimes(1);
});

test('the phone’s notice answers the call that rings, once', async () => {
  const id = await ring();
  await open({ id: String(id), cevapla: '1' });
  await later(100);
  expect(server.acceptCall).toHaveBeenCalledTimes(1);
});

test('a running call is left to itself, and a locked phone shows no other screen', async () => {
  await talk();
  const showWhenLocked = jest.spyOn(MireloNative, 'setShowWhenLocked');
  const { rerender, unmount } = await open({ id: '7' });
  await later(100);
  expect(showWhenLocked).not.toHaveBeenCalled();
  mockFocused = false;
  rerender(<CallScreen />);
  expect(showWhenLocked.mock.calls).toEqual([[false]]);
  unmount();
  expect(view().phase).toBe('active');
});
