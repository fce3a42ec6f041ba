/*
 * Tests the post screen against a mocked API, router and clock: which likes survive, when the
 * comments open by themselves and what is said when the post is gone. The tests share the real
 * query cache and the store of patches, so both are emptied before each test. Time moves only
 * through `wait`, which also lets pending promises and redraws finish.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { anyPost } from '@test/communityFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { CK } from '../core/communityKeys';
import { currentPost, usePostPatches } from '../core/communityStores';
import { dropPost } from '../core/communityWrites';
import { PostDetail } from './PostDetail';

/**
 * Jest lifts `jest.mock` above the imports and lets its factories use outer variables only when
 * their names begin with `mock`.
 */
const mockPost = jest.fn();
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: { post: mockPost, seen: async () => {} } }) }));
/**
 * Both focus checks of the mocked router read this at each call, so changing it and rendering
 * again moves the screen to the front or back.
 */
let mockInFront = true;
jest.mock('expo-router', () => ({
  router: { push: jest.fn(), replace: jest.fn() },
  useIsFocused: () => mockInFront,
  useNavigation: () => ({ isFocused: () => mockInFront }),
}));

const screenOf = (openComments: boolean) => (
  <QueryClientProvider client={queryClient}>
    <PostDetail id={5} openComments={openComments} />
  </QueryClientProvider>
);
const show = (openComments = false) => render(screenOf(openComments));
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  // Forgets the calls but not the answers given to a mock, so a test that relies on a certain
  // answer has to set it.
  jest.clearAllMocks();
  usePostPatches.getState().reset();
  queryClient.clear();
});
afterEach(() => jest.useRealTimers());

test('only what arrives while it is open counts as newer than what the user has done', async () => {
  const post = anyPost(5);
  queryClient.setQueryData(CK.post(5), post);
  // The patch comes after the cached record and before the screen opens. Showing that older record
  // must not undo the like; only the reply fetched further down may.
  usePostPatches.getState().patch(5, { liked: true, likes_count: 1 });
  show();
  await wait(1000);
  expect(currentPost(post)).toMatchObject({ liked: true, likes_count: 1 });

  // The same record again: the like has been taken back elsewhere.
  mockPost.mockResolvedValue(anyPost(5));
  void queryClient.refetchQueries({ queryKey: CK.post(5) });
  await wait(10);
  expect(currentPost(post)).toMatchObject({ liked: false, likes_count: 0 });
});

test('a like stays when the comments are opened after it', async () => {
  const post = anyPost(5, { comments_enabled: true });
  queryClient.setQueryData(CK.post(5), post);
  show();
  act(() => usePostPatches.getState().patch(5, { liked: true, likes_count: 1 }));
  await wait(1000);
  fireEvent.click(screen.getByRole('button', { name: 'Yorumlar' }));
  // Opening the comments brings no newer record, so the user's like has to hold.
  await wait(10);
  expect(currentPost(post)).toMatchObject({ liked: true, likes_count: 1 });
});

test('opens the comments once, a moment after the post is there', async () => {
  mockPost.mockImplementation(async () => {
    await new Promise((wake) => setTimeout(wake, 1000));
    return anyPost(5);
  });
  show(true);
  // The reply comes after 1000 ms, so the post has been there for about 200 ms and the comments
  // are still waiting. The changed record that follows must not cause a second opening.
  await wait(1200);
  expect(router.push).not.toHaveBeenCalled();
  await act(async () => queryClient.setQueryData(CK.post(5), anyPost(5, { comments_count: 3 })));
  await wait(60);
  await wait(5000);
  expect(jest.mocked(router.push).mock.calls).toEqual([['/topluluk/yorumlar/5']]);
});

test('opens the comments over no other screen, only once it is back in front', async () => {
  mockInFront = false;
  mockPost.mockResolvedValue(anyPost(5));
  const { rerender } = show(true);
  await wait(1000);
  expect(router.push).not.toHaveBeenCalled();
  // The loop assigns the outer variable itself. The first `true` opens the comments, and leaving
  // and returning must not open them again. Ending on `true` also leaves the screen in front for
  // the tests that follow.
  for (mockInFront of [true, false, true]) {
    rerender(screenOf(true));
    await wait(1000);
  }
  expect(router.push).toHaveBeenCalledTimes(1);
});

test('leaves the comments closed when the user has gone before', async () => {
  mockPost.mockResolvedValue(anyPost(5));
  const { unmount } = show(true);
  // The post is there by now but the delay is still running; unmounting has to cancel the opening.
  await wait(200);
  unmount();
  await wait(1000);
  expect(router.push).not.toHaveBeenCalled();
});

// A 404 has a text of its own, while another status shows the message of the error.
test.each([
  [404, 'Gönderi bulunamadı'],
  [403, 'Olmadı'],
])('says why there is no post (%i)', async (status, text) => {
  mockPost.mockRejectedValue(new ApiError('Olmadı', status));
  show();
  await wait(0);
  expect(screen.getByText(text)).toBeTruthy();
});

test('shows no old copy of a post that the server has no more', async () => {
  // The age of 0 makes the cached copy as old as can be, so the screen asks the server, and its
  // 404 must win over the copy.
  queryClient.setQueryData(CK.post(5), anyPost(5), { updatedAt: 0 });
  mockPost.mockRejectedValue(new ApiError('Aradığınız kayıt bulunamadı.', 404));
  show();
  await wait(0);
  expect(screen.getByText('Gönderi bulunamadı')).toBeTruthy();
});

test('says so once the post has gone on this phone, and asks no more for it', async () => {
  mockPost.mockResolvedValue(anyPost(5));
  show();
  await wait(0);
  // Forgets the first request, so that the last check counts only those made after the post was
  // dropped.
  mockPost.mockClear();
  await act(async () => dropPost(5));
  expect(screen.getByText('Gönderi bulunamadı')).toBeTruthy();
  expect(screen.queryByText('Yorumları gör')).toBeNull();
  await wait(1000);
  expect(mockPost).not.toHaveBeenCalled();
});
