import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { CommentPage, CommunityComment, Cursor } from '@/api/records/community';
import { Attempt } from '@/api/serverClock';
import { orFound } from '@/services/sendOnce';
import { commentRemoval } from '../core/communityWrites';

interface NewComment {
  postId: number;
  body: string;
  /** The comment that it answers, or null. */
  parentId: number | null;
}

/** Pages that are searched for a comment. */
const SEARCHED_PAGES = 20;

/**
 * Writes comments, each once, though the server knows no key for them. An attempt without an answer may have arrived: the
 * next one looks for its comment, and takes it back where the user has corrected the words since.
 */
export function commentSender(): (comment: NewComment) => Promise<CommunityComment> {
  let unanswered: { comment: NewComment; sent: Attempt } | null = null;

  return async (comment) => {
    const made = unanswered && (await search(unanswered.comment, unanswered.sent));
    const isAgain = JSON.stringify(unanswered?.comment) === JSON.stringify(comment);
    if (made && !isAgain) await commentRemoval(made.id).send();
    unanswered = null;
    if (made && isAgain) return made;
    const sent = new Attempt();
    try {
      return await orFound(
        sent.run(() => getApi().community.addComment(comment.postId, comment.body, comment.parentId)),
        () => search(comment, sent),
      );
    } catch (error) {
      if (isUnanswered(error)) unanswered = { comment, sent };
      throw error;
    }
  };
}

/** Looks page by page for the comment that an attempt has made. */
async function search({ postId, parentId, body }: NewComment, sent: Attempt): Promise<CommunityComment | null> {
  const { community } = getApi();
  let cursor: Cursor = null;
  for (let searched = 0; searched < SEARCHED_PAGES; searched += 1) {
    const page: CommentPage = await (parentId
      ? community.replies(parentId, cursor)
      : community.comments(postId, cursor));
    const found = page.comments.find((one) => one.is_mine && one.body === body && sent.made({ at: one.created_at }));
    if (found || !page.next_cursor) return found ?? null;
    cursor = page.next_cursor;
  }
  return null;
}
