import { useQuery } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { queryClient, retryUnanswered } from '@/api/serverCache';
import { endSession } from '@/api/sessionGuard';
import { useToast } from './toastStore';
import { useChange } from './useChange';

/** A server whose answers come when the test says so. */
function slowServer() {
  const waiting: { input: number; answer: (value: string) => void; refuse: (error: Error) => void }[] = [];
  const send = (input: number) =>
    new Promise<string>((answer, refuse) => {
      waiting.push({ input, answer, refuse });
    });
  return { waiting, send };
}

const settle = () => act(() => jest.advanceTimersByTimeAsync(5));

beforeEach(() => void jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a second tap is dropped while the first request runs', async () => {
  const { waiting, send } = slowServer();
  const done = jest.fn();
  const { result } = renderHook(() => useChange({ send, done }));
  act(() => {
    result.current.run(1);
    result.current.run(1);
  });
  await settle();
  expect(waiting).toHaveLength(1);
  expect(result.current).toMatchObject({ busy: true, input: 1 });
  waiting[0]!.answer('ok');
  await settle();
  expect(done.mock.calls).toEqual([['ok', 1]]);
  expect(result.current.busy).toBe(false);
});

test('changes of one order follow one another, also from different places', async () => {
  const { waiting, send } = slowServer();
  const first = renderHook(() => useChange({ send, order: 'settings' }));
  const second = renderHook(() => useChange({ send, order: 'settings' }));
  act(() => {
    first.result.current.run(1);
    second.result.current.run(2);
    first.result.current.run(3);
  });
  for (const expected of [[1], [1, 2], [1, 2, 3]]) {
    await settle();
    expect(waiting.map(({ input }) => input)).toEqual(expected);
    // A refusal does not hold up what waits behind it.
    if (expected.length === 1) waiting.at(-1)!.refuse(new ApiError('Olmadı.', 422));
    else waiting.at(-1)!.answer('ok');
  }
});

test('a screen that was left takes in the answer but does not navigate', async () => {
  const { waiting, send } = slowServer();
  const done = jest.fn();
  const onScreen = jest.fn();
  const { result, unmount } = renderHook(() => useChange({ send, done, onScreen }));
  act(() => result.current.run(1));
  await settle();
  unmount();
  waiting[0]!.answer('ok');
  await settle();
  expect(done).toHaveBeenCalledTimes(1);
  expect(onScreen).not.toHaveBeenCalled();
});

test('a failure is told, unless the caller tells it or the session has ended', async () => {
  const { waiting, send } = slowServer();
  const failed = jest.fn<unknown, []>(() => undefined);
  const { result } = renderHook(() => useChange({ send, failed, failure: 'Kaydedilemedi' }));
  const fail = async (before = () => {}) => {
    useToast.getState().hide();
    act(() => result.current.run(1));
    await settle();
    before();
    waiting.at(-1)!.refuse(new ApiError('Bağlantı yok.', 0));
    await settle();
    return useToast.getState().current;
  };
  expect(await fail()).toMatchObject({ kind: 'error', title: 'Kaydedilemedi', body: 'Bağlantı yok.' });
  failed.mockReturnValueOnce(false);
  expect(await fail()).toBeNull();
  expect(await fail(endSession)).toBeNull();
  expect(failed).toHaveBeenCalledTimes(2);
});

test('a form shows the reason itself, as long as it is there', async () => {
  const { waiting, send } = slowServer();
  const failure = jest.fn();
  const { result, unmount } = renderHook(() => useChange({ send, failure }));
  const refuse = async () => {
    waiting.at(-1)!.refuse(new ApiError('Bu ad alınmış.', 422));
    await settle();
  };
  useToast.getState().hide();
  act(() => result.current.run(1));
  await settle();
  await refuse();
  expect(failure).toHaveBeenCalledWith('Bu ad alınmış.', expect.any(ApiError));
  expect(useToast.getState().current).toBeNull();

  act(() => result.current.run(2));
  await settle();
  unmount();
  await refuse();
  expect(failure).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current).toMatchObject({ body: 'Bu ad alınmış.' });
});

test('an answer is for what the screen was about when it was asked for', async () => {
  const { waiting, send } = slowServer();
  const closed = jest.fn();
  const { result, rerender } = renderHook((message: string) => useChange({ send, onScreen: () => closed(message) }), {
    initialProps: 'first',
  });
  act(() => result.current.run(1));
  await settle();
  rerender('second');
  waiting[0]!.answer('ok');
  await settle();
  expect(closed.mock.calls).toEqual([['first']]);
});

test.each([
  ['has been done all the same', true, true],
  ['has not been done', false, false],
])('after silence it looks, before anything is told: what %s', async (_, isThere, isDone) => {
  const { waiting, send } = slowServer();
  const done = jest.fn();
  const { result } = renderHook(() => useChange({ send, find: async () => isThere && 'found', done }));
  useToast.getState().hide();
  act(() => result.current.run(1));
  await settle();
  waiting[0]!.refuse(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'));
  await settle();
  expect(done.mock.calls).toEqual(isDone ? [['found', 1]] : []);
  expect(useToast.getState().current === null).toBe(isDone);
});

test('what a dead line has left in doubt is read again once it is whole', async () => {
  let isDone = false;
  const queryKey = ['switch'];
  const { result } = renderHook(() => useQuery({ queryKey, queryFn: async () => isDone }, queryClient));
  await settle();
  const dead = async () => {
    throw new ApiError('', 0, 'network');
  };
  const change = renderHook(() => useChange<void, boolean>({ send: dead, find: dead }));
  act(() => change.result.current.run());
  // Until it is given up.
  await act(() => jest.advanceTimersByTimeAsync(4000));
  isDone = true;
  expect(result.current.data).toBe(false);
  void retryUnanswered();
  await settle();
  expect(result.current.data).toBe(true);
});
