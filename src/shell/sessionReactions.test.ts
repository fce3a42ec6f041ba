import { router } from 'expo-router';
import { queryClient } from '@/api/serverCache';
import { realtime } from '@/chat/engine/realtime';
import { setPendingInvite, takePendingInvite } from './inviteStore';
import { reactToSession } from './sessionReactions';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/chat/engine/realtime', () => ({ realtime: { start: jest.fn(), stop: jest.fn() } }));

test('a kept invitation opens shortly after the sign-in, once', () => {
  jest.useFakeTimers();
  setPendingInvite('abc123');
  reactToSession(true);
  expect(realtime.start).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(899);
  expect(router.push).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(router.push).toHaveBeenCalledWith({ pathname: '/t/[code]', params: { code: 'abc123' } });
  expect(takePendingInvite()).toBeNull();
  jest.useRealTimers();
});

test('without an account nothing of the last one is left', () => {
  queryClient.setQueryData(['conversations'], ['secret']);
  reactToSession(false);
  expect(realtime.stop).toHaveBeenCalledTimes(1);
  expect(queryClient.getQueryData(['conversations'])).toBeUndefined();
});
