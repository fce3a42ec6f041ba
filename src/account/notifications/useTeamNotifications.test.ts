/*
 * Checks what happens when the request to read all notifications dies without an answer. The hook
 * then has to judge from the unread list whether the request took effect. In all three cases it
 * may be sent only once, and a toast may appear only when an old notification is still unread.
 */
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { useToast } from '@/services/toastStore';
import { useReading } from './useTeamNotifications';

const mockApi = { readAllNotifications: jest.fn(), notifications: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => mockApi }));

const HOUR_MS = 3_600_000;
const unread = (age: number) => ({ id: 7, created_at: new Date(Date.now() - age).toISOString() });

test.each([
  ['it was done', [], true],
  ['it was done, and another one has come since', [0], true],
  ['it was not done', [HOUR_MS], false],
])('reading all without an answer is never asked for twice: %s', async (_, ages, isDone) => {
  useToast.setState({ current: null });
  mockApi.readAllNotifications.mockReset().mockRejectedValue(new ApiError('', 0, 'network'));
  mockApi.notifications.mockImplementation(async () => ({ notifications: ages.map(unread) }));
  jest.useFakeTimers();
  const { result } = renderHook(useReading);
  act(() => void result.current.readAll());
  // Fake time runs for ten seconds, so that a later repeat would be counted too.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  jest.useRealTimers();
  expect(mockApi.readAllNotifications).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current === null).toBe(isDone);
});
