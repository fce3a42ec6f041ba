import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { removal } from './removal';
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
