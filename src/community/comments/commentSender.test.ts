/*
 * Follows a comment whose request may have arrived without an answer, through sending, correcting,
 * arriving in the list and being thrown away. `lose` brings post 5 into that state: comment 8
 * exists on the mocked server, and the draft remembers the attempt as unanswered. Each test then
 * takes one further step and checks whether 8 is adopted, deleted or left alone. Fake timers carry
 * the pauses between attempts.
 */
import { ApiError } from '@/api/errors';
import type { CommunityComment } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { readServerTime } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { CK } from '../core/communityKeys';
import { useCommentPatches } from '../core/communityStores';
import { changeDraft, commentDraft } from './commentDrafts';
import { dropDraft, noticeArrival, sendComment } from './commentSender';

const mockApi = { addComment: jest.fn(), comments: jest.fn(), deleteComment: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const lost = new ApiError('', 0, 'network');
const comment = (id: number, fields: Partial<CommunityComment> = {}) =>
  ({ id, body: 'Harika!', is_mine: true, created_at: new Date().toISOString(), ...fields }) as CommunityComment;
const ece = comment(1, { is_mine: false });

/** The outcome, after the pauses between the attempts. */
async function settled<Outcome>(doing: Promise<Outcome>): Promise<Outcome> {
  // The handler is attached before time moves, or a rejection during the pauses would count as
  // unhandled. The promise returned below still rejects for the caller.
  doing.catch(() => {});
  await jest.advanceTimersByTimeAsync(4000);
  return doing;
}
const write = (body = 'Harika!', target: CommunityComment | null = null) => settled(sendComment(5, { body, target }));

/** The comment arrives but gets no answer, and nobody can look what became of it. */
async function lose(body: string): Promise<CommunityComment> {
  // Made before the request, so that its time fits the attempt.
  const made = comment(8, { body });
  mockApi.addComment.mockRejectedValueOnce(lost);
  mockApi.comments.mockRejectedValue(lost);
  await expect(write(body)).rejects.toBe(lost);
  // From here on the search finds 8, while a new request would give 9, so the id tells which way
  // was taken.
  mockApi.comments.mockResolvedValue({ comments: [made] });
  mockApi.addComment.mockResolvedValue(comment(9));
  return made;
}

beforeEach(() => {
  jest.useFakeTimers();
  // What belongs to the last account is forgotten.
  useSession.setState({ token: 'a' });
  // Going from a token to none counts as signing out, which empties the drafts that would
  // otherwise pass from test to test.
  useSession.setState({ token: null });
  jest.clearAllMocks();
  // Gives the server's clock the same time as the fake one, as attempts are matched by when a
  // comment was made.
  readServerTime(new Date().toUTCString(), Date.now());
  mockApi.addComment.mockReset().mockRejectedValue(lost);
  mockApi.comments.mockReset();
  mockApi.deleteComment.mockResolvedValue(undefined);
});

afterEach(() => jest.useRealTimers());

test('a comment whose answer got lost is found on a later page, and not sent again', async () => {
  // Another author, other words and an earlier time: each must be passed over before the second
  // page is read.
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
  mockApi.comments.mockResolvedValue({ comments: [] });
  await expect(write()).rejects.toBe(lost);
  mockApi.addComment.mockResolvedValue(comment(7));
  expect(await write()).toMatchObject({ id: 7 });
});

// The words differ from those of 8, so it is deleted before the new ones are sent.
test('the first try of a corrected comment is taken back', async () => {
  await lose('Harka');
  expect(await write('Harika')).toMatchObject({ id: 9 });
  expect(mockApi.deleteComment.mock.calls).toEqual([[8]]);
});

test('one that the list has brought stays, whatever is written next', async () => {
  const made = await lose('Harika!');
  // The space at the end shows that the text is trimmed before it is compared.
  changeDraft(5, { text: 'Harika! ' });
  noticeArrival(5, [{ type: 'comment', comment: made, isPinned: false }]);
  expect(commentDraft(5).text).toBe('');
  // The arrival has cleared the unanswered attempt, so this comment has nothing to correct.
  await write('Nerede bu?');
  expect(mockApi.deleteComment).not.toHaveBeenCalled();
});

test('whoever has begun a reply when the list brings the comment before it goes on replying', async () => {
  const made = await lose('Harika!');
  // The target no longer matches that of the lost comment, so only the text is cleared and the
  // reply's target stays.
  changeDraft(5, { text: 'Harika!', target: ece });
  noticeArrival(5, [{ type: 'comment', comment: made, isPinned: false }]);
  expect(commentDraft(5)).toMatchObject({ text: '', target: ece });
});

// The lost comment had no target and this one answers `ece`, so no search for the first is made.
test('a reply to somebody else corrects nothing', async () => {
  await lose('Harika!');
  await write('@ece evet', ece);
  expect(mockApi.deleteComment).not.toHaveBeenCalled();
});

test('one that is thrown away after a lost answer is taken back, or its writer is told', async () => {
  await lose('Harika!');
  // The post was read meanwhile, and counts it.
  queryClient.setQueryData(CK.post(5), {});
  // The first deletion gets no answer either and is repeated, hence two calls for 8.
  mockApi.deleteComment.mockRejectedValueOnce(lost);
  await settled(dropDraft(5));
  expect(mockApi.deleteComment.mock.calls).toEqual([[8], [8]]);
  expect(queryClient.getQueryState(CK.post(5))?.isInvalidated).toBe(true);
  expect(useCommentPatches.getState().gone.has(8)).toBe(true);
  expect(useToast.getState().current).toBeNull();
  await lose('Harika!');
  // Now even the search fails, so nobody can tell whether the comment arrived, and the toast says
  // so.
  mockApi.comments.mockRejectedValue(lost);
  await settled(dropDraft(5));
  expect(useToast.getState().current).toMatchObject({ title: 'Yorumun gönderilmiş olabilir' });
});
