import { router } from 'expo-router';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { idleCall, useCall } from '@/calls/core/callStore';
import { closeApp } from '@/platform/backButton';
import { MireloNative } from '@/platform/mireloNative';
import { clearErrors, readErrors } from '@/services/errorLog';
import { pushOverlay } from '@/services/overlayStack';
import { BackButton } from './backButton';

const mockClear = jest.fn();
jest.mock('@/calls/core/loadCalls', () => ({
  withCalls: (act: (calls: object) => void) => act({ clear: mockClear }),
}));
jest.mock('expo-router', () => ({ router: { canGoBack: jest.fn(), back: jest.fn(), replace: jest.fn() } }));
jest.mock('@/platform/backButton', () => ({ closeApp: jest.fn() }));

const mocked = jest.mocked(router);
const personal = { user: {}, account: { type: 'personal' } } as unknown as Me;
let hints: (string | null)[];
let button: BackButton;

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  jest.clearAllMocks();
  hints = [];
  button = new BackButton((hint) => hints.push(hint));
  useSession.setState({ token: 't', me: null, lock: null });
  useCall.setState(idleCall);
  clearErrors();
});
afterEach(() => {
  button.resetGuard();
  jest.useRealTimers();
});

function pressAfter(ms: number): void {
  jest.advanceTimersByTime(ms);
  button.press();
}

test('two quick presses go back one screen only', () => {
  mocked.canGoBack.mockReturnValue(true);
  button.routeChanged('/sohbet/1');
  pressAfter(0);
  pressAfter(200);
  expect(mocked.back).toHaveBeenCalledTimes(1);
  pressAfter(200);
  expect(mocked.back).toHaveBeenCalledTimes(2);
});

test('on a root screen the eighth press leaves, and closing a sheet starts the count again', () => {
  mocked.canGoBack.mockReturnValue(false);
  button.routeChanged('/');
  for (let i = 0; i < 7; i++) pressAfter(100);
  expect(hints.at(-1)).toBe('Çıkmak için bir kez daha basın');

  const close = jest.fn();
  pushOverlay(close);
  pressAfter(100);
  expect(close).toHaveBeenCalledTimes(1);
  expect(hints.at(-1)).toBeNull();

  for (let i = 0; i < 7; i++) pressAfter(100);
  expect(closeApp).not.toHaveBeenCalled();
  pressAfter(100);
  expect(closeApp).toHaveBeenCalledTimes(1);
});

test('the hint goes away when nobody presses on', () => {
  mocked.canGoBack.mockReturnValue(false);
  button.routeChanged('/');
  pressAfter(0);
  jest.advanceTimersByTime(1599);
  expect(hints.at(-1)).toBe('Çıkmak için 7 kez daha basın');
  jest.advanceTimersByTime(1);
  expect(hints.at(-1)).toBeNull();
});

test('behind the lock screen back never walks through the screens', () => {
  mocked.canGoBack.mockReturnValue(true);
  useSession.setState({ me: personal, lock: { code: 'upgrade_required', message: '' } });
  button.routeChanged('/sohbet/1');
  pressAfter(0);
  expect(mocked.back).not.toHaveBeenCalled();
  expect(hints.at(-1)).toBe('Çıkmak için 7 kez daha basın');
});

test('a running call goes on in the background, or else beside the app’s other screens, and an ended one is cleared', () => {
  const toBack = jest.spyOn(MireloNative, 'moveTaskToBack').mockReturnValueOnce(true);
  mocked.canGoBack.mockReturnValue(true);
  button.routeChanged('/arama/7');
  useCall.setState({ phase: 'ringing', id: 7 });
  pressAfter(0);
  expect(toBack).toHaveBeenCalledTimes(1);
  expect(mocked.back).not.toHaveBeenCalled();
  pressAfter(0);
  expect(mocked.back).toHaveBeenCalledTimes(1);
  expect(closeApp).not.toHaveBeenCalled();

  useCall.setState({ phase: 'ended' });
  pressAfter(0);
  expect(mockClear).toHaveBeenCalledTimes(1);
});

test('a failing router is logged and the press still counts as handled', () => {
  mocked.canGoBack.mockReturnValue(false);
  mocked.replace.mockImplementation(() => {
    throw new Error('no navigator');
  });
  useSession.setState({ me: personal });
  button.routeChanged('/profil');
  expect(button.press()).toBe(true);
  expect(mocked.replace).toHaveBeenCalledWith('/mesajlar');
  expect(readErrors()).toMatchObject([{ kind: 'js', message: 'no navigator', route: '/profil' }]);
});

test('during a call, the panels of the screen beneath stay open', () => {
  const close = jest.fn();
  const remove = pushOverlay(close, '/garson/A2');
  useCall.setState({ phase: 'incoming' });
  button.routeChanged('/arama/9');
  pressAfter(0);
  expect(close).not.toHaveBeenCalled();
  button.routeChanged('/garson/A2');
  pressAfter(0);
  expect(close).toHaveBeenCalledTimes(1);
  remove();
});
