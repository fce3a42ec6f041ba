import { getApi } from '@/api/apiFactory';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/kit/haptic';
import { communityErrorKind } from './communityErrors';
import { CK } from './communityKeys';
import { currentComment, currentPost, useCommentPatches, usePostPatches } from './communityStores';
import { canWrite, reportWriteError } from './communityWrites';
import { choose } from './lastChoice';

const DONE_MS = 1800;

const told = (title: string, body?: string) => toast.show({ kind: 'success', title, body, duration: DONE_MS });

const counted = (count: number, on: boolean) => Math.max(0, count + (on ? 1 : -1));

const patchPost = (id: number) => (fields: Partial<CommunityPost>) => usePostPatches.getState().patch(id, fields);

/** Likes a post or takes the like back. With `on` it does nothing when that is so already. */
export function toggleLike(post: CommunityPost, on?: boolean): void {
  const { id, liked, likes_count } = currentPost(post);
  const value = on ?? !liked;
  if (value === liked || (value && !canWrite())) return;
  void choose(`like ${id}`, {
    value,
    before: { liked, likes_count },
    meanwhile: { liked: value, likes_count: counted(likes_count, value) },
    show: patchPost(id),
    send: (on) => getApi().community.like(id, on),
    failed(error, on) {
      if (communityErrorKind(error) === 'gone') usePostPatches.getState().remove(id);
      reportWriteError(error, on ? 'Beğenilemedi' : 'Beğeni geri alınamadı');
    },
  });
}

export function toggleSave(post: CommunityPost): void {
  const { id, saved } = currentPost(post);
  haptic.select();
  void choose(`save ${id}`, {
    value: !saved,
    before: { saved },
    meanwhile: { saved: !saved },
    show: patchPost(id),
    send: (on) => getApi().community.save(id, on),
    done({ saved }) {
      void queryClient.invalidateQueries({ queryKey: CK.saved });
      if (saved) told('Kaydedildi', 'Kaydedilenler yalnızca sana görünür.');
      else told('Kayıtlardan çıkarıldı');
    },
    failed: (error) => reportWriteError(error, 'Kaydedilemedi'),
  });
}

export function toggleRepost(post: CommunityPost): void {
  const { id, reposted, reposts_count = 0 } = currentPost(post);
  const value = !reposted;
  if (value && !canWrite()) return;
  haptic.select();
  void choose(`repost ${id}`, {
    value,
    before: { reposted, reposts_count },
    meanwhile: { reposted: value, reposts_count: counted(reposts_count, value) },
    show: patchPost(id),
    send: (on) => getApi().community.repost(id, on),
    done({ reposted }) {
      if (reposted) told('Yeniden paylaşıldı', 'Takipçilerinin akışında görünür.');
      else told('Paylaşım geri alındı');
    },
    failed: (error, on) => reportWriteError(error, on ? 'Yeniden paylaşılamadı' : 'Paylaşım geri alınamadı'),
  });
}

export function toggleCommentLike(comment: CommunityComment): void {
  const { id, liked, likes_count } = currentComment(comment);
  const value = !liked;
  if (value && !canWrite()) return;
  haptic.light();
  void choose(`comment like ${id}`, {
    value,
    before: { liked, likes_count },
    meanwhile: { liked: value, likes_count: counted(likes_count, value) },
    show: (fields) => useCommentPatches.getState().patch(id, fields),
    send: (on) => getApi().community.likeComment(id, on),
    failed: (error) => reportWriteError(error, 'Beğenilemedi'),
  });
}
