import { type Href, router, useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { isUnanswered } from '@/api/errors';
import type { CommunityPost } from '@/api/records/community';
import { repeated } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { CK, postRemoval, putPost, refresh } from '../core/communityCore';
import { communityErrorKind, communityErrorText } from '../core/communityErrors';
import { CommunityRoutes } from '../core/communityRoutes';
import { type NewPost, newPostSender } from './createPost';

/** From this part of an upload on, the server works with what it has got, whether or not anybody waits for it. */
export const ALL_SENT = 0.995;

interface Upload {
  stop: AbortController;
  state: 'sending' | 'sent' | 'cancelled' | 'made';
}

interface Failure {
  text: string;
  /** What failed was keeping a draft. */
  draft: boolean;
}

function tell({ status }: CommunityPost): void {
  if (status === 'draft') toast.success('Taslak kaydedildi', 'Profilin → Taslaklar bölümünden yayınlayabilirsin.');
  else if (status === 'hidden') toast.info('Gönderin incelemeye alındı', 'Şimdilik yalnızca sen görüyorsun.');
  else toast.success('Paylaşıldı');
}

function takeIn(post: CommunityPost): void {
  putPost(post);
  for (const key of [CK.drafts, CK.feed, CK.tags, CK.userPosts(post.author.username), CK.me]) refresh(key);
  if (post.place) refresh(CK.place(post.place.id));
}

/** For a post whose upload was cancelled when the server had it already. */
async function takeBack(post: CommunityPost): Promise<void> {
  try {
    await postRemoval(post.id).send();
  } catch {
    takeIn(post);
    toast.error('İptal edilemedi', 'Gönderi sunucuya ulaşmıştı. Profilinden silebilirsin.');
  }
}

const tellDoubt = () => toast.info('Gönderi paylaşılmış olabilir', 'Sunucudan yanıt gelmedi. Profilini kontrol et.');

/** The upload of a new post: how far it is, why it failed, and its end when the screen is left. */
export function useSendPost() {
  const upload = useRef<Upload>(null);
  /** The server got an attempt whole and did not answer it. */
  const isDoubtful = useRef(false);
  const [createPost] = useState(newPostSender);
  const [progress, setProgress] = useState(0);
  const [sent, setSent] = useState<CommunityPost | null>(null);
  const [failure, setFailure] = useState<Failure | null>(null);
  useEffect(
    () => () => {
      if (upload.current?.state !== 'cancelled') upload.current?.stop.abort();
    },
    [],
  );
  const isInFront = useIsFocused();
  // Once the screen knows that nothing is lost any more. A call or a notice may have opened another one over it.
  useEffect(() => {
    if (sent && isInFront)
      router.replace((sent.status === 'draft' ? CommunityRoutes.drafts : CommunityRoutes.post(sent.id)) as Href);
  }, [sent, isInFront]);

  const sending = useChange({
    send(input: NewPost) {
      const current: Upload = { stop: new AbortController(), state: 'sending' };
      upload.current = current;
      const attempt = () =>
        createPost(input, {
          signal: current.stop.signal,
          onProgress(fraction) {
            setProgress(fraction);
            if (current.state === 'sending' && fraction >= ALL_SENT) current.state = 'sent';
          },
        });
      // By its key the server knows a post that has arrived after all.
      return repeated(attempt, () => !current.stop.signal.aborted && current.state !== 'cancelled');
    },
    done(post) {
      const wasCancelled = upload.current?.state === 'cancelled';
      if (upload.current) upload.current.state = 'made';
      if (wasCancelled) return takeBack(post);
      haptic.success();
      takeIn(post);
      tell(post);
    },
    onScreen: (post) => setSent(post),
    failed(error, { draft }) {
      const { state, stop } = upload.current ?? {};
      upload.current = null;
      if (state !== 'sending' && isUnanswered(error)) isDoubtful.current = true;
      const kind = communityErrorKind(error);
      if (state === 'cancelled') {
        if (isDoubtful.current) tellDoubt();
      } else if (!stop?.signal.aborted) {
        haptic.error();
        setFailure({ text: communityErrorText(error, 'Paylaşılamadı. Lütfen tekrar dene.'), draft });
        // The gate and the restriction banner show what the own record says.
        if (['age_required', 'age_restricted', 'restricted'].includes(kind)) refresh(CK.me);
      }
      return false;
    },
  });

  return {
    progress,
    /** Until the screen is gone, so that nothing is sent twice. */
    isUploading: sending.busy || sent !== null,
    isSent: sent !== null,
    failure,
    setFailure,
    /** What leaving ends. Gives `false` when the post is there already. */
    cancel(): boolean {
      const { current } = upload;
      if (current?.state === 'made') return false;
      if (current?.state === 'sent') current.state = 'cancelled';
      else {
        current?.stop.abort();
        if (isDoubtful.current) tellDoubt();
      }
      return true;
    },
    send(input: NewPost) {
      setFailure(null);
      setProgress(0);
      sending.run(input);
    },
  };
}
