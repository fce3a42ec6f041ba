import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { lookedFor, removal, repeated } from './repeated';
import { useToast } from './toastStore';
import { useChange } from './useChange';

const LOST = new ApiError('Bağlantı yok', 0, 'network');
const SILENT = new ApiError('Yanıt yok', 0, 'timeout');
const GONE = new ApiError('Üye bulunamadı.', 404);
const REFUSED = new ApiError('Yetkiniz yok.', 403);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** The moments, in seconds, at which something is sent while each attempt ends with the next of these errors. */
function failing(...errors: (Error | null)[]) {
  const began = Date.now();
  const moments: number[] = [];
  const send = async () => {
    moments.push((Date.now() - began) / 1000);
    const error = errors.shift();
    if (error === SILENT) await new Promise((silence) => setTimeout(silence, 20_000));
    if (error) throw error;
    return 'saved';
  };
  return { moments, send };
}

test.each([
  ['whose answer got lost has happened', [LOST, GONE], true],
  ['that is tried again later has happened', [GONE], true],
  ['that is refused has not', [REFUSED], false],
  ['without a connection has not', [LOST, LOST, LOST], false],
])('a removal %s', async (_name, errors, hasHappened) => {
  useToast.getState().hide();
  const answers = [...errors];
  const done = jest.fn();
  const remove = jest.fn(async (_id: number) => {
    throw answers.shift();
  });
  const { result } = renderHook(() => useChange({ ...removal(remove), done }));
  await act(async () => result.current.run(7));
  await act(() => jest.advanceTimersByTimeAsync(4000));
  expect(done).toHaveBeenCalledTimes(hasHappened ? 1 : 0);
  expect(useToast.getState().current === null).toBe(hasHappened);
  expect(remove).toHaveBeenCalledTimes(errors.length);
});

test.each([
  ['is sent again while the line is gone for a moment', [LOST, LOST], [0, 1, 4], 'saved'],
  ['fails within seconds without any line', [LOST, LOST, LOST], [0, 1, 4], LOST],
  ['gets one more attempt after a long silence', [SILENT, LOST], [0, 20], LOST],
  ['gets its answer at the second attempt, however long that takes', [SILENT], [0, 20], 'saved'],
  ['is not sent again once it is refused', [LOST, REFUSED], [0, 1], REFUSED],
] as const)('what only sets something %s', async (_, errors, moments, outcome) => {
  const line = failing(...errors);
  const answer = repeated(line.send).catch((error) => error);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await answer).toBe(outcome);
  expect(line.moments).toEqual(moments);
});

test('a further attempt does not undo what was chosen meanwhile', async () => {
  let isNewest = true;
  const line = failing(LOST);
  const answer = repeated(line.send, () => isNewest).catch((error) => error);
  await jest.advanceTimersByTimeAsync(500);
  isNewest = false;
  await jest.advanceTimersByTimeAsync(10_000);
  expect(await answer).toBe(LOST);
  expect(line.moments).toEqual([0]);
});

test.each([
  ['the next account', { token: null }],
  ['another business', { tenantOverride: 8 }],
])('nothing is sent again for %s', async (_, next) => {
  useSession.setState({ token: 'a', tenantOverride: null });
  const line = failing(LOST);
  void repeated(line.send).catch(() => {});
  await jest.advanceTimersByTimeAsync(500);
  useSession.setState(next);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(line.moments).toEqual([0]);
});

test.each([
  ['is sent again once it is seen to be missing', [LOST], [false], [0, 1], 'saved'],
  ['is not sent again while nobody can look', [LOST], [LOST, LOST, LOST, LOST], [0], LOST],
  ['is found when it was late', [LOST], [false, 'found'], [0], 'found'],
  ['is not sent again after a long silence: it may still be done', [SILENT], [false], [0], SILENT],
] as const)('what must not be done twice %s', async (_, errors, looks, moments, outcome) => {
  const line = failing(...errors);
  const seen: (false | string | Error)[] = [...looks];
  const look = async () => {
    const now = seen.shift() ?? false;
    if (now instanceof Error) throw now;
    return now;
  };
  const answer = lookedFor(line.send, look).catch((error) => error);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await answer).toBe(outcome);
  expect(line.moments).toEqual(moments);
});

test.each([
  ['fails at once, after its last attempt', LOST, 3000, 4000],
  ['has waited long already, at once', SILENT, 19_000, 20_000],
])('screens read the old state again only when a change is given up: one that %s', async (_, error, before, after) => {
  const isDoubtful = () => queryClient.getQueryState(['shelf'])?.isInvalidated;
  queryClient.setQueryData(['shelf'], 15);
  const line = failing(error, error, error);
  lookedFor(line.send, () => Promise.reject(LOST)).catch(() => {});
  await jest.advanceTimersByTimeAsync(before);
  expect(isDoubtful()).toBe(false);
  await jest.advanceTimersByTimeAsync(after - before);
  expect(isDoubtful()).toBe(true);
  queryClient.clear();
});
