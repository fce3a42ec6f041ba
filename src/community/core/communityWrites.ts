import { getApi } from '@/api/apiFactory';
import { formatDate, formatTime } from '@/api/formatters';
import type { CommunityPost, CommunityProfile, CommunityRestriction } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/kit/haptic';
import { communityErrorKind, communityErrorText } from './communityErrors';
import { CK } from './communityKeys';
import { myCommunity } from './communityQueries';
import { usePostPatches } from './communityStores';

const RESTRICTED = 'Hesabın kısıtlı';

/** Refreshes all queries whose key begins with this one. */
export const refresh = (queryKey: readonly unknown[]): void => void queryClient.invalidateQueries({ queryKey });

export function restrictedText({ until, note }: CommunityRestriction): string {
  const period = until ? `${formatDate(until)} ${formatTime(until)} tarihine kadar` : 'geçici olarak';
  const reason = note ? ` Not: ${note}` : '';
  return `Topluluk hesabın ${period} kısıtlandı; paylaşım, yorum ve takip yapılamaz.${reason}`;
}

/** Whether the user may write. If not, it tells them why. A restriction whose end cannot be read still holds. */
export function canWrite(): boolean {
  const restriction = myCommunity()?.restricted;
  if (!restriction || (restriction.until && Date.parse(restriction.until) < Date.now())) return true;
  haptic.error();
  toast.error(RESTRICTED, restrictedText(restriction));
  return false;
}

/** Tells the user that a change has failed. In a `useChange`: `failed: (error) => (reportWriteError(error), false)`. */
export function reportWriteError(error: unknown, title = 'Yapılamadı'): void {
  const kind = communityErrorKind(error);
  if (kind === 'aborted') return;
  // The gate and the restriction banner show what the own record says.
  if (kind === 'age_required' || kind === 'age_restricted' || kind === 'restricted') refresh(CK.me);
  haptic.error();
  toast.error(kind === 'restricted' ? RESTRICTED : title, communityErrorText(error));
}

/**
 * Sends a change and takes in its answer; gives what `done` returns. It gives null when the change failed, which the
 * user is told, or when the account has changed meanwhile.
 */
export async function change<Answer, Result>(
  send: () => Promise<Answer>,
  done: (answer: Answer) => Result,
  failure?: string,
): Promise<Result | null> {
  const isCurrent = sessionGuard();
  try {
    const answer = await send();
    return isCurrent() ? done(answer) : null;
  } catch (error) {
    if (isCurrent()) reportWriteError(error, failure);
    return null;
  }
}

/** Puts a change's answer into the cache. An older record that is still on its way would replace it. */
export function putAnswer<Held>(
  queryKey: readonly unknown[],
  update: (held: Held | undefined) => Held | undefined,
): void {
  void queryClient.cancelQueries({ queryKey, exact: true });
  queryClient.setQueryData<Held>(queryKey, update);
}

/** Puts a profile into the cache, when a change has returned it. */
export function putProfile(profile: CommunityProfile | null | undefined): void {
  if (profile) putAnswer<CommunityProfile>(CK.user(profile.username), () => profile);
}

/** Refreshes what depends on who follows whom. */
export function afterGraphChange(username?: string): void {
  refresh(CK.feed);
  refresh(CK.allPeople);
  if (username) refresh(CK.userPosts(username));
  refresh(CK.me);
}

/** Puts a post into the cache, when a change has returned it. */
export const putPost = (post: CommunityPost): void => putAnswer<CommunityPost>(CK.post(post.id), () => post);

/** Lets a post's own screens show a list's copy at once. That may be old: they fetch the post all the same. */
export function lendPost(post: CommunityPost): void {
  const queryKey = CK.post(post.id);
  // Writing the held post again would pass it off as new.
  if (!queryClient.getQueryData(queryKey)) queryClient.setQueryData<CommunityPost>(queryKey, post, { updatedAt: 0 });
}

/** A post that is gone already counts as deleted: the answer to an earlier attempt may have been lost. */
export async function deletePost(id: number): Promise<void> {
  try {
    await getApi().community.deletePost(id);
  } catch (error) {
    if (communityErrorKind(error) !== 'gone') throw error;
  }
}

/** Takes a deleted post out of every list. */
export function dropPost(id: number): void {
  usePostPatches.getState().remove(id);
  queryClient.removeQueries({ queryKey: CK.post(id) });
}
