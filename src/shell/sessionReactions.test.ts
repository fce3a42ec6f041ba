/*
 * Calls reactToSession directly, as at a sign-in or sign-out, and looks at what it opens, starts
 * or clears. The router and the realtime connection are mocked, while the stores are filled and
 * read as they are. Fake timers step through the delay before a screen opens.
 */
import { router } from 'expo-router';
import { setReportUnseen, useReportUnseen } from '@/account/core/reportTarget';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useGroupLive } from '@/calls/core/groupCallStore';
import { useChatCounts } from '@/chat/engine/conversations/conversationList';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useCommunityUnread } from '@/community/core/communityStores';
import { MireloNative } from '@/platform/mireloNative';
import { onErrand } from '@/services/cameraErrand';
import { dropPendingInvite, setPendingInvite } from '@/services/inviteStore';
import { toast, useToast } from '@/services/toastStore';
import { reactToSession } from './sessionReactions';

jest.mock('expo-router', () => ({ router: { push: jest.fn(), navigate: jest.fn() } }));
jest.mock('@/chat/engine/realtime/realtime', () => ({ realtime: { start: jest.fn(), stop: jest.fn() } }));

// The delay is 900 ms: nothing may open at 899, and one more millisecond brings the invitation.
test('a kept invitation opens shortly after the sign-in', () => {
  jest.useFakeTimers();
  setPendingInvite('abc123');
  reactToSession(true);
  expect(realtime.start).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(899);
  expect(router.push).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(router.push).toHaveBeenCalledWith({ pathname: '/t/[code]', params: { code: 'abc123' } });
  // A kept invitation would open again in the next test, which also signs in.
  dropPendingInvite('abc123');
  jest.useRealTimers();
});

test('whoever took a photo when the phone ended the app comes back to its conversation, but not much later', () => {
  jest.useFakeTimers();
  // The promise never settles, as when the app ends while the camera is open, so the errand for
  // conversation 5 stays unfinished.
  void onErrand(5, () => new Promise(() => {}));
  reactToSession(true);
  jest.advanceTimersByTime(900);
  expect(router.navigate).toHaveBeenCalledWith({ pathname: '/sohbet/[id]', params: { id: '5' } });
  // Ten minutes later the errand is too old: the second sign-in adds no navigation, and the count
  // stays at one.
  jest.advanceTimersByTime(600_000);
  reactToSession(true);
  jest.advanceTimersByTime(900);
  expect(router.navigate).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});

test('without an account nothing of the last one is left', () => {
  jest.spyOn(MireloNative, 'clearAllNotifications');
  useSession.setState({ token: 'jeton' });
  queryClient.setQueryData(['conversations'], ['secret']);
  // Its key starts with the server configuration's name, which the removal spares.
  queryClient.setQueryData(['config', 'https://kafe.example'], { features: { signup: false } });
  useChatCounts.getState().set({ total: 3, requests: 1 });
  useCommunityUnread.getState().set({ n: 3, requests: 1 });
  setReportUnseen(3);
  useGroupLive.setState({ byConv: { 5: {} as never } });
  // This toast has no onPress, so it is its kind "message" that gets it closed.
  toast.show({ kind: 'message', title: 'Mert', body: 'Maaşlar yattı mı?' });
  useSession.setState({ token: null });
  reactToSession(false);
  expect(realtime.stop).toHaveBeenCalledTimes(1);
  expect(queryClient.getQueryData(['conversations'])).toBeUndefined();
  // A signed-out page has asked for it already.
  expect(queryClient.getQueryData(['config', 'https://kafe.example'])).toBeTruthy();
  // Each store was given a 3, so finding none shows that the old count is gone.
  for (const store of [useChatCounts, useCommunityUnread]) expect(Object.values(store.getState())).not.toContain(3);
  expect(useReportUnseen.getState().n).toBe(0);
  expect(useGroupLive.getState().byConv).toEqual({});
  expect(useToast.getState().current).toBeNull();
  expect(MireloNative.clearAllNotifications).toHaveBeenCalled();

  // An info toast that leads somewhere belongs to the old account and closes; the plain one below
  // stays, since it tells why the session ended.
  toast.show({ kind: 'info', title: 'Masa 4 hesap istiyor', onPress: jest.fn() });
  reactToSession(false);
  expect(useToast.getState().current).toBeNull();
  toast.info('Oturumunuz kapatıldı');
  reactToSession(false);
  expect(useToast.getState().current?.title).toBe('Oturumunuz kapatıldı');
});
