/*
 * Runs the comment menu against a mocked API and catches each action sheet instead of drawing it.
 * A test opens the menu for comment 7 of post 5, presses options by their label, and then reads
 * the requests, the patch stores or the toast. The cases cover which options appear, a pin whose
 * first request gets lost, the post's count after a deletion, and deletions whose outcome has to
 * be looked up.
 */
import { anyPost } from '@test/communityFixtures';
import { act } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { useToast } from '@/services/toastStore';
import { type ActionSheetSpec, actionSheet } from '@/ui/actionSheets';
import { currentPost, useCommentPatches, usePostPatches } from '../core/communityStores';
import { openCommentMenu } from './commentMenu';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer names that begin with
 * `mock`. `getApi` reads the object only when called, by which time it exists.
 */
const mockApi = { deleteComment: jest.fn(), pin: jest.fn(), replies: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

/**
 * The sheet shown last. Confirming a deletion shows a second one, which takes the menu's place
 * here.
 */
let sheet: ActionSheetSpec;
jest.spyOn(actionSheet, 'show').mockImplementation((spec) => {
  sheet = spec;
});
/**
 * Looks in whichever sheet is current, so choosing "Sil" twice presses the menu's entry first and
 * the confirmation after it.
 */
const choose = (label: string) => act(async () => sheet.options.find((one) => one.label === label)!.onPress());
const lost = new ApiError('', 0, 'network');

/**
 * The casts let a case name only the fields that matter to it.
 */
const open = (comment: Partial<CommunityComment>, post: Partial<CommunityPost> = {}) => {
  const onPinned = jest.fn();
  openCommentMenu({
    comment: { id: 7, author: { id: 2, username: 'ece', name: 'Ece' }, ...comment } as CommunityComment,
    post: anyPost(5, { comments_enabled: true, ...post }),
    onReply: jest.fn(),
    onPinned,
  });
  return onPinned;
};

beforeEach(() => usePostPatches.getState().reset());

// `toEqual` compares the labels in order, so moving an option in the menu fails here too.
test.each<[string, Partial<CommunityComment>, Partial<CommunityPost>, string[]]>([
  ['somebody else’s', {}, {}, ['Yanıtla', 'Yorumu bildir']],
  ['one’s own', { is_mine: true }, {}, ['Yanıtla', 'Sil']],
  ['one below one’s post', { can_delete: true }, { is_mine: true }, ['Yanıtla', 'Sabitle', 'Sil', 'Yorumu bildir']],
  ['the pinned one', {}, { is_mine: true, pinned_comment_id: 7 }, ['Yanıtla', 'Sabitlemeyi kaldır', 'Yorumu bildir']],
  ['a reply', { parent_id: 1 }, { is_mine: true }, ['Yanıtla', 'Yorumu bildir']],
  ['one where comments are closed', { is_mine: true }, { comments_enabled: false }, ['Sil']],
])('the menu of %s', (_name, comment, post, labels) => {
  open(comment, post);
  expect(sheet.options.map(({ label }) => label)).toEqual(labels);
});

// Two equal calls show that the second attempt repeats the null and does not turn the pin on
// again.
test('taking a pin off sends null, and again when the first request gets lost', async () => {
  mockApi.pin.mockRejectedValueOnce(lost).mockResolvedValue(anyPost(5, { pinned_comment_id: null }));
  const onPinned = open({ pinned: true }, { is_mine: true });
  await choose('Sabitlemeyi kaldır');
  expect(mockApi.pin.mock.calls).toEqual([
    [5, null],
    [5, null],
  ]);
  expect(onPinned).toHaveBeenCalled();
});

// The numbers are the count before and after: 9 - 1 - 4 = 4, then 2 - 1 - 4 = -3, which is held at
// 0. For a reply only 1 is taken off, whatever its own `replies_count` says.
test.each<[string, Partial<CommunityComment>, number, number]>([
  ['a comment goes with its replies', { replies_count: 4 }, 9, 4],
  ['never below nothing', { replies_count: 4 }, 2, 0],
  ['a reply goes alone', { parent_id: 1, replies_count: 4 }, 9, 8],
])('the post’s count after a deletion: %s', async (_name, comment, before, after) => {
  // The first attempt had done it, but its answer got lost.
  mockApi.deleteComment.mockRejectedValue(new ApiError('', 404));
  open({ is_mine: true, ...comment }, { comments_count: before });
  await choose('Sil');
  await choose('Sil');
  expect(useCommentPatches.getState().m.get(7)).toEqual({ deleted: true });
  expect(currentPost(anyPost(5)).comments_count).toBe(after);
});

/**
 * Ids are enough, as the lookup compares nothing else.
 */
const replies = (...ids: number[]) => ({ comments: ids.map((id) => ({ id })) });

// The third column holds what each call of `replies` gives, in order. For a comment one answered
// page proves that it is there. For a reply the pages of its parent are read until 7 turns up or
// no cursor is left.
test.each<[string, Partial<CommunityComment>, object[], boolean]>([
  ['a comment is gone', {}, [new ApiError('', 404)], true],
  ['a comment is still there', {}, [replies()], false],
  ['a reply is gone', { parent_id: 1 }, [{ ...replies(8), next_cursor: 'b' }, replies(9)], true],
  ['a reply is still there', { parent_id: 1 }, [{ ...replies(8), next_cursor: 'b' }, replies(7)], false],
  ['nobody can look', {}, [lost], false],
])('after a deletion that never got an answer, when %s', async (_, comment, answers, isGone) => {
  jest.useFakeTimers();
  useCommentPatches.getState().reset();
  mockApi.deleteComment.mockRejectedValue(lost);
  // `shift` empties the list, so a copy protects the table's own row.
  const left = [...answers];
  mockApi.replies.mockImplementation(async () => {
    const answer = left.shift();
    if (answer instanceof Error) throw answer;
    return answer;
  });
  open({ is_mine: true, ...comment });
  await choose('Sil');
  // This is the confirmation's only option. It is pressed without waiting, since the pauses
  // between attempts pass only when the fake clock is moved on below.
  sheet.options[0]!.onPress();
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(useCommentPatches.getState().gone.has(7)).toBe(isGone);
  expect(useToast.getState().current?.title).toBe(isGone ? 'Yorum silindi' : 'Silinemedi');
});
