import { openReport } from '@/account/core/reportTarget';
import { getApi } from '@/api/apiFactory';
import type {
  CommunityComment,
  CommunityPage,
  CommunityPost,
  CommunityProfile,
  PostVisibility,
} from '@/api/records/community';
import { useSession } from '@/api/sessionStore';
import { copyText } from '@/platform/clipboard';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Trash2 } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { CK } from '../communityKeys';
import { whenAccountChanges } from '../communityStores';
import { choosePost } from '../communityToggles';
import { canWrite, change, dropPost, postRemoval, putPost, refresh, setInOrder } from '../communityWrites';

export const AUDIENCE_LABELS: Record<PostVisibility, string> = {
  public: 'Herkes',
  followers: 'Takipçiler',
  private: 'Sadece ben',
};

// Settings of an own post ----------------------------------------------------

export function setCommentsEnabled(post: CommunityPost, on: boolean): void {
  if (!canWrite()) return;
  choosePost(post, 'comments_enabled', {
    fields: { comments_enabled: on },
    send: (comments_enabled) => getApi().community.updatePost(post.id, { comments_enabled }),
    done: () => toast.info(on ? 'Yorumlar açıldı' : 'Yorumlar kapatıldı'),
  });
}

/** For whom drafts are meant, until the server has confirmed it. A failure takes back only what is shown. */
const draftAudiences = new Map<number, PostVisibility>();
whenAccountChanges(() => draftAudiences.clear());

export function setVisibility(post: CommunityPost, audience: PostVisibility): void {
  if (!canWrite()) return;
  if (post.status === 'draft') draftAudiences.set(post.id, audience);
  if (post.visibility === audience) return;
  choosePost(post, 'visibility', {
    fields: { visibility: audience },
    send: (visibility) => getApi().community.updatePost(post.id, { visibility }),
    done() {
      draftAudiences.delete(post.id);
      toast.info(
        'Kaydedildi',
        audience === 'private'
          ? 'Bu gönderiyi artık yalnızca sen görüyorsun.'
          : `Kimler görebilir: ${AUDIENCE_LABELS[audience]}`,
      );
    },
  });
}

/** Puts a song on a post by the track's id; null takes it off. */
export async function setMusic(post: CommunityPost, music: string | null): Promise<void> {
  if (!canWrite()) return;
  await change({
    send: () => setInOrder(`song of post ${post.id}`, () => getApi().community.updatePost(post.id, { music })),
    done(answer) {
      putPost(answer, 'music');
      toast.info(music ? 'Şarkı eklendi' : 'Şarkı kaldırıldı');
    },
  });
}

/** Gives false when it failed; the user is told why. */
export async function publishDraft(post: CommunityPost): Promise<boolean> {
  if (!canWrite()) return false;
  const published = await change({
    async send() {
      // That request may still be on its way, or have failed: what was meant for few must not go out to all.
      const visibility = draftAudiences.get(post.id);
      if (visibility) await getApi().community.updatePost(post.id, { visibility });
      return getApi().community.publish(post.id);
    },
    async find() {
      const now = await getApi().community.post(post.id);
      return now.status !== 'draft' && now;
    },
    done(answer) {
      putPost(answer, 'status');
      // A failure may have taken back what is shown. What has been chosen since is newer than this answer.
      if (draftAudiences.get(post.id) === answer.visibility) putPost(answer, 'visibility');
      for (const key of [CK.drafts, CK.feed, CK.tags, CK.userPosts(answer.author.username), CK.me]) refresh(key);
      haptic.success();
      if (answer.status === 'hidden') toast.info('Gönderin incelemeye alındı', 'Şimdilik yalnızca sen görüyorsun.');
      else toast.success('Yayınlandı');
      return true;
    },
    failure: 'Yayınlanamadı',
  });
  return published ?? false;
}

export function confirmDeletePost(post: CommunityPost, after?: () => void): void {
  const remove = () =>
    change({
      ...postRemoval(post.id),
      done() {
        dropPost(post.id);
        refresh(CK.userPosts(post.author.username));
        refresh(CK.me);
        toast.info('Gönderi silindi');
        after?.();
      },
      failure: 'Silinemedi',
    });
  actionSheet.show({
    title: 'Gönderiyi sil',
    message: 'Gönderi, fotoğrafları, beğenileri ve yorumları kalıcı olarak silinir.',
    options: [{ label: 'Sil', icon: Trash2, destructive: true, onPress: remove }],
  });
}

// Links and reports ----------------------------------------------------------

/** An address on the session's server. */
export const webLink = (path: string): string => useSession.getState().server.replace(/\/+$/, '') + path;

const postLink = ({ share_path }: CommunityPost): string => webLink(share_path);

export async function copyPostLink(post: CommunityPost): Promise<void> {
  if (await copyText(postLink(post))) toast.success('Bağlantı kopyalandı');
  else toast.error('Kopyalanamadı');
}

export function reportPost({ id, page, author }: CommunityPost): void {
  if (page) openReport({ type: 'post', targetId: id, name: page.name, avatar: null });
  else openReport({ type: 'post', targetId: id, userId: author.id, name: author.name, avatar: author.avatar });
}

export const reportComment = ({ id, author }: CommunityComment): void =>
  openReport({ type: 'comment', targetId: id, userId: author.id, name: author.name, avatar: author.avatar });

export const reportProfile = ({ id, name, avatar }: CommunityProfile): void =>
  openReport({ type: 'profile', targetId: id, userId: id, name, avatar });

export const reportPage = ({ id, name }: CommunityPage): void => openReport({ type: 'page', targetId: id, name });
