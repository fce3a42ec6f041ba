import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { CommunityProfile, CommunitySearchAnswer, CommunityUser, FollowState } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { showBlocked } from '@/chat/engine/threads/blocking';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Ban, UserMinus } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { CK } from './communityKeys';
import { afterGraphChange, canWrite, change, putProfile, refresh } from './communityWrites';

/** A person of a list, or a profile. */
export type Person = Pick<CommunityUser, 'id' | 'username' | 'name' | 'is_private'>;

const nameOf = ({ name }: Person) => name || 'Bu kişi';

const destructive = (label: string, Icon: typeof Ban, onPress: () => void) => [
  { label, icon: Icon, destructive: true, onPress },
];

interface Answered {
  profile?: CommunityProfile | null;
}

/**
 * Sends what changes how the user stands to somebody. When the answer gets lost, the server is asked how it stands now;
 * where it does not tell either, the profile is fetched again as soon as it can be.
 */
async function changeRelation<Answer extends Answered>(
  name: string,
  { id, username }: Person,
  send: () => Promise<Answer>,
  /** What the answer would have been, if the profile has the change. */
  answerOf: (profile: CommunityProfile) => Answer | null,
): Promise<Answer> {
  const find = async () => {
    const profile = await getApi().community.user(username);
    putProfile(profile);
    return answerOf(profile);
  };
  try {
    return await sendOnce({ key: `${name} ${id}`, send, find });
  } catch (error) {
    if (isUnanswered(error)) refresh(CK.user(username));
    throw error;
  }
}

/** Takes in how the user stands to somebody now. Search answers are shown again for a while, and name it, too. */
function keepFollow({ id, username }: Person, following: FollowState, profile: CommunityProfile): void {
  putProfile(profile);
  queryClient.setQueriesData<CommunitySearchAnswer>(
    { queryKey: CK.searches },
    (held) => held && { ...held, people: held.people.map((one) => (one.id === id ? { ...one, following } : one)) },
  );
  afterGraphChange(username);
}

/** Gives the new state, or null when it failed; the user is told why. */
export async function followUser(user: Person): Promise<FollowState | null> {
  if (!canWrite()) return null;
  return change(
    () =>
      changeRelation(
        'follow',
        user,
        () => getApi().community.follow(user.id),
        (profile) => {
          const state = profile.relation?.following ?? 'none';
          return state === 'none' ? null : { state, profile };
        },
      ),
    ({ state, profile }) => {
      keepFollow(user, state, profile);
      haptic.success();
      if (state === 'pending') toast.info('Takip isteği gönderildi', 'Kabul edilince gönderilerini görebilirsin.');
      return state;
    },
    'Takip edilemedi',
  );
}

/** Ends a follow, or withdraws a request that waits. Gives null when it failed. */
export const unfollowUser = (user: Person): Promise<'none' | null> =>
  change(
    () =>
      changeRelation(
        'unfollow',
        user,
        () => getApi().community.unfollow(user.id),
        (profile) => ((profile.relation?.following ?? 'none') === 'none' ? { profile } : null),
      ),
    ({ profile }) => {
      keepFollow(user, 'none', profile);
      return 'none';
    },
    'Takip bırakılamadı',
  );

/** Asks before `unfollowUser`, which the caller runs in `confirm`. */
export function confirmUnfollow(user: Person, state: FollowState, confirm: () => void): void {
  if (state === 'pending') {
    actionSheet.show({
      title: 'Takip isteği',
      message: `${nameOf(user)} henüz isteğini onaylamadı.`,
      options: destructive('İsteği geri çek', UserMinus, confirm),
    });
    return;
  }
  actionSheet.show({
    title: `${nameOf(user)} takipten çıkarılsın mı?`,
    message: user.is_private ? 'Hesap gizli; gönderilerini yeniden görmek için istek göndermen gerekir.' : undefined,
    options: destructive('Takibi bırak', UserMinus, confirm),
  });
}

export function confirmRemoveFollower(user: Person, after?: () => void): void {
  const remove = () =>
    change(
      () => getApi().community.removeFollower(user.id),
      () => {
        toast.info('Takipçilerden çıkarıldı');
        afterGraphChange();
        after?.();
      },
    );
  actionSheet.show({
    title: `${nameOf(user)} takipçilerinden çıkarılsın mı?`,
    message: 'Bu kişiye bildirilmez. Hesabın gizliyse gönderilerini yeniden görmek için istek göndermesi gerekir.',
    options: destructive('Takipçilerden çıkar', UserMinus, remove),
  });
}

export async function setMuted(user: Person, muted: boolean): Promise<void> {
  await change(
    () =>
      changeRelation(
        `mute ${muted}`,
        user,
        async () => ({ profile: await getApi().community.mute(user.id, muted) }),
        (profile) => (Boolean(profile.relation?.muted) === muted ? { profile } : null),
      ),
    ({ profile }) => {
      putProfile(profile);
      refresh(CK.feed);
      if (muted) toast.info('Sessize alındı', 'Gönderileri akışında görünmeyecek. Bu kişiye bildirilmez.');
      else toast.info('Sessizden çıkarıldı', 'Gönderileri yeniden akışında görünecek.');
    },
  );
}

/** When no answer arrives, the person's page says whether they are blocked. */
const blockOnce = (userId: number): Promise<'blocked'> =>
  sendOnce({
    key: `block ${userId}`,
    async send() {
      await getApi().community.block(userId);
      return 'blocked' as const;
    },
    async find() {
      const { relation } = await getApi().person(userId);
      return relation.blocked === 'me' ? ('blocked' as const) : null;
    },
  });

export function confirmBlock(user: Person, after?: () => void): void {
  const block = () =>
    change(
      () => blockOnce(user.id),
      () => {
        haptic.success();
        toast.info(
          `${nameOf(user)} engellendi`,
          'Engeli Mesajlar → Profilim → Engellediklerim bölümünden kaldırabilirsin.',
        );
        showBlocked(user.id);
        after?.();
      },
      'Engellenemedi',
    );
  actionSheet.show({
    title: `${nameOf(user)} engellensin mi?`,
    message:
      'Birbirinizin profilini, gönderilerini ve yorumlarını göremezsiniz; takipleriniz kalkar. Mesajlar’da da engellenir.',
    options: destructive('Engelle', Ban, block),
  });
}
