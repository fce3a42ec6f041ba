import { ApiError } from '@/api/errors';
import type { CommunityComment } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { readServerTime } from '@/api/serverClock';
import { CK } from '../core/communityKeys';
import { commentSender } from './commentSender';

const mockApi = { addComment: jest.fn(), comments: jest.fn(), deleteComment: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const lost = new ApiError('', 0, 'network');
const comment = (id: number, fields: Partial<CommunityComment> = {}) =>
  ({ id, body: 'Harika!', is_mine: true, created_at: new Date().toISOString(), ...fields }) as CommunityComment;
const write = (send = commentSender(), body = 'Harika!') => send({ postId: 5, body, parentId: null });

beforeEach(() => {
  jest.clearAllMocks();
  readServerTime(new Date().toUTCString(), Date.now());
  mockApi.addComment.mockReset().mockRejectedValue(lost);
  mockApi.deleteComment.mockResolvedValue(undefined);
});

test('a comment whose answer got lost is found on a later page, and not sent again', async () => {
  const others = [
    comment(1, { is_mine: false }),
    comment(2, { body: 'Başka' }),
    // The same words, written a minute ago.
    comment(3, { created_at: new Date(Date.now() - 60_000).toISOString() }),
  ];
  mockApi.comments.mockImplementation(async (_post, cursor) =>
    cursor ? { comments: [comment(9)] } : { comments: others, next_cursor: 'b' },
  );
  expect(await write()).toMatchObject({ id: 9 });
  expect(mockApi.addComment).toHaveBeenCalledTimes(1);
});

test('one that did not arrive is sent by the next attempt', async () => {
  const send = commentSender();
  mockApi.comments.mockResolvedValue({ comments: [] });
  await expect(write(send)).rejects.toBe(lost);
  mockApi.addComment.mockResolvedValue(comment(7));
  expect(await write(send)).toMatchObject({ id: 7 });
});

test('the same words written twice are two comments, also when the second one is slow or does not arrive', async () => {
  const send = commentSender();
  // Many servers date by the second.
  const created_at = new Date(Math.floor(Date.now() / 1000) * 1000).toISOString();
  const [first, second] = [comment(7, { created_at }), comment(8, { created_at })];
  mockApi.comments.mockResolvedValue({ comments: [second, first] });
  mockApi.addComment.mockResolvedValueOnce(first);
  mockApi.comments.mockResolvedValueOnce({ comments: [first] });
  await write(send);
  mockApi.addComment.mockResolvedValueOnce(second);
  await write(send);
  await new Promise((done) => setTimeout(done, 10));
  expect(mockApi.deleteComment).not.toHaveBeenCalled();

  await expect(write(send)).rejects.toBe(lost);
});

test('the first try of a corrected comment is taken back', async () => {
  const send = commentSender();
  mockApi.comments.mockRejectedValueOnce(lost);
  await expect(write(send, 'Harka')).rejects.toBe(lost);
  mockApi.comments.mockResolvedValue({ comments: [comment(8, { body: 'Harka' })] });
  mockApi.addComment.mockResolvedValue(comment(9, { body: 'Harika' }));
  expect(await write(send, 'Harika')).toMatchObject({ id: 9 });
  expect(mockApi.deleteComment.mock.calls).toEqual([[8]]);

  // One that has come into the list meanwhile is not taken back for the next.
  mockApi.addComment.mockRejectedValueOnce(lost);
  mockApi.comments.mockRejectedValueOnce(lost);
  await expect(write(send, 'Geliyorum')).rejects.toBe(lost);
  const listed = { comments: [comment(10, { body: 'Geliyorum' })] };
  mockApi.comments.mockResolvedValue(listed);
  queryClient.setQueryData(CK.comments(5), { pages: [listed], pageParams: [null] });
  mockApi.addComment.mockResolvedValue(comment(11, { body: 'Saat kaçta?' }));
  expect(await write(send, 'Saat kaçta?')).toMatchObject({ id: 11 });
  expect(mockApi.deleteComment).toHaveBeenCalledTimes(1);
});
