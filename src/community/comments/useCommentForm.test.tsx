import { anyPost } from '@test/communityFixtures';
import { act, renderHook } from '@testing-library/react';
import type { CommunityComment, CommunityMe } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { CK } from '../core/communityKeys';
import { currentComment, currentPost, useCommentPatches, usePostPatches } from '../core/communityStores';
import { useCommentForm } from './useCommentForm';

const mockApi = { addComment: jest.fn() };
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
  const { result } = renderHook(() => useCommentForm(post));
  return {
    form: () => result.current,
    type: (text: string) => act(() => result.current.setText(text)),
    reply: (to: CommunityComment) => act(() => result.current.reply(to)),
    send: () => act(async () => result.current.send()),
  };
};

beforeEach(() => {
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

test('what is typed while a comment is on its way stays', async () => {
  let arrive = (_: CommunityComment) => {};
  mockApi.addComment.mockReturnValue(
    new Promise((done) => {
      arrive = done;
    }),
  );
  const { form, type, send } = open();
  type('Merhaba');
  await send();
  type('Merhaba, bir de');
  await act(async () => arrive(comment(9, 'deniz')));
  expect(form()).toMatchObject({ text: 'Merhaba, bir de', written: [{ id: 9 }] });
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
