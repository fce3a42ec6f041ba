import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { CommentPage, CommunityComment, Cursor } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { Attempt } from '@/api/serverClock';
import { lookedFor } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { CK } from '../core/communityKeys';
import { useCommentPatches } from '../core/communityStores';
import { commentRemoval } from '../core/communityWrites';
import { changeDraft, commentDraft, type NewComment, type SentComment } from './commentDrafts';
import type { CommentListRow } from './commentRows';

/** Pages that are searched for a comment. */
const SEARCHED_PAGES = 20;

/** Asks how many comments there are: a post that was read before the answer to a new one may count that one already. */
export const recount = (postId: number): void =>
  void queryClient.invalidateQueries({ queryKey: CK.post(postId), refetchType: 'all' });

/** A reply to a reply stands below the same comment. */
const parentOf = ({ target }: NewComment) => (target ? target.parent_id || target.id : null);

const madeBy = (sent: SentComment) => (one: CommunityComment) =>
  one.is_mine &&
  one.body === sent.body &&
  (one.parent_id || null) === parentOf(sent) &&
  sent.attempt.made({ at: one.created_at });

/**
 * Writes a comment once, though the server knows no key for it. An attempt without an answer may have arrived: the next
 * one looks for its comment, and takes it back where the user has corrected the words since.
 */
export async function sendComment(postId: number, comment: NewComment): Promise<CommunityComment> {
  const { body, target } = comment;
  const { unanswered } = commentDraft(postId);
  // What answers somebody else corrects nothing.
  const made = unanswered && unanswered.target?.id === target?.id && (await search(postId, unanswered));
  if (made && made.body === body) return made;
  if (made) await takeBack(postId, made);
  changeDraft(postId, { unanswered: null });
  const sent = { ...comment, attempt: new Attempt() };
  try {
    return await lookedFor(
      () => sent.attempt.run(() => getApi().community.addComment(postId, body, parentOf(comment))),
      () => search(postId, sent),
    );
  } catch (error) {
    if (isUnanswered(error)) changeDraft(postId, { unanswered: sent });
    throw error;
  }
}

/** Once the list shows what got no answer, it is a comment like any other. */
export function noticeArrival(postId: number, rows: readonly CommentListRow[]): void {
  const { unanswered, sending, text, target } = commentDraft(postId);
  if (!unanswered || sending || !rows.map(({ comment }) => comment).some(madeBy(unanswered))) return;
  changeDraft(postId, { unanswered: null });
  if (text.trim() === unanswered.body)
    changeDraft(postId, { text: '', target: target === unanswered.target ? null : target });
}

/**
 * For a sheet that is closed: what is not on its way has been thrown away, also where it may have arrived. `asked` is
 * what had got no answer when the user was asked about that: the list may have brought it before they said so.
 */
export async function dropDraft(postId: number, asked: SentComment | null = null): Promise<void> {
  const { sending, unanswered } = commentDraft(postId);
  const { body: text, target } = sending ?? { body: '', target: null };
  changeDraft(postId, { text, target, written: [], unanswered: sending && unanswered });
  const lost = unanswered ?? asked;
  if (sending || !lost) return;
  try {
    const made = await search(postId, lost);
    if (made) await takeBack(postId, made);
  } catch {
    toast.info('Yorumun gönderilmiş olabilir', 'Sunucudan yanıt gelmedi. Gönderinin yorumlarını kontrol et.');
  }
}

/** Removes a comment that the list may show already, and the post count. */
async function takeBack(postId: number, { id }: CommunityComment): Promise<void> {
  await commentRemoval(id).send();
  useCommentPatches.getState().remove(id);
  recount(postId);
}

/** Looks page by page for the comment that an attempt has made. */
async function search(postId: number, sent: SentComment): Promise<CommunityComment | null> {
  const { community } = getApi();
  const parentId = parentOf(sent);
  let cursor: Cursor = null;
  for (let searched = 0; searched < SEARCHED_PAGES; searched += 1) {
    const page: CommentPage = await (parentId
      ? community.replies(parentId, cursor)
      : community.comments(postId, cursor));
    const found = page.comments.find(madeBy(sent));
    if (found || !page.next_cursor) return found ?? null;
    cursor = page.next_cursor;
  }
  return null;
}
