/*
 * Runs the upload hook against a mocked API and follows a post through cancelling, repeating and
 * arriving. Fake timers let the pauses between attempts pass at once. The toasts and the query
 * cache are the real ones, so the tests read the outcome there, from the calls to the API and from
 * what the hook returns.
 */
import { anyPost } from '@test/communityFixtures';
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { CommunityPost, CommunityUploadOptions } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { CK } from '../core/communityKeys';
import type { NewPost } from './createPost';
import { useSendPost } from './useSendPost';

const mockCreate = jest.fn();
const mockDelete = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ community: { createPost: mockCreate, deletePost: mockDelete } }),
}));
jest.mock('expo-router', () => ({ useIsFocused: () => true, router: { replace: jest.fn() } }));

/**
 * Lets pending promises and very short timers finish, but not the pause before a repeated attempt.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(5));
/**
 * Stands for an attempt that got no answer, in contrast to the 422 below, which is a clear
 * refusal.
 */
const lost = new ApiError('', 0, 'network');
const made = anyPost(7);
const input: NewPost = { caption: 'Merhaba', photos: [], visibility: 'public', comments_enabled: true, draft: false };

beforeEach(() => void jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// The columns are the moment of cancelling, the part uploaded by then, the answer to the post, the
// refusal of its removal, and what should follow. No `told` means that no toast appears.
test.each<[string, number, CommunityPost | ApiError, ApiError | null, { deleted: boolean; told?: string }]>([
  ['on its way', 0.6, new ApiError('', -1, 'aborted'), null, { deleted: false }],
  ['with the server, which makes it', 1, made, null, { deleted: true }],
  ['with the server, which keeps it', 1, made, lost, { deleted: true, told: 'İptal edilemedi' }],
  ['with the server, which refuses it', 1, new ApiError('', 422), null, { deleted: false }],
  ['with the server, whose answer gets lost', 1, lost, null, { deleted: false, told: 'Gönderi paylaşılmış olabilir' }],
])('a post cancelled while it is %s', async (_where, progress, answer, refusal, { deleted, told }) => {
  useToast.setState({ current: null });
  mockDelete.mockReset().mockImplementation(() => (refusal ? Promise.reject(refusal) : Promise.resolve()));
  let finish = () => {};
  let signal: AbortSignal | undefined;
  // Keeps the signal and reports the progress at once, then leaves the request open until finish
  // is called.
  mockCreate.mockImplementation((_input, options: CommunityUploadOptions) => {
    signal = options.signal;
    options.onProgress?.(progress);
    // This promise does not listen to the signal, so the row for an aborted upload has to bring
    // its own error.
    return new Promise((resolve, reject) => {
      finish = () => (answer instanceof ApiError ? reject(answer) : resolve(answer));
    });
  });
  const { result, unmount } = renderHook(useSendPost);
  act(() => result.current.send(input));
  await settle();
  // True means that the screen may be left, whichever way the upload ends afterwards.
  expect(result.current.cancel()).toBe(true);
  // Leaving the screen aborts an upload as well, except one cancelled after it was sent whole. Its
  // answer is still needed to take the post back.
  unmount();
  // A progress of 0.6 lies below ALL_SENT, so the request is stopped. At 1 the server has
  // everything, and it is left to run.
  expect(signal?.aborted).toBe(progress < 1);
  finish();
  // Long enough for a repeated attempt to show itself, had one been made.
  await act(() => jest.advanceTimersByTimeAsync(4000));
  // Without a removal there is no first call, hence undefined.
  expect(mockDelete.mock.calls[0]).toEqual(deleted ? [made.id] : undefined);
  expect(useToast.getState().current?.title).toBe(told);
});

test('a post waits out a moment without a line, and none goes out for whoever has left meanwhile', async () => {
  const asSent = anyPost(7, { caption: 'Merhaba', visibility: 'public', comments_enabled: true });
  // The key of each attempt, in the order of the calls.
  const keys = () => mockCreate.mock.calls.map(([{ client_uuid }]) => client_uuid);
  mockCreate.mockReset().mockRejectedValueOnce(lost).mockResolvedValue(asSent);
  const { result } = renderHook(useSendPost);
  act(() => result.current.send(input));
  // The first attempt has failed by now, yet the screen still shows an upload and no failure.
  await act(() => jest.advanceTimersByTimeAsync(500));
  expect(result.current).toMatchObject({ isUploading: true, failure: null });
  await act(() => jest.advanceTimersByTimeAsync(4000));
  expect(result.current).toMatchObject({ isSent: true, failure: null });
  // Two attempts with the same key. With a new one, the server could not tell the repeat from a
  // second post.
  expect(keys()).toEqual([expect.any(String), keys()[0]]);

  // From here on each attempt fails, so only the cancelling can end the repeats.
  mockCreate.mockReset().mockRejectedValue(lost);
  const other = renderHook(useSendPost);
  act(() => other.result.current.send(input));
  await settle();
  other.result.current.cancel();
  other.unmount();
  await act(() => jest.advanceTimersByTimeAsync(9000));
  // The 9000 ms would leave time for a repeat, but the aborted signal rules it out.
  expect(keys()).toHaveLength(1);
});

test('a new post is looked for in the lists of its tags', async () => {
  mockCreate.mockResolvedValue(made);
  // The list must be in the cache beforehand, or there would be no query state to look at.
  queryClient.setQueryData(CK.tag('kahve'), {});
  const { result } = renderHook(useSendPost);
  act(() => result.current.send(input));
  await settle();
  expect(queryClient.getQueryState(CK.tag('kahve'))?.isInvalidated).toBe(true);
});

test('a post that is there already is not left as if it had been cancelled', async () => {
  mockCreate.mockResolvedValue(made);
  const { result } = renderHook(useSendPost);
  act(() => result.current.send(input));
  await settle();
  // False tells the caller that nothing was ended, and no removal is asked for.
  expect(result.current.cancel()).toBe(false);
});
