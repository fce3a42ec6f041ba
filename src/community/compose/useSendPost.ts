import { type Href, router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import type { CommunityPost } from '@/api/records/community';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { CK, myCommunity, putPost, refresh } from '../core/communityCore';
import { communityErrorKind, communityErrorText } from '../core/communityErrors';
import { CommunityRoutes } from '../core/communityRoutes';
import { type NewPost, newPostSender } from './createPost';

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
  refresh(CK.feed);
  const username = myCommunity()?.profile.username;
  if (username) refresh(CK.userPosts(username));
  refresh(CK.me);
  if (post.status === 'draft') refresh(CK.drafts);
  if (!post.place) return;
  const { id } = post.place;
  for (const key of [CK.place(id), CK.placePosts(id, 'popular'), CK.placePosts(id, 'recent')]) refresh(key);
}

/** The upload of a new post: how far it is, why it failed, and its end when the screen is left. */
export function useSendPost() {
  const upload = useRef<AbortController>(null);
  const [createPost] = useState(newPostSender);
  const [progress, setProgress] = useState(0);
  const [sent, setSent] = useState<CommunityPost | null>(null);
  const [failure, setFailure] = useState<Failure | null>(null);
  const cancel = () => upload.current?.abort();
  useEffect(() => cancel, []);
  // Once the screen knows that nothing is lost any more.
  useEffect(() => {
    if (sent)
      router.replace((sent.status === 'draft' ? CommunityRoutes.drafts : CommunityRoutes.post(sent.id)) as Href);
  }, [sent]);

  const sending = useChange({
    send(input: NewPost) {
      upload.current = new AbortController();
      return createPost(input, { signal: upload.current.signal, onProgress: setProgress });
    },
    done(post) {
      haptic.success();
      takeIn(post);
      tell(post);
    },
    onScreen: (post) => setSent(post),
    failed(error, { draft }) {
      const kind = communityErrorKind(error);
      if (kind !== 'aborted') {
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
    cancel,
    send(input: NewPost) {
      setFailure(null);
      setProgress(0);
      sending.run(input);
    },
  };
}
