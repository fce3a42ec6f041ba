import { getApi } from '@/api/apiFactory';
import { parseDate } from '@/api/formatters';
import type { CommentPage, CommunityComment, Cursor } from '@/api/records/community';
import { sendOnce } from '@/services/sendOnce';

export interface NewComment {
  postId: number;
  body: string;
  /** The comment that it answers, or null. */
  parentId: number | null;
}

/** The phone's clock may run before the server's. */
const CLOCK_SLACK_MS = 120_000;
/** Pages that are searched for a comment. */
const SEARCHED_PAGES = 20;

/**
 * Writes a comment, also when the answer to the first attempt got lost. `known` are the comments that the user has
 * already written: the same words again are another comment.
 */
export const commentOnce = (comment: NewComment, known: readonly CommunityComment[]): Promise<CommunityComment> =>
  sendOnce<number, CommunityComment>({
    key: JSON.stringify(['community comment', comment, known.length]),
    before: () => Date.now() - CLOCK_SLACK_MS,
    send: () => getApi().community.addComment(comment.postId, comment.body, comment.parentId),
    find: (since) =>
      findComment(
        comment,
        ({ id, is_mine, body, created_at }) =>
          is_mine &&
          body === comment.body &&
          (parseDate(created_at)?.getTime() ?? 0) > since &&
          !known.some((one) => one.id === id),
      ),
  });

async function findComment(
  { postId, parentId }: NewComment,
  isWanted: (comment: CommunityComment) => boolean,
): Promise<CommunityComment | null> {
  const { community } = getApi();
  let cursor: Cursor = null;
  for (let searched = 0; searched < SEARCHED_PAGES; searched += 1) {
    const page: CommentPage = await (parentId
      ? community.replies(parentId, cursor)
      : community.comments(postId, cursor));
    const found = page.comments.find(isWanted);
    if (found || !page.next_cursor) return found ?? null;
    cursor = page.next_cursor;
  }
  return null;
}
