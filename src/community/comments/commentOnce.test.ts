/*
 * Checks `commentOnce` when the request for a new comment gets no answer. In the first test the
 * comment is found in the list and returned; in the second it is not, so the error reaches the
 * caller and a later call sends again.
 */
import { ApiError } from '@/api/errors';
import type { CommunityComment } from '@/api/records/community';
import { commentOnce } from './commentOnce';

const mockApi = { addComment: jest.fn(), comments: jest.fn(), replies: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const lost = new ApiError('', 0, 'network');
/**
 * By default it fits the search: own, same words, written just now.
 */
const comment = (id: number, fields: Partial<CommunityComment> = {}) =>
  ({ id, body: 'Harika!', is_mine: true, created_at: new Date().toISOString(), ...fields }) as CommunityComment;
const write = (known: CommunityComment[] = []) => commentOnce({ postId: 5, body: 'Harika!', parentId: null }, known);

beforeEach(() => mockApi.addComment.mockReset().mockRejectedValue(lost));

test('a comment whose answer got lost is found on a later page, and not sent again', async () => {
  // Each fails one condition: another author, other words, too old, already known.
  const others = [
    comment(1, { is_mine: false }),
    comment(2, { body: 'Başka' }),
    comment(3, { created_at: '2020-01-01T00:00:00Z' }),
    comment(4),
  ];
  mockApi.comments.mockImplementation(async (_post, cursor) =>
    cursor ? { comments: [comment(9)] } : { comments: others, next_cursor: 'b' },
  );
  expect(await write([comment(4)])).toMatchObject({ id: 9 });
  expect(mockApi.addComment).toHaveBeenCalledTimes(1);
});

test('one that did not arrive is sent by the next attempt', async () => {
  mockApi.comments.mockResolvedValue({ comments: [] });
  // The original error comes through, not one from the search.
  await expect(write()).rejects.toBe(lost);
  mockApi.addComment.mockResolvedValue(comment(7));
  expect(await write()).toMatchObject({ id: 7 });
});
