import { Platform } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { CommentPage, CommunityComment, Cursor } from '@/api/records/community';
import { Attempt } from '@/api/serverClock';
import { orFound } from '@/services/sendOnce';
import { deleteOnce } from '../core/communityWrites';

export interface NewComment {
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
    const isAgain = unanswered !== null && JSON.stringify(unanswered.comment) === JSON.stringify(comment);
    if (unanswered) {
      const made = await findComment(unanswered.comment, unanswered.sent);
      if (made && !isAgain) await deleteOnce(() => getApi().community.deleteComment(made.id));
      else if (made) {
        unanswered = null;
        return made;
      }
    }
    const sent = (isAgain && unanswered?.sent) || new Attempt();
    unanswered = null;
    try {
      const made = await orFound(
        sent.run(() => getApi().community.addComment(comment.postId, comment.body, comment.parentId)),
        () => findComment(comment, sent),
      );
      if (Platform.OS === 'web')
        removeTwin(comment, made, sent).catch(() => {
          // The comment is there all the same.
        });
      return made;
    } catch (error) {
      if (isUnanswered(error)) unanswered = { comment, sent };
      throw error;
    }
  };
}

/** A comment that the browser has sent again by itself stands beside its answer's. */
async function removeTwin(comment: NewComment, made: CommunityComment, sent: Attempt): Promise<void> {
  const isTwin = ({ id, created_at: at }: CommunityComment) =>
    id !== made.id && sent.made({ at }) && sent.madeBoth({ at }, { at: made.created_at });
  const found = await search(comment, (own) => own.find(isTwin) ?? own.find(({ id }) => id === made.id));
  if (found && found.id !== made.id) await deleteOnce(() => getApi().community.deleteComment(found.id));
}

const findComment = (comment: NewComment, sent: Attempt) =>
  search(comment, (own) => own.find(({ created_at }) => sent.made({ at: created_at })));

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
