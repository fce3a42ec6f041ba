import type { InfiniteData } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { formatDate, formatTime } from '@/api/formatters';
import type { CommunityPost, CommunityProfile, CommunityRestriction } from '@/api/records/community';
import { putAnswer, queryClient } from '@/api/serverCache';
import { answerTo, removal, repeated, type Sending } from '@/services/repeated';
import { newestGuard, sendInOrder } from '@/services/sendInOrder';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/kit/haptic';
import { tellAtLength } from '@/ui/tellAtLength';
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
  const text = restrictedText(restriction);
  if (restriction.note) tellAtLength(RESTRICTED, text);
  else toast.error(RESTRICTED, text);
  return false;
}

/** Tells the user that a change has failed. It gives what `failed` of a `useChange` does, which then tells nothing itself. */
export function reportWriteError(error: unknown, title = 'Yapılamadı'): false {
  const kind = communityErrorKind(error);
  if (kind === 'aborted') return false;
  // The gate and the restriction banner show what the own record says.
  if (kind === 'age_required' || kind === 'age_restricted' || kind === 'restricted') refresh(CK.me);
  haptic.error();
  toast.error(kind === 'restricted' ? RESTRICTED : title, communityErrorText(error));
  return false;
}

interface Change<Answer, Result> extends Sending<void, Answer> {
  done(answer: Answer): Result;
  /** Title of the notice when it fails. */
  failure?: string;
}

/** Sends a change that belongs to no component, as a menu's. Gives what `done` returns, or null when it failed. */
export async function change<Answer, Result>({
  done,
  failure,
  ...sending
}: Change<Answer, Result>): Promise<Result | null> {
  try {
    return done(await answerTo(sending, undefined));
  } catch (error) {
    reportWriteError(error, failure);
    return null;
  }
}

/** Sets what is called by this name: one choice after the other, and no late or second try undoes a newer one. */
export function setInOrder<Answer>(name: string, send: () => Promise<Answer>): Promise<Answer> {
  const isNewest = newestGuard(name);
  return sendInOrder(name, () => repeated(send, isNewest));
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

/** Puts a post into the cache, when a change has returned it, and what has changed of it into every list. */
export function putPost(post: CommunityPost, ...changed: (keyof CommunityPost)[]): void {
  putAnswer<CommunityPost>(CK.post(post.id), () => post);
  usePostPatches.getState().patch(post.id, Object.fromEntries(changed.map((name) => [name, post[name]])));
}

/** Lets a post's own screens show a list's copy at once. That may be old: they fetch the post all the same. */
export function cacheListedPost(post: CommunityPost): void {
  const queryKey = CK.post(post.id);
  // Writing the held post again would pass it off as new.
  if (!queryClient.getQueryData(queryKey)) queryClient.setQueryData<CommunityPost>(queryKey, post, { updatedAt: 0 });
}

export const postRemoval = (id: number) => removal<void>(() => getApi().community.deletePost(id));
export const commentRemoval = (id: number) => removal<void>(() => getApi().community.deleteComment(id));

/** Takes a deleted post out of every list. */
export function dropPost(id: number): void {
  usePostPatches.getState().remove(id);
  queryClient.removeQueries({ queryKey: CK.post(id) });
}

/** Takes somebody's posts out of the lists that are held. The server lists them again once nobody blocks them any more. */
export function hidePostsOf(userId: number): void {
  const isSeen = ({ author, page }: CommunityPost) => author.id !== userId || page;
  queryClient.setQueriesData<InfiniteData<{ posts?: CommunityPost[] }>>(
    { queryKey: CK.all },
    (held) =>
      held?.pages && { ...held, pages: held.pages.map((page) => ({ ...page, posts: page.posts?.filter(isSeen) })) },
  );
}
