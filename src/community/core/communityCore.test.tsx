import { QueryClientProvider, skipToken, useQuery } from '@tanstack/react-query';
import { anyPost } from '@test/communityFixtures';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import {
  type Cursor,
  communityConfig,
  communityProfile,
  DEFAULT_COMMUNITY_CONFIG,
  type PostPage,
} from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import {
  CK,
  dropPost,
  postQuery,
  refresh,
  refreshCommunityUnread,
  toggleLike,
  useCommunityConfig,
  useCommunityList,
  useCommunityMe,
  useCommunityUnreadSync,
  useLimits,
} from './communityCore';
import { absorbPost, currentPost, useCommunityEnabled, useCommunityUnread, usePostPatches } from './communityStores';
import { markSeen } from './seenMarks';

const mockApi = {
  available: true,
  config: jest.fn(),
  me: jest.fn(),
  unread: jest.fn(),
  seen: jest.fn(),
  post: jest.fn(),
  like: jest.fn(),
};
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
const settle = (ms = 5) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  for (const one of Object.values(mockApi)) if (typeof one === 'function') one.mockReset();
  useSession.setState({ token: crypto.randomUUID() });
});
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

test.each([
  ['an answer', { enabled: true }, true, true],
  ['an answer that switches it off', { enabled: false }, true, false],
  ['an answer in demo mode', { enabled: true }, false, false],
  ['a refusal', new ApiError('', 404), true, false],
  ['a server error', new ApiError('', 503), true, true],
  ['no connection', new ApiError('', 0), true, true],
  ['too many requests', new ApiError('', 429), true, true],
])('after %s the community is offered or not', async (_name, answer, available, on) => {
  useCommunityEnabled.getState().set(true);
  mockApi.available = available;
  mockApi.config.mockImplementation(async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  });
  renderHook(useCommunityConfig, { wrapper });
  await settle(10_000);
  expect(useCommunityEnabled.getState().on).toBe(on);
  mockApi.available = true;
});

test('a limit that the server leaves out has its usual value', async () => {
  mockApi.config.mockResolvedValue(communityConfig({ enabled: true, limits: { caption_max: 500 } }));
  const { result } = renderHook(useLimits, { wrapper });
  expect(result.current).toEqual(DEFAULT_COMMUNITY_CONFIG.limits);
  await settle();
  expect(result.current).toEqual({ ...DEFAULT_COMMUNITY_CONFIG.limits, caption_max: 500 });
});

test('the unread count follows each fetch, and a screen that opens later brings no old one back', async () => {
  mockApi.me.mockResolvedValue({ profile: { username: 'ayse' }, unread: 3, requests: 2 });
  renderHook(() => useCommunityMe(), { wrapper });
  await settle();
  expect(useCommunityUnread.getState()).toMatchObject({ n: 3, requests: 2 });
  act(() => useCommunityUnread.getState().set({ n: 0 }));
  renderHook(() => useCommunityMe(), { wrapper });
  await settle();
  expect(useCommunityUnread.getState()).toMatchObject({ n: 0, requests: 2 });
});

test('counts that were asked for before the notifications were read do not come back', async () => {
  useCommunityEnabled.getState().set(true);
  mockApi.unread.mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, 100));
    return 3;
  });
  renderHook(() => useCommunityUnreadSync(true), { wrapper });
  await settle(50);
  act(() => useCommunityUnread.getState().set({ n: 0 }));
  await settle(100);
  expect(useCommunityUnread.getState().n).toBe(0);
});

test('a like that was pressed while its post was fetched stays', async () => {
  mockApi.post.mockImplementation(async () => {
    await new Promise((done) => setTimeout(done, 100));
    return anyPost(8, { caption: 'Yeni', liked: false });
  });
  usePostPatches.getState().patch(8, { caption: 'Eski' });
  const { result } = renderHook(() => useQuery(postQuery(8)), { wrapper });
  usePostPatches.getState().patch(8, { liked: true, likes_count: 5 });
  await settle(110);
  expect(currentPost(result.current.data!)).toMatchObject({ caption: 'Yeni', liked: true, likes_count: 5 });
});

test('a list that was asked for before a like had arrived does not take it back', async () => {
  const arrives = Promise.withResolvers<{ liked: boolean; likes_count: number }>();
  mockApi.like.mockReturnValue(arrives.promise);
  const answers = Promise.withResolvers<PostPage>();
  toggleLike(anyPost(10));
  const fetchPage = () => answers.promise;
  renderHook(() => useCommunityList(CK.feed, fetchPage, ({ posts }) => posts, { patches: usePostPatches }), {
    wrapper,
  });
  await settle();
  arrives.resolve({ liked: true, likes_count: 1 });
  await settle();
  answers.resolve({ posts: [anyPost(10)] });
  await settle();
  expect(currentPost(anyPost(10))).toMatchObject({ liked: true, likes_count: 1 });
});

test('the unread badge is asked for at most every 15 seconds, and at once when a push tells of news', async () => {
  useCommunityEnabled.getState().set(true);
  mockApi.unread.mockResolvedValue(4);
  renderHook(() => useCommunityUnreadSync(true), { wrapper });
  await settle(16_000);
  const fetches = async (force?: boolean) => {
    mockApi.unread.mockClear();
    refreshCommunityUnread(force);
    await settle();
    return mockApi.unread.mock.calls.length;
  };
  expect([await fetches(), await fetches(), await fetches(true)]).toEqual([1, 0, 1]);
  mockApi.unread.mockResolvedValue(null);
  await fetches(true);
  expect(useCommunityUnread.getState().n).toBe(4);
  useCommunityEnabled.getState().set(false);
  expect(await fetches(true)).toBe(0);
});

test('a list goes on page by page, leaves out what is gone, and starts again when it is pulled', async () => {
  const pages: Record<string, { posts: ReturnType<typeof anyPost>[]; next_cursor?: string | null }> = {
    first: { posts: [anyPost(1), anyPost(2)], next_cursor: 'b' },
    b: { posts: [anyPost(2), anyPost(3)], next_cursor: 'c' },
    c: { posts: [anyPost(4)] },
  };
  const asked: Cursor[] = [];
  const fetchPage = async (cursor: Cursor) => {
    asked.push(cursor);
    return pages[cursor ?? 'first']!;
  };
  const { result } = renderHook(
    () => useCommunityList(CK.feed, fetchPage, ({ posts }) => posts, { patches: usePostPatches }),
    {
      wrapper,
    },
  );
  await settle();
  for (let page = 0; page < 4; page++) {
    act(() => {
      result.current.loadMore();
      result.current.loadMore();
    });
    await settle();
  }
  const ids = () => result.current.items.map(({ id }) => id);
  expect([ids(), asked]).toEqual([
    [1, 2, 3, 4],
    [null, 'b', 'c'],
  ]);

  act(() => dropPost(3));
  expect(ids()).toEqual([1, 2, 4]);
  // Not even a fresh copy brings it back.
  act(() => absorbPost(anyPost(3)));
  expect(currentPost(anyPost(3)).deleted).toBe(true);

  await act(async () => {
    const refreshed = result.current.refresh();
    await jest.advanceTimersByTimeAsync(5);
    await refreshed;
  });
  expect([ids(), asked.length]).toEqual([[1, 2], 4]);
});

test('a fresh post replaces older values everywhere, also by absent ones', () => {
  const old = { ...anyPost(7), like_summary: { text: 'Ece beğendi' }, caption: 'Eski' };
  usePostPatches.getState().patch(7, { caption: 'Daha eski', visibility: 'private' });
  absorbPost({ ...anyPost(7), caption: 'Yeni' });
  expect(currentPost(old)).toMatchObject({ caption: 'Yeni', like_summary: undefined, visibility: 'public' });
});

test('a liked post’s numbers follow the lists that are fetched after it, unless a choice still waits', async () => {
  let likes_count = 1;
  mockApi.like.mockResolvedValue({ liked: true, likes_count: 1 });
  const fetchPage = async (): Promise<PostPage> => ({ posts: [anyPost(9, { liked: true, likes_count })] });
  const list = renderHook(
    () => useCommunityList(CK.feed, fetchPage, ({ posts }) => posts, { patches: usePostPatches }),
    { wrapper },
  );
  await settle();
  toggleLike(anyPost(9));
  await settle();
  likes_count = 37;
  await act(async () => void list.result.current.refetch());
  await settle();
  expect(currentPost(anyPost(9))).toMatchObject({ liked: true, likes_count: 37 });

  mockApi.like.mockReturnValue(new Promise(() => {}));
  toggleLike(anyPost(9));
  await act(async () => void list.result.current.refetch());
  await settle();
  expect(currentPost(anyPost(9))).toMatchObject({ liked: false, likes_count: 36 });
});

test('seen posts go out together, at most 50 at once; those of a failed request count anew', async () => {
  mockApi.seen.mockRejectedValueOnce(new ApiError('', 0)).mockResolvedValue(undefined);
  const mark = (from: number, to: number) => {
    for (let id = from; id <= to; id++) markSeen(id);
  };
  mark(1, 70);
  mark(1, 70);
  await settle(10_000);
  expect(mockApi.seen.mock.calls.map(([ids]) => ids.length)).toEqual([50]);
  mark(1, 1);
  await settle(3000);
  const second = mockApi.seen.mock.calls[1]![0];
  expect([second.length, second[0], second.at(-1)]).toEqual([21, 51, 1]);

  mark(80, 90);
  useSession.setState({ token: 'another' });
  await settle(3000);
  expect(mockApi.seen).toHaveBeenCalledTimes(2);
});

test('the own profile counts a new post without being opened anew', async () => {
  const own = (posts: number) => communityProfile({ id: 1, username: 'Ayse', counts: { posts } })!;
  queryClient.setQueryData(CK.user('ayse'), own(0));
  mockApi.me.mockResolvedValueOnce({ profile: own(0) }).mockResolvedValue({ profile: own(1) });
  const { result } = renderHook(() => useQuery({ queryKey: CK.user('ayse'), queryFn: skipToken }), { wrapper });
  renderHook(() => useCommunityMe(), { wrapper });
  await settle();
  refresh(CK.me);
  await settle();
  expect(result.current.data).toEqual(own(1));
});
