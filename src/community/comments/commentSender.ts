import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { CommentPage, CommunityComment, Cursor } from '@/api/records/community';
import { Attempt } from '@/api/serverClock';
import { orFound } from '@/services/sendOnce';
import { deleteOnce } from '../core/communityWrites';
import { listedComments } from './countReplies';

export interface NewComment {
  postId: number;
  body: string;
  /** The comment that it answers, or null. */
  parentId: number | null;
}

const remove = ({ id }: CommunityComment) => deleteOnce(() => getApi().community.deleteComment(id));

/** Pages that are searched for a comment. */
const SEARCHED_PAGES = 20;

/** The user can have seen that it has arrived: other words are another comment then. */
const isListed = (postId: number, id: number) =>
  listedComments(postId).some((one) => one.id === id || one.replies_preview?.some((reply) => reply.id === id));

/**
 * Writes comments, each once, though the server knows no key for them. An attempt without an answer may have arrived: the
 * next one looks for its comment, and takes it back where the user has corrected the words since.
 */
export function commentSender(): (comment: NewComment) => Promise<CommunityComment> {
  let unanswered: { comment: NewComment; sent: Attempt } | null = null;
  /** What has been answered. Whoever writes the same words again means another comment. */
  const written = new Set<number>();

  const madeBy = (sent: Attempt) => (own: readonly CommunityComment[]) =>
    own.find(({ id, created_at: at }) => !written.has(id) && sent.made({ at }));

  return async (comment) => {
    const isAgain = unanswered !== null && JSON.stringify(unanswered.comment) === JSON.stringify(comment);
    if (unanswered) {
      const made = await search(unanswered.comment, madeBy(unanswered.sent));
      if (made && isAgain) {
        unanswered = null;
        written.add(made.id);
        return made;
      }
      if (made && !isListed(comment.postId, made.id)) await remove(made);
    }
    const sent = (isAgain && unanswered?.sent) || new Attempt();
    unanswered = null;
    try {
      const made = await orFound(
        sent.run(() => getApi().community.addComment(comment.postId, comment.body, comment.parentId)),
        () => search(comment, madeBy(sent)),
      );
      written.add(made.id);
      return made;
    } catch (error) {
      if (isUnanswered(error)) unanswered = { comment, sent };
      throw error;
    }
  };
}

/** Looks page by page through the user's comments that have the same words. */
async function search(
  { postId, parentId, body }: NewComment,
  pick: (own: CommunityComment[]) => CommunityComment | undefined,
): Promise<CommunityComment | null> {
  const { community } = getApi();
  let cursor: Cursor = null;
  for (let searched = 0; searched < SEARCHED_PAGES; searched += 1) {
    const page: CommentPage = await (parentId
      ? community.replies(parentId, cursor)
      : community.comments(postId, cursor));
    const found = pick(page.comments.filter((one) => one.is_mine && one.body === body));
    if (found || !page.next_cursor) return found ?? null;
    cursor = page.next_cursor;
  }
  return null;
}
