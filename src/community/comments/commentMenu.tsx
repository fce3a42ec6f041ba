/*
 * Builds the action sheet of one comment and carries out the pinning or deletion chosen there.
 * Both writes go through `change`: `send` makes the request, and `done` brings the shared stores
 * up to date and shows a toast. Deleting needs a second sheet first, and hands `isGone` along so
 * that a request without an answer can be settled by looking.
 */
import { getApi } from '@/api/apiFactory';
import type { CommentPage, CommunityComment, CommunityPost, Cursor } from '@/api/records/community';
import { orFound } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Flag, type LucideIcon, Pin, PinOff, Reply, Trash2 } from '@/ui/icons';
import { reportComment } from '../core/communityActions';
import { change, commentRemoval, putPost, setInOrder } from '../core/communityCore';
import { communityErrorKind } from '../core/communityErrors';
import { currentPost, useCommentPatches, usePostPatches } from '../core/communityStores';
import { countReplies } from './countReplies';

interface CommentMenu {
  /** As the sheet shows them. */
  comment: CommunityComment;
  /**
   * Decides which options are offered. The comment count is read again through `currentPost` once
   * a deletion is done.
   */
  post: CommunityPost;
  onReply: () => void;
  /** The server lists a comment elsewhere once it has been pinned or released. */
  onPinned: () => void;
}

/** What can be done with a comment. */
export function openCommentMenu({ comment, post, onReply, onPinned }: CommentMenu): void {
  const { author, parent_id, can_delete, is_mine } = comment;
  // Either sign is enough: the comment's own flag or the post's id. With `pinned_comment_id` 7,
  // comment 7 is offered the release even if its flag is missing.
  const isPinned = comment.pinned || post.pinned_comment_id === comment.id;
  const option = (label: string, Icon: LucideIcon, onPress: () => void, destructive = false): ActionSheetOption => ({
    label,
    icon: Icon,
    destructive,
    onPress,
  });
  // Replying needs open comments, and pinning needs one's own post and a comment without a parent.
  // `can_delete` on somebody else's comment gives both deletion and reporting.
  actionSheet.show({
    title: `@${author.username}`,
    options: [
      ...(post.comments_enabled ? [option('Yanıtla', Reply, onReply)] : []),
      ...(post.is_mine && !parent_id
        ? [
            option(isPinned ? 'Sabitlemeyi kaldır' : 'Sabitle', isPinned ? PinOff : Pin, () =>
              pin(post, isPinned ? null : comment.id, onPinned),
            ),
          ]
        : []),
      ...(can_delete || is_mine ? [option('Sil', Trash2, () => confirmDelete(comment, post), true)] : []),
      ...(is_mine ? [] : [option('Yorumu bildir', Flag, () => reportComment(comment), true)]),
    ],
  });
}

/** A post has one pinned comment at most. Null takes the pin off. */
const pin = (post: CommunityPost, commentId: number | null, onPinned: () => void) =>
  change({
    // The key names the post, not the comment, so pinning one comment and then another of the same
    // post share it.
    send: () => setInOrder(`pin of post ${post.id}`, () => getApi().community.pin(post.id, commentId)),
    done(answer) {
      putPost(answer, 'pinned_comment_id');
      onPinned();
      toast.info(commentId ? 'Yorum sabitlendi' : 'Sabitleme kaldırıldı');
    },
  });

/** Whether the server has it no more. The replies of a comment that is gone are refused. */
async function isGone({ id, parent_id }: CommunityComment): Promise<boolean> {
  let cursor: Cursor = null;
  try {
    do {
      const page: CommentPage = await getApi().community.replies(parent_id || id, cursor);
      // A comment without a parent was asked for its own replies, so any answered page proves that
      // it exists. A reply has to be found by id among its parent's.
      if (!parent_id || page.comments.some((one) => one.id === id)) return false;
      cursor = page.next_cursor ?? null;
    } while (cursor);
  } catch (error) {
    // Only this kind proves absence. Other errors are passed on, or a lost connection would count
    // as a deletion.
    if (communityErrorKind(error) !== 'gone') throw error;
  }
  // Reached when the last page lacks the reply, or when the server says that the thread is gone.
  return true;
}

function confirmDelete(comment: CommunityComment, post: CommunityPost): void {
  const { id, parent_id, replies_count = 0 } = comment;
  const remove = () =>
    change({
      send: () => orFound(commentRemoval(id).send(), () => isGone(comment)),
      done() {
        useCommentPatches.getState().remove(id);
        if (parent_id) countReplies(post.id, parent_id, -1);
        // Read after the request, so changes made meanwhile are kept. From 12, a comment with 3
        // replies leaves 8 and a reply leaves 11. A count that was too low could go below zero,
        // hence the `Math.max`.
        const left = currentPost(post).comments_count - 1 - (parent_id ? 0 : replies_count);
        usePostPatches.getState().patch(post.id, { comments_count: Math.max(0, left) });
        toast.info('Yorum silindi');
      },
      failure: 'Silinemedi',
    });
  actionSheet.show({
    title: 'Yorumu sil',
    message: parent_id ? 'Bu yanıt silinsin mi?' : 'Bu yorum ve yanıtları silinsin mi?',
    options: [{ label: 'Sil', icon: Trash2, destructive: true, onPress: remove }],
  });
}
