/*
 * Checks the registration for pushes and the handling of arriving and tapped ones, with the native
 * module, the router and the calls mocked and a stub as the server. The session, the key-value
 * storage and the toasts are not mocked here, so what one test leaves in them reaches the next.
 * The session is set back before each test; tests that need a missing key or an empty toast clear
 * it themselves.
 */
import { router } from 'expo-router';
import {
  registerPush,
  requestNotificationPermission,
  syncNativeSession,
  unregisterPush,
} from '@/account/core/pushRegistration';
import * as apiFactory from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { realtime } from '@/chat/engine/realtime/realtime';
import { MireloNative } from '@/platform/mireloNative';
import * as permissions from '@/platform/permissions';
import { useToast } from '@/services/toastStore';
import { handleForegroundPush, handleNotificationResponse, wirePush } from './pushService';

/**
 * Jest moves the mock factories above the imports and lets them use outer variables only when
 * their names start with "mock". The arrow function in the factory reads this one late, when a
 * call is opened.
 */
const mockOpenFromLink = jest.fn();
jest.mock('@/calls/core/loadCalls', () => ({
  withCalls: (act: (calls: object) => void) => act({ openFromLink: mockOpenFromLink }),
}));
jest.mock('expo-router', () => ({ router: { push: jest.fn(), navigate: jest.fn() } }));
// The lists of names stand inside the factory because it runs before the constants of this file
// exist.
jest.mock('@/platform/mireloNative', () => {
  const names = [
    'configureSession',
    'clearAllNotifications',
    'clearConversationNotifications',
    'onPushToken',
    'onPush',
  ];
  const more = ['onCallAction', 'onVoipToken', 'onCallKit', 'onNotificationResponse', 'openNotificationSettings'];
  return {
    MireloNative: {
      ...Object.fromEntries([...names, ...more].map((name) => [name, jest.fn()])),
      // Plain functions, as no test counts their calls; getPushToken is a mock because the demo
      // test proves that it is not called.
      isPushAvailable: () => true,
      areNotificationsEnabled: () => true,
      getPushToken: jest.fn(async () => 'phone'),
    },
  };
});

const server = {
  registerPush: jest.fn(async () => ({ active: true })),
  unregisterPush: jest.fn(async () => {}),
  declineUrlTemplate: () => 'https://kafe.example/calls/{id}/decline',
};

// Clearing forgets the recorded calls but keeps the implementations, so the stub server goes on
// answering.
beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(apiFactory, 'getApi').mockReturnValue(server as never);
  jest.spyOn(realtime, 'resync').mockImplementation(() => {});
  // Earlier tests end signed out or in the demo; setState merges, so all four fields are given to
  // undo that.
  useSession.setState({ ready: true, token: 'secret', demo: false, server: 'https://kafe.example' });
});

test('the phone is registered while signed in and withdrawn at the sign-out', async () => {
  expect(await registerPush()).toEqual({ ok: true, active: true });
  expect(server.registerPush).toHaveBeenCalledWith('phone', '2.0.0');
  // The server cannot be reached at the sign-out, yet the stored token and the native session must
  // still go.
  server.unregisterPush.mockRejectedValueOnce(new Error('offline'));
  await unregisterPush();
  expect(server.unregisterPush).toHaveBeenCalledWith('phone');
  expect(kv.getString('push.token')).toBeUndefined();
  expect(MireloNative.configureSession).toHaveBeenLastCalledWith(null, null);
});

// The withdrawal starts first, the new sign-in runs completely, and then the old answer arrives.
// Were the token removed after that answer, the new registration would be lost.
test('a slow withdrawal does not undo the next sign-in', async () => {
  let answer = () => {};
  // A promise runs its executor at once, so answer already holds the real resolver when it is
  // called below.
  server.unregisterPush.mockReturnValueOnce(new Promise((resolve) => (answer = () => resolve(undefined))));
  const withdrawn = unregisterPush();
  await registerPush();
  syncNativeSession();
  answer();
  await withdrawn;
  expect(kv.getString('push.token')).toBe('phone');
  // The withdrawal may pass nulls earlier; what counts is that the last call carries the new
  // session.
  expect(MireloNative.configureSession).toHaveBeenLastCalledWith('secret', expect.any(String));
});

test('a failed registration tells why and keeps nothing', async () => {
  // The test before this one leaves "phone" stored, which would hide whether the failure kept
  // anything.
  kv.remove('push.token');
  server.registerPush.mockRejectedValueOnce(new Error('Sunucu bakımda.'));
  expect(await registerPush()).toEqual({ ok: false, error: 'Sunucu bakımda.' });
  expect(kv.getString('push.token')).toBeUndefined();
});

// In the demo registerPush fails without an error text and stops before it asks the phone for a
// token.
test('the native side gets the token of a real server, never the one of the demo', async () => {
  syncNativeSession();
  expect(MireloNative.configureSession).toHaveBeenCalledWith('secret', server.declineUrlTemplate());
  useSession.setState({ demo: true });
  syncNativeSession();
  expect(MireloNative.configureSession).toHaveBeenLastCalledWith(null, null);
  expect(await registerPush()).toEqual({ ok: false });
  expect(MireloNative.getPushToken).not.toHaveBeenCalled();
});

// The columns are the Android level, the system's answer, the expected result and how often the
// settings open. Below level 33 there is no runtime permission for notifications, so "denied" on
// 32 still counts as allowed. After "never_ask_again" the system shows no more dialogs, and the
// settings are the way left.
test.each([
  [32, 'denied', true, 0],
  [33, 'granted', true, 0],
  [33, 'denied', false, 0],
  [33, 'never_ask_again', false, 1],
] as const)('asked on Android level %i with the answer %s', async (level, answer, allowed, settings) => {
  kv.remove('push.asked');
  jest.spyOn(permissions, 'androidLevel').mockReturnValue(level);
  jest.spyOn(permissions, 'askNotifications').mockResolvedValue(answer);
  expect(await requestNotificationPermission()).toBe(allowed);
  expect(kv.getString('push.asked')).toBe('1');
  expect(MireloNative.openNotificationSettings).toHaveBeenCalledTimes(settings);
});

// The flag lives as long as the module and the calls are cleared before each test, so no earlier
// test in this file may call wirePush.
test('the native events are wired once', () => {
  wirePush();
  wirePush();
  expect(MireloNative.onPush).toHaveBeenCalledTimes(1);
});

// Card and button share one function, hence the same route twice. It is pushed, not navigated to,
// because this toast does not ask to reuse a screen.
test('a toast leads to its screen by the card and by the button; without a screen it only tells', () => {
  handleForegroundPush({ type: 'table_call', foreground: 'true' });
  const { action, onPress } = useToast.getState().current!;
  onPress!();
  action!.onPress();
  expect(jest.mocked(router.push).mock.calls).toEqual([['/garson-cagrilari'], ['/garson-cagrilari']]);
  handleForegroundPush({ type: 'space_event', title: 'Yarın', foreground: 'true' });
  // Comparing the whole toast also proves that it has neither onPress nor action.
  expect(useToast.getState().current).toEqual({ id: expect.any(Number), kind: 'info', title: 'Yarın', duration: 6000 });
});

test('what arrives after the sign-out is not told', () => {
  // A toast of the test before would still be current.
  useToast.getState().hide();
  useSession.setState({ token: null });
  handleForegroundPush({ type: 'table_call', title: 'Masa 4 hesap istiyor', foreground: 'true' });
  handleForegroundPush({ type: 'call', call: '9', body: 'Ayşe arıyor' });
  expect(useToast.getState().current).toBeNull();
  expect(mockOpenFromLink).not.toHaveBeenCalled();
});

describe('a tapped notice', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());
  // The handler is started, the clock moved by 21 seconds, and only then is the handler awaited.
  // Awaited first, it could hang on a timer that nobody moves.
  const tap = async (...[response]: Parameters<typeof handleNotificationResponse>) => {
    const handled = handleNotificationResponse(response);
    await jest.advanceTimersByTimeAsync(21_000);
    await handled;
  };

  test('opens its screen, however old when it does not tell its time', async () => {
    await tap({ data: { type: 'message', conv: '4' } });
    expect(router.navigate).toHaveBeenCalledWith('/sohbet/4');
    expect(realtime.resync).toHaveBeenCalledTimes(1);
  });

  test('does nothing after ten minutes, or while nobody is signed in', async () => {
    // 660,000 ms are eleven minutes, over the limit of 600,000. This tap comes while signed in and
    // the next one is fresh, so each proves one reason alone.
    await tap({ data: { type: 'message' }, at: Date.now() - 660_000 });
    useSession.setState({ token: null });
    await tap({ data: { type: 'message' }, at: Date.now() });
    expect(router.navigate).not.toHaveBeenCalled();
  });

  test('answers a call when its button says so', async () => {
    await tap({ data: { type: 'call', call: '9', name: 'Ayşe arıyor' }, action: 'accept' });
    // The id becomes a number, the name loses its "arıyor", and a payload without a kind counts as
    // an audio call.
    const call = { id: 9, kind: 'audio', name: 'Ayşe', navigate: true, answer: true };
    expect(mockOpenFromLink).toHaveBeenCalledWith(call);
    expect(router.navigate).not.toHaveBeenCalled();
  });
});
