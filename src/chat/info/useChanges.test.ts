import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { endSession } from '@/api/sessionGuard';
import { useToast } from '@/services/toastStore';
import { useChanges } from './useChanges';

jest.mock('@/api/apiFactory', () => ({ errorMessage: jest.requireActual('@/api/errors').errorMessage }));

/** A request whose answer the test gives. */
function request() {
  const answer = Promise.withResolvers<string>();
  return { ...answer, send: jest.fn(() => answer.promise), show: jest.fn() };
}

test('changes go out one after the other, and a control asks for one at a time', async () => {
  const { result } = renderHook(() => useChanges());
  const [timer, again, policy] = [request(), request(), request()];
  act(() => result.current.make({ control: 'timer', ...timer }));
  act(() => result.current.make({ control: 'timer', ...again }));
  act(() => result.current.make({ control: 'policy', ...policy }));
  await act(async () => {});
  expect(timer.send).toHaveBeenCalled();
  expect(policy.send).not.toHaveBeenCalled();
  expect(result.current.isBusy('policy')).toBe(true);

  await act(async () => timer.reject(new ApiError('Olmadı.', 422)));
  expect(useToast.getState().current).toMatchObject({ kind: 'error', title: 'Yapılamadı', body: 'Olmadı.' });
  expect(result.current.isBusy('timer')).toBe(false);
  await act(async () => policy.resolve('yeni'));
  expect(policy.show).toHaveBeenCalledWith('yeni');
  expect(again.send).not.toHaveBeenCalled();
});

test('an answer for somebody who has signed out shows nothing', async () => {
  const { result } = renderHook(() => useChanges());
  const [late, next] = [request(), request()];
  act(() => result.current.make({ control: 'a', ...late }));
  act(() => result.current.make({ control: 'b', ...next }));
  await act(async () => {});
  endSession();
  await act(async () => late.resolve('geç'));
  expect(late.show).not.toHaveBeenCalled();
  expect(next.send).not.toHaveBeenCalled();
});
