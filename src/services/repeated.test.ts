import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { removal, repeated } from './repeated';
import { useToast } from './toastStore';
import { useChange } from './useChange';

const LOST = new ApiError('Bağlantı yok', 0, 'network');
const GONE = new ApiError('Üye bulunamadı.', 404);
const REFUSED = new ApiError('Yetkiniz yok.', 403);

test.each([
  ['whose answer got lost has happened', [LOST, GONE], true],
  ['that is tried again later has happened', [GONE], true],
  ['that is refused has not', [REFUSED], false],
  ['without a connection has not', [LOST, LOST], false],
])('a removal %s', async (_name, errors, hasHappened) => {
  useToast.getState().hide();
  const answers = [...errors];
  const done = jest.fn();
  const remove = jest.fn(async (_id: number) => {
    throw answers.shift();
  });
  const { result } = renderHook(() => useChange({ ...removal(remove), done }));
  await act(async () => result.current.run(7));
  await act(async () => {});
  expect(done).toHaveBeenCalledTimes(hasHappened ? 1 : 0);
  expect(useToast.getState().current === null).toBe(hasHappened);
  expect(remove).toHaveBeenCalledTimes(errors.length);
});

test('what only sets something is sent again after silence, and a refusal is told at once', async () => {
  const save = jest.fn<Promise<void>, [boolean]>();
  const done = jest.fn();
  const { result } = renderHook(() => useChange({ repeatable: true, send: save, done }));
  save.mockRejectedValueOnce(LOST).mockResolvedValueOnce();
  await act(async () => result.current.run(true));
  expect(save.mock.calls).toEqual([[true], [true]]);
  expect(done).toHaveBeenCalledTimes(1);
  save.mockRejectedValue(REFUSED);
  await act(async () => result.current.run(false));
  expect(save).toHaveBeenCalledTimes(3);
});

test('a second attempt does not undo what was chosen meanwhile', async () => {
  const send = jest.fn().mockRejectedValue(LOST);
  await expect(repeated(send, () => false)).rejects.toBe(LOST);
  expect(send).toHaveBeenCalledTimes(1);
});

test('a second attempt has its time, and its answer counts', async () => {
  jest.useFakeTimers();
  const send = jest.fn().mockRejectedValueOnce(LOST);
  send.mockImplementationOnce(() => new Promise((answer) => setTimeout(answer, 15_000, 'saved')));
  const slow = repeated(send);
  await jest.advanceTimersByTimeAsync(15_000);
  expect(await slow).toBe('saved');
  jest.useRealTimers();

  send.mockRejectedValueOnce(LOST).mockRejectedValueOnce(REFUSED);
  await expect(repeated(send)).rejects.toBe(REFUSED);
});
