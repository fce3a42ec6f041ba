import { anyPost } from '@test/communityFixtures';
import { act, renderHook, waitFor } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { CommunityComment, CommunityMe } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { CK } from '../core/communityKeys';
import { postQuery } from '../core/communityQueries';
import { currentComment, currentPost, useCommentPatches, usePostPatches } from '../core/communityStores';
import { noticeArrival } from './commentSender';
import { useCommentForm } from './useCommentForm';

const mockApi = { addComment: jest.fn(), comments: jest.fn(), deleteComment: jest.fn(), post: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));
jest.mock('../core/communityQueries', () => ({
  ...jest.requireActual('../core/communityQueries'),
  useLimits: () => ({ comment_max: 20 }),
}));

const post = anyPost(5, { comments_count: 3 });
const comment = (id: number, username: string, parent_id?: number) =>
  ({ id, parent_id, author: { id, username, name: username } }) as CommunityComment;
const ece = comment(1, 'ece');
const can = comment(2, 'can', 1);

const open = () => {
  const { result, unmount } = renderHook(() => useCommentForm(post));
  return {
    close: unmount,
    form: () => result.current,
    type: (text: string) => act(() => result.current.setText(text)),
    reply: (to: CommunityComment) => act(() => result.current.reply(to)),
    send: () => act(async () => result.current.send()),
  };
};

beforeEach(() => {
  // What was written below the post is forgotten with its account.
  useSession.setState({ token: 'a' });
  useSession.setState({ token: null });
  queryClient.clear();
  usePostPatches.getState().reset();
  useToast.setState({ current: null });
  useCommentPatches.getState().reset();
  mockApi.addComment.mockReset().mockResolvedValue(comment(9, 'deniz'));
});

test('an answer begins with a mention, which gives way to the next one but never to a text', () => {
  const { form, type, reply } = open();
  reply(ece);
  expect(form().text).toBe('@ece ');
  reply(can);
  expect(form().text).toBe('@can ');
  type('@can evet');
  reply(ece);
  expect(form()).toMatchObject({ text: '@can evet', target: ece });
});

test('a reply to a reply is filed under the same comment', async () => {
  const { form, reply, send } = open();
  reply(can);
  await send();
  expect(mockApi.addComment).toHaveBeenCalledWith(5, '@can', 1);
  expect(form()).toMatchObject({ text: '', target: null, written: [{ id: 9 }] });
  expect(currentPost(post).comments_count).toBe(4);
});

test('an own reply counts among those of its comment, which takes it along', async () => {
  mockApi.addComment.mockResolvedValue(comment(9, 'deniz', 1));
  const { reply, send } = open();
  reply(ece);
  await send();
  expect(currentComment(ece).replies_count).toBe(1);
});

/** The server takes its time to answer. */
function answerLater() {
  let settle = { arrive: (_: CommunityComment) => {}, fail: (_: Error) => {} };
  mockApi.addComment.mockReturnValue(
    new Promise((arrive, fail) => {
      settle = { arrive, fail };
    }),
  );
  return {
    arrive: () => act(async () => settle.arrive(comment(9, 'deniz'))),
    fail: () => act(async () => settle.fail(new ApiError('Olmadı.', 500))),
  };
}

test('what is typed while a comment is on its way stays', async () => {
  const { arrive } = answerLater();
  const { form, type, send } = open();
  type('Merhaba');
  await send();
  type('Merhaba, bir de');
  await arrive();
  expect(form()).toMatchObject({ text: 'Merhaba, bir de', written: [{ id: 9 }] });
});

test('a sheet that is opened again before the answer shows what is on its way, and then its comment', async () => {
  const { arrive } = answerLater();
  const first = open();
  first.type('Merhaba');
  await first.send();
  first.type('Merhaba, bir de');
  first.close();
  const { form, send } = open();
  expect(form()).toMatchObject({ text: 'Merhaba', busy: true, isUnsent: false });
  await send();
  await arrive();
  expect(mockApi.addComment).toHaveBeenCalledTimes(1);
  expect(form()).toMatchObject({ text: '', busy: false, written: [{ id: 9 }] });
});

test('a comment that fails after its sheet was closed is in the field at the next opening, until it is thrown away', async () => {
  const { fail } = answerLater();
  const first = open();
  first.reply(ece);
  first.type('@ece evet');
  await first.send();
  first.close();
  await fail();
  const second = open();
  expect(second.form()).toMatchObject({ text: '@ece evet', target: ece, busy: false, isUnsent: true });
  second.close();
  expect(open().form()).toMatchObject({ text: '', target: null });
});

/** Writes a comment that arrives but gets no answer, while nobody can look what became of it. */
async function lose({ type, send }: ReturnType<typeof open>): Promise<CommunityComment> {
  jest.useFakeTimers();
  const made = { ...comment(9, 'deniz'), body: 'Merhaba', is_mine: true, created_at: new Date().toISOString() };
  const lost = new ApiError('', 0, 'network');
  mockApi.addComment.mockRejectedValue(lost);
  mockApi.comments.mockRejectedValue(lost);
  type('Merhaba');
  await send();
  await act(() => jest.advanceTimersByTimeAsync(4000));
  jest.useRealTimers();
  return made;
}

test('a post that counts a comment whose answer got lost does not count it again after the second try', async () => {
  const sheet = open();
  const made = await lose(sheet);
  mockApi.post.mockResolvedValue(anyPost(5, { comments_count: 4 }));
  await queryClient.fetchQuery(postQuery(5));
  mockApi.comments.mockResolvedValue({ comments: [made] });
  await sheet.send();
  await waitFor(() => expect(mockApi.post).toHaveBeenCalledTimes(2));
  await waitFor(() => expect(currentPost(post).comments_count).toBe(4));
});

test('a comment that the list brings while its writer is asked about it is thrown away all the same', async () => {
  const sheet = open();
  const { form } = sheet;
  const made = await lose(sheet);
  const { drop } = form();
  act(() => noticeArrival(5, [{ type: 'comment', comment: made, isPinned: false }]));
  expect(form().text).toBe('');
  mockApi.comments.mockResolvedValue({ comments: [made] });
  await act(async () => drop());
  expect(mockApi.deleteComment).toHaveBeenCalledWith(9);
});

test('nobody is asked about a comment that is on its way, only about what follows it', async () => {
  mockApi.addComment.mockReturnValue(new Promise(() => {}));
  const { form, type, send } = open();
  type('Merhaba ');
  expect(form().isUnsent).toBe(true);
  await send();
  await act(() => new Promise((done) => setTimeout(done, 5)));
  expect(form().isUnsent).toBe(false);
  type('Merhaba, bir de');
  expect(form().isUnsent).toBe(true);
});

test('what may not be sent is not, and stays in the field', async () => {
  const { form, type, reply, send } = open();
  type('Yirmi harften uzun bir yorum');
  await send();
  expect(useToast.getState().current).toMatchObject({ title: 'Yorum çok uzun' });
  type('Kısa');
  queryClient.setQueryData(CK.me, { restricted: { until: null } } as CommunityMe);
  await send();
  reply(ece);
  expect(useToast.getState().current).toMatchObject({ title: 'Hesabın kısıtlı' });
  expect(form()).toMatchObject({ text: 'Kısa', target: null });
  expect(mockApi.addComment).not.toHaveBeenCalled();
});
