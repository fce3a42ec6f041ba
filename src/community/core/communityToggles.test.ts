/*
 * Presses like, save and repost against a mocked API under fake timers, and compares what that
 * server holds with what the patches show and what the toast says. A test queues the fates of
 * coming like requests in `server.next`, presses, and then moves the clock on to let answers
 * arrive. Stores, query cache and `server` are shared by all tests, so the hooks around each test
 * put them back.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { createElement, type ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import type { CommunityMe, CommunityPost } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { CK, toggleLike, toggleRepost, toggleSave } from './communityCore';
import { currentPost, usePostPatches } from './communityStores';
import { useSavedPosts } from './post/savedPosts';

/** What the server holds, and what becomes of the next requests; without an entry they arrive and are answered. */
const server = { liked: false, seen: [] as boolean[], next: [] as ('lost answer' | 'refused' | 'gone' | 'late')[] };

async function like(_id: number, on: boolean) {
  // Fate and choice are taken before the wait, so `server.seen` tells right after a press whether
  // a request went out.
  const fate = server.next.shift();
  server.seen.push(on);
  await new Promise((arrived) => setTimeout(arrived, fate === 'late' ? 4000 : 100));
  if (fate === 'refused') throw new ApiError('Olmadı.', 422);
  if (fate === 'gone') throw new ApiError('Aradığınız kayıt bulunamadı.', 404);
  // A refusal throws above this line and leaves the server as it was. A lost answer throws below
  // it: the change has been made, but the phone cannot know.
  server.liked = on;
  if (fate === 'lost answer') throw new ApiError('', 0, 'network');
  return { liked: on, likes_count: on ? 8 : 7 };
}

const mockApi = {
  like,
  save: async (_id: number, on: boolean) => ({ saved: on }),
  saved: async () => ({ posts: [{ ...post, saved: true }] }),
  post: async () => {
    throw new ApiError('', 0, 'network');
  },
  repost: async (_id: number, on: boolean) => ({ reposted: on, reposts_count: on ? 1 : 0 }),
};
// Jest lifts this call above the imports, and its factory may use an outer variable only because
// the name begins with `mock`. `mockApi` is read when `getApi` is called, by which time it exists.
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const post = { id: 5, liked: false, likes_count: 7, saved: false } as CommunityPost;
/**
 * The constant `post` never changes; what differs between two calls comes from the patch that
 * `currentPost` lays over it.
 */
const shown = () => {
  const { liked, likes_count } = currentPost(post);
  return { liked, likes_count };
};
const restrict = (restricted: CommunityMe['restricted']) => queryClient.setQueryData(CK.me, { restricted });

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(server, { liked: false, seen: [], next: [] });
  useSession.setState({ token: 'a' });
  usePostPatches.getState().reset();
  useToast.setState({ current: null });
});
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

// Fates belong to requests in the order they go out, not to presses. Presses come at 0, 30, 60, 90
// and 120 ms, so an answer lost at 100 ms falls between the fourth and the fifth.
test.each([
  ['on a slow line', 5, ['late']],
  ['when the first answer is lost', 5, ['lost answer']],
  ['when the last answers are lost', 5, ['late', 'lost answer', 'lost answer']],
  ['an even number of times', 4, ['lost answer', 'late']],
] as const)('likes pressed %s end as the last press meant', async (_name, presses, fates) => {
  server.next = [...fates];
  for (let press = 1; press <= presses; press++) {
    toggleLike(post);
    // No time has passed since the press, so this value was shown without any answer.
    expect(shown().liked).toBe(press % 2 === 1);
    await jest.advanceTimersByTimeAsync(30);
  }
  await jest.advanceTimersByTimeAsync(20_000);
  const liked = presses % 2 === 1;
  expect(server.liked).toBe(liked);
  expect(shown()).toEqual({ liked, likes_count: liked ? 8 : 7 });
  expect(useToast.getState().current).toBeNull();
});

// The second press starts from a shown like with a count of 8, yet the end must be unliked with 7.
// Going back only to what stood before the last press would leave a like that the server never
// took.
test('without a connection a like and its taking back leave the heart as it was', async () => {
  server.next = Array(8).fill('refused');
  toggleLike(post);
  await jest.advanceTimersByTimeAsync(30);
  toggleLike(post);
  await jest.advanceTimersByTimeAsync(5000);
  expect(shown()).toEqual({ liked: false, likes_count: 7 });
  expect(useToast.getState().current).toMatchObject({ title: 'Beğeni geri alınamadı', body: 'Olmadı.' });
});

test('whoever likes a post is looked for anew in the list of those who do', async () => {
  const likers = CK.people('begenenler', post.id);
  // The query must exist to have a state. Nobody observes it, so invalidating does not fetch it
  // again, and the mark stays to be seen.
  queryClient.setQueryData(likers, {});
  toggleLike(post);
  await jest.advanceTimersByTimeAsync(200);
  expect(queryClient.getQueryState(likers)?.isInvalidated).toBe(true);
});

test('a like of a post that is gone takes it out of every list', async () => {
  server.next = ['gone'];
  toggleLike(post, true);
  await jest.advanceTimersByTimeAsync(200);
  expect(usePostPatches.getState().gone.has(5)).toBe(true);
  expect(useToast.getState().current).toMatchObject({ title: 'Beğenilemedi', body: 'Bu içerik artık görünmüyor.' });
});

test('a double tap on a liked post sends nothing', () => {
  toggleLike({ ...post, liked: true }, true);
  expect(server.seen).toEqual([]);
});

test('a restricted account cannot like, but take a like back', async () => {
  const showSheet = jest.spyOn(actionSheet, 'show').mockImplementation();
  restrict({ until: null, note: 'Kurallar' });
  toggleLike(post);
  expect(server.seen).toEqual([]);
  // A moderator's reason may be longer than a toast.
  expect(showSheet).toHaveBeenCalledWith(
    expect.objectContaining({
      title: 'Hesabın kısıtlı',
      message: 'Topluluk hesabın geçici olarak kısıtlandı; paylaşım, yorum ve takip yapılamaz. Not: Kurallar',
    }),
  );
  // This copy is liked, so the press takes a like back, which the restriction does not stop.
  toggleLike({ ...post, liked: true });
  expect(server.seen).toEqual([false]);
  restrict({ until: new Date(Date.now() - 1000).toISOString() });
  // Lets the answer arrive, so that the next like is not held up behind this request.
  await jest.advanceTimersByTimeAsync(200);
  toggleLike(post, true);
  expect(server.seen).toEqual([false, true]);
});

test('neither answer nor failure of one account shows in the next', async () => {
  for (const fate of ['late', 'refused'] as const) {
    server.next = [fate];
    toggleLike(post);
    // A new token empties the patches at once, while the request of the old account is still on
    // its way.
    useSession.setState({ token: `after ${fate}` });
    expect(shown().liked).toBe(false);
    // The next account's like of the same post does not wait for the old one.
    toggleLike(post, true);
    await jest.advanceTimersByTimeAsync(200);
    expect(shown()).toEqual({ liked: true, likes_count: 8 });
    await jest.advanceTimersByTimeAsync(5000);
    expect(shown()).toEqual({ liked: true, likes_count: 8 });
    expect(useToast.getState().current).toBeNull();
    // Without this the second round would start from a liked post, and its first press would take
    // the like back.
    usePostPatches.getState().reset();
  }
});

test('of a quick save and its taking back only the second is told', async () => {
  // Collects each toast in turn, because the last one alone would not show that an earlier one had
  // been there.
  const told: (string | undefined)[] = [];
  const stop = useToast.subscribe(({ current }) => told.push(current?.title));
  toggleSave(post);
  toggleSave(post);
  await jest.advanceTimersByTimeAsync(500);
  stop();
  expect(told).toEqual(['Kayıtlardan çıkarıldı']);
});

test('a post that was saved without an answer stands among the saved ones', async () => {
  const save = jest.spyOn(mockApi, 'save').mockRejectedValue(new ApiError('', 0, 'network'));
  toggleSave(post);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(useToast.getState().current).toMatchObject({ title: 'Kaydedilemedi' });
  save.mockRestore();
  const wrapper = ({ children }: { children: ReactNode }) =>
    createElement(QueryClientProvider, { client: queryClient }, children);
  const { result } = renderHook(() => useSavedPosts({ staleTime: 0 }), { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(100));
  // The server lists the post as saved although the user was told of a failure. Whatever patch the
  // failed choice left must not filter it out.
  expect(result.current.items).toHaveLength(1);
});

test('a repost counts from nothing when the count is absent', async () => {
  toggleRepost(post);
  expect(currentPost(post)).toMatchObject({ reposted: true, reposts_count: 1 });
  await jest.advanceTimersByTimeAsync(500);
  expect(useToast.getState().current).toMatchObject({ title: 'Yeniden paylaşıldı', duration: 1800 });
});
