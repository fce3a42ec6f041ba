/*
 * Runs useTransition against a mocked server to see when a decision is sent, withheld or
 * recognised as already done. mockLook answers reads of the request and mockMove the transition
 * itself. What counts is the number of moves and the toast the user ends up with. Time is faked,
 * so the waits of the hook pass only when a test advances the clock.
 */
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { MaterialRequest, MaterialRequestEvent } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { bizKeys } from '../../core/bizKeys';
import { useTransition } from './useTransition';

jest.useFakeTimers();
/**
 * Jest lifts jest.mock above these lines and lets its factory refer only to outer variables whose
 * names begin with mock. They are read when getApi is called, by which time they are set.
 */
const mockLook = jest.fn();
const mockMove = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ materialRequest: mockLook, transitionMaterialRequest: mockMove }),
}));

// Without a cached record its age counts from 0, so the hook looks at the server before it sends.
// Tests that want a fresh record put one in themselves.
beforeEach(() => queryClient.clear());

const event = (id: number, type: string, user: string) =>
  ({ id, type, user, label: type, at: new Date().toISOString() }) as MaterialRequestEvent;
const request = (status: string, ...timeline: MaterialRequestEvent[]) =>
  ({ id: 7, status, timeline, can: { reject: true } }) as MaterialRequest;
const created = event(1, 'created', 'Mert');
/**
 * What the user has on screen when deciding. An event counts as news only if its id is missing
 * here.
 */
const seen = request('pending', created);

// The last column tells whether the rejection goes out. It is withheld when the event matching the
// present status is new and is not this user's own rejection. A comment does not match 'pending',
// so it blocks nothing; an approval by Ayşe blocks, since it is a different step. A look that
// fails or stays silent does not hold the decision back.
test.each<[string, MaterialRequest | ApiError | null, boolean]>([
  ['nobody has touched', seen, true],
  ['somebody has commented on', request('pending', event(2, 'comment', 'Mert'), created), true],
  ['somebody else has approved', request('approved', event(2, 'approved', 'Elif'), created), false],
  ['another phone of the same account has approved', request('approved', event(2, 'approved', 'Ayşe'), created), false],
  ['this phone has rejected without hearing of it', request('rejected', event(2, 'rejected', 'Ayşe'), created), true],
  ['cannot be looked at', new ApiError('', 0, 'network'), true],
  ['is not told of for long', null, true],
])('rejecting a request that %s', async (_, now, isSent) => {
  mockLook.mockImplementation(async () => {
    if (now instanceof ApiError) throw now;
    return now ?? new Promise(() => {});
  });
  mockMove.mockReset().mockResolvedValue({ ok: true, message: 'Talep reddedildi.', warning: null, request: seen });
  // Own events are recognised by this name. The session is not reset between tests, so the later
  // ones act as Ayşe too.
  useSession.setState({ me: { user: { id: 1, name: 'Ayşe' } } as never });
  const onOver = jest.fn();
  const options = { request: seen, reload: async () => {}, onOver, onNoteFault: () => {} };
  const { result } = renderHook(() => useTransition(options));
  act(() => result.current.run({ action: 'reject', note: 'Depoda yok' }));
  // Longer than the 1500 ms the hook waits for a look, so the silent server has been given up by
  // then.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(mockMove).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(useToast.getState().current?.title).toBe(isSent ? 'Talep reddedildi.' : 'Yapılamadı');
});

const KEY = bizKeys.materialRequest(7, null);
/**
 * Renders the hook afresh, approves and lets five seconds pass. The default reload leaves the
 * cache as it is.
 */
const approve = (held: MaterialRequest, reload = async () => {}) => {
  const options = { request: held, reload, onOver: jest.fn(), onNoteFault: () => {} };
  const { result } = renderHook(() => useTransition(options));
  return act(async () => {
    result.current.run({ action: 'approve' });
    await jest.advanceTimersByTimeAsync(5000);
  });
};

test.each([
  ['goes out at once', 4, 0],
  ['follows a look', 6, 1],
])('a decision on a record that came some seconds ago %s', async (_, seconds, looks) => {
  mockLook.mockReset().mockResolvedValue(seen);
  mockMove.mockReset().mockResolvedValue({ ok: true, message: 'Onaylandı.', warning: null, request: seen });
  // Backdates the record around the limit of 5000 ms: at 4 seconds it is fresh enough to send at
  // once, at 6 the server is asked first.
  queryClient.setQueryData(KEY, seen, { updatedAt: Date.now() - seconds * 1000 });
  await approve(seen);
  expect([mockLook.mock.calls.length, mockMove.mock.calls.length]).toEqual([looks, 1]);
});

test('what has happened is not told as failed, though neither its answer nor the look for it came', async () => {
  mockMove.mockReset().mockRejectedValue(new ApiError('', 0, 'network'));
  mockLook.mockReset().mockRejectedValue(new ApiError('', 0, 'network'));
  queryClient.setQueryData(KEY, seen);
  const approved = () => request('approved', event(2, 'approved', 'Ayşe'), created);
  // Here reload is the only source of the truth. It puts event 2 into the cache, which is new
  // compared with the held record and Ayşe's own, so the hook reports success under that event's
  // label.
  await approve(seen, async () => void queryClient.setQueryData(KEY, approved()));
  expect(useToast.getState().current).toMatchObject({ kind: 'success', title: 'approved' });
});

test('a decision waits out a moment without a line, and is taken once', async () => {
  const lost = new ApiError('', 0, 'network');
  mockMove.mockReset().mockRejectedValueOnce(lost);
  mockMove.mockResolvedValue({ ok: true, message: 'Onaylandı.', warning: null, request: seen });
  // The look after the failed move fails as well; the next one shows the request unmoved, which
  // permits a second sending.
  mockLook.mockReset().mockRejectedValueOnce(lost).mockResolvedValue(seen);
  queryClient.setQueryData(KEY, seen);
  await approve(seen);
  expect(useToast.getState().current).toMatchObject({ kind: 'success', title: 'Onaylandı.' });
  expect(mockMove).toHaveBeenCalledTimes(2);

  // This time only the answer gets lost.
  mockMove.mockReset().mockRejectedValue(lost);
  // Each move fails from here on, so success can come only from finding the approval in the
  // record. One call proves that it was not sent again.
  mockLook.mockResolvedValue(request('approved', event(2, 'approved', 'Ayşe'), created));
  await approve(seen);
  expect(useToast.getState().current).toMatchObject({ kind: 'success', title: 'approved' });
  expect(mockMove).toHaveBeenCalledTimes(1);
});

// The cache is empty, so a look precedes the sending. That look fails and the move goes out and is
// lost; the look for its result fails too. Later looks show Elif's rejection, so the repeat stops
// before a second move.
test('a decision that waited for the line undoes none that somebody else has taken meanwhile', async () => {
  const lost = new ApiError('', 0, 'network');
  mockMove.mockReset().mockRejectedValueOnce(lost);
  mockMove.mockResolvedValue({ ok: true, message: 'Onaylandı.', warning: null, request: seen });
  // Without a line nobody can look, either.
  mockLook.mockReset().mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  mockLook.mockResolvedValue(request('rejected', event(2, 'rejected', 'Elif'), created));
  await approve(seen);
  expect(mockMove).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current?.body).toMatch(/^Elif bu arada değiştirdi/);
});
