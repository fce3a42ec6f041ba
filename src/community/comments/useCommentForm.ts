import { useEffect, useRef } from 'react';
import type { TextInputInstance } from 'react-native';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { focusSoon } from '@/chat/composer/focusSoon';
import { useBackOverlay } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { CK, canWrite, reportWriteError, useLimits } from '../core/communityCore';
import { currentPost, usePostPatches } from '../core/communityStores';
import { changeDraft, commentDraft, type NewComment, useCommentDraft } from './commentDrafts';
import { dropDraft, recount, sendComment } from './commentSender';
import { countReplies } from './countReplies';

/** The strip above the field appears first. */
const FOCUS_DELAY_MS = 60;

const mention = ({ author }: CommunityComment) => `@${author.username} `;

/** What the user writes below a post, and has written since the sheet was opened. */
export function useCommentForm(post: CommunityPost) {
  const { id } = post;
  const { comment_max: max } = useLimits();
  const { text, target, sending, unanswered, written } = useCommentDraft(id);
  const field = useRef<TextInputInstance>(null);
  const cancelReply = () => changeDraft(id, { target: null });
  useBackOverlay(target !== null, cancelReply);
  useEffect(() => () => void dropDraft(id), [id]);

  const change = useChange({
    send(comment: NewComment) {
      changeDraft(id, { sending: comment });
      return sendComment(id, comment).finally(() => changeDraft(id, { sending: null }));
    },
    done(made, { body, target }) {
      haptic.success();
      const now = commentDraft(id);
      changeDraft(id, {
        written: [...now.written, made],
        // What has been typed meanwhile is another comment.
        text: now.text.trim() === body ? '' : now.text,
        target: now.target === target ? null : now.target,
      });
      if (made.parent_id) countReplies(id, made.parent_id, 1);
      usePostPatches.getState().patch(id, { comments_count: currentPost(post).comments_count + 1 });
      recount(id);
      // The list brings the comment when it is opened the next time.
      void queryClient.invalidateQueries({ queryKey: CK.comments(id), refetchType: 'none' });
    },
    onScreen({ status }) {
      if (status === 'hidden') toast.info('Yorumun incelemeye alındı', 'Şimdilik yalnızca sen görüyorsun.');
    },
    failed: (error) => reportWriteError(error, 'Yorum gönderilemedi'),
  });

  const reply = (comment: CommunityComment) => {
    if (!canWrite()) return;
    // Read only now: the comments above would be drawn anew with each letter.
    const { text, target } = commentDraft(id);
    // A mention that nothing has followed yet gives way to the next one.
    const isFree = !text.trim() || (target && text === mention(target));
    changeDraft(id, { target: comment, text: isFree ? mention(comment) : text });
    focusSoon(field, FOCUS_DELAY_MS);
  };
  const send = () => {
    const body = text.trim();
    if (!body || sending) return;
    if (body.length > max) toast.error('Yorum çok uzun', `Yorum en fazla ${max} karakter olabilir.`);
    else if (canWrite()) change.run({ body, target });
  };
  return {
    text,
    setText: (text: string) => changeDraft(id, { text }),
    max,
    target,
    cancelReply,
    written,
    field,
    busy: sending !== null,
    /** A mention that a reply begins with is nobody's work, and what is on its way is not lost. */
    isUnsent: text.replace(/^@\S+/, '').trim() !== '' && text.trim() !== sending?.body,
    reply,
    send,
    drop: () => void dropDraft(id, sending ? null : unanswered),
  };
}
