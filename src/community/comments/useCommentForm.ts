import { useRef, useState } from 'react';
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
import { commentSender } from './commentSender';
import { countReplies } from './countReplies';

/** The strip above the field appears first. */
const FOCUS_DELAY_MS = 60;

const mention = ({ author }: CommunityComment) => `@${author.username} `;

/** What the user writes below a post, and has written since the sheet was opened. */
export function useCommentForm(post: CommunityPost) {
  const { comment_max: max } = useLimits();
  const [text, setText] = useState('');
  const [target, setTarget] = useState<CommunityComment | null>(null);
  const [written, setWritten] = useState<readonly CommunityComment[]>([]);
  const [sendComment] = useState(commentSender);
  const field = useRef<TextInputInstance>(null);
  const cancelReply = () => setTarget(null);
  useBackOverlay(target !== null, cancelReply);

  const sending = useChange({
    send: ({ body, target }: { body: string; target: CommunityComment | null }) =>
      // A reply to a reply stands below the same comment.
      sendComment({ postId: post.id, body, parentId: target ? target.parent_id || target.id : null }),
    done({ parent_id }) {
      haptic.success();
      if (parent_id) countReplies(post.id, parent_id, 1);
      usePostPatches.getState().patch(post.id, { comments_count: currentPost(post).comments_count + 1 });
      // The list brings the comment when it is opened the next time.
      void queryClient.invalidateQueries({ queryKey: CK.comments(post.id), refetchType: 'none' });
    },
    onScreen(comment, { body, target }) {
      setWritten((before) => [...before, comment]);
      // What has been typed meanwhile is another comment.
      setText((now) => (now.trim() === body ? '' : now));
      setTarget((now) => (now === target ? null : now));
      if (comment.status === 'hidden') toast.info('Yorumun incelemeye alındı', 'Şimdilik yalnızca sen görüyorsun.');
    },
    failed(error) {
      reportWriteError(error, 'Yorum gönderilemedi');
      return false;
    },
  });

  // It must not depend on the text: the comments above would be drawn anew with each letter.
  const reply = (comment: CommunityComment) => {
    if (!canWrite()) return;
    setTarget(comment);
    // A mention that nothing has followed yet gives way to the next one.
    setText((now) => (!now.trim() || (target && now === mention(target)) ? mention(comment) : now));
    focusSoon(field, FOCUS_DELAY_MS);
  };
  const send = () => {
    const body = text.trim();
    if (!body) return;
    if (body.length > max) toast.error('Yorum çok uzun', `Yorum en fazla ${max} karakter olabilir.`);
    else if (canWrite()) sending.run({ body, target });
  };
  return {
    text,
    setText,
    max,
    target,
    cancelReply,
    written,
    field,
    busy: sending.busy,
    /** A mention that a reply begins with is nobody's work, and what is on its way is not lost. */
    isUnsent: text.replace(/^@\S+/, '').trim() !== '' && text.trim() !== sending.input?.body,
    reply,
    send,
  };
}
