import { ApiError } from '@/api/errors';
import type { CommunityComment } from '@/api/records/community';
import { readServerTime } from '@/api/serverClock';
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

test('the first try of a corrected comment is taken back', async () => {
  const send = commentSender();
  mockApi.comments.mockRejectedValueOnce(lost);
  await expect(write(send, 'Harka')).rejects.toBe(lost);
  mockApi.comments.mockResolvedValue({ comments: [comment(8, { body: 'Harka' })] });
  mockApi.addComment.mockResolvedValue(comment(9, { body: 'Harika' }));
  expect(await write(send, 'Harika')).toMatchObject({ id: 9 });
  expect(mockApi.deleteComment.mock.calls).toEqual([[8]]);
});
