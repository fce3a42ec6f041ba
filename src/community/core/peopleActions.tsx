import { getApi } from '@/api/apiFactory';
import type { CommunityProfile, CommunitySearchAnswer, CommunityUser, FollowState } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { showBlocked } from '@/chat/engine/threads/blocking';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Ban, UserMinus } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { CK } from './communityKeys';
import { afterGraphChange, canWrite, change, hidePostsOf, putProfile, refresh, setInOrder } from './communityWrites';

/** A person of a list, or a profile. */
export type Person = Pick<CommunityUser, 'id' | 'username' | 'name' | 'is_private'>;

const nameOf = ({ name }: Person) => name || 'Bu kişi';

const destructive = (label: string, Icon: typeof Ban, onPress: () => void) => [
  { label, icon: Icon, destructive: true, onPress },
];

interface RelationChange<Result> {
  /** What is set: another choice of the same takes the place of this one. */
  name: 'follow' | 'mute';
  send(): Promise<CommunityProfile>;
  done(profile: CommunityProfile): Result;
  failure?: string;
}

/** Changes how the user stands to somebody. */
async function changeRelation<Result>(
  { id, username }: Person,
  { name, send, done, failure }: RelationChange<Result>,
): Promise<Result | null> {
  const result = await change({
    send: () => setInOrder(`${name} ${id}`, send),
    done(profile) {
      putProfile(profile);
      return done(profile);
    },
    failure,
  });
  if (result === null) refresh(CK.user(username));
  return result;
}

/** Search answers are shown again for a while, and tell whom the user follows, too. */
function keepFollow({ id, username }: Person, following: FollowState): void {
  queryClient.setQueriesData<CommunitySearchAnswer>(
    { queryKey: CK.searches },
    (held) => held && { ...held, people: held.people.map((one) => (one.id === id ? { ...one, following } : one)) },
  );
  afterGraphChange(username);
}

/** Gives the new state, or null when it failed; the user is told why. */
export async function followUser(user: Person): Promise<FollowState | null> {
  if (!canWrite()) return null;
  return changeRelation(user, {
    name: 'follow',
    async send() {
      const { state, profile } = await getApi().community.follow(user.id);
      return { ...profile, relation: { ...profile.relation, following: state } };
    },
    done({ relation }) {
      const state = relation?.following ?? 'none';
      keepFollow(user, state);
      haptic.success();
      if (state === 'pending') toast.info('Takip isteği gönderildi', 'Kabul edilince gönderilerini görebilirsin.');
      return state;
    },
    failure: 'Takip edilemedi',
  });
}

/** Ends a follow, or withdraws a request that waits. Gives null when it failed. */
export const unfollowUser = (user: Person): Promise<'none' | null> =>
  changeRelation(user, {
    name: 'follow',
    send: async () => (await getApi().community.unfollow(user.id)).profile,
    done() {
      keepFollow(user, 'none');
      return 'none' as const;
    },
    failure: 'Takip bırakılamadı',
  });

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
    change({
      ...removal<void>(() => getApi().community.removeFollower(user.id)),
      done() {
        toast.info('Takipçilerden çıkarıldı');
        afterGraphChange();
        after?.();
      },
    });
  actionSheet.show({
    title: `${nameOf(user)} takipçilerinden çıkarılsın mı?`,
    message: 'Bu kişiye bildirilmez. Hesabın gizliyse gönderilerini yeniden görmek için istek göndermesi gerekir.',
    options: destructive('Takipçilerden çıkar', UserMinus, remove),
  });
}

export async function setMuted(user: Person, muted: boolean): Promise<void> {
  await changeRelation(user, {
    name: 'mute',
    send: () => getApi().community.mute(user.id, muted),
    done() {
      refresh(CK.feed);
      if (muted) toast.info('Sessize alındı', 'Gönderileri akışında görünmeyecek. Bu kişiye bildirilmez.');
      else toast.info('Sessizden çıkarıldı', 'Gönderileri yeniden akışında görünecek.');
    },
  });
}

export function confirmBlock(user: Person, after?: () => void): void {
  const block = () =>
    change({
      repeatable: true,
      send: () => getApi().community.block(user.id),
      done() {
        haptic.success();
        toast.info(
          `${nameOf(user)} engellendi`,
          'Engeli Mesajlar → Profilim → Engellediklerim bölümünden kaldırabilirsin.',
        );
        hidePostsOf(user.id);
        showBlocked(user.id);
        after?.();
      },
      failure: 'Engellenemedi',
    });
  actionSheet.show({
    title: `${nameOf(user)} engellensin mi?`,
    message:
      'Birbirinizin profilini, gönderilerini ve yorumlarını göremezsiniz; takipleriniz kalkar. Mesajlar’da da engellenir.',
    options: destructive('Engelle', Ban, block),
  });
}
