import { getApi } from '@/api/apiFactory';
import type { CommunityMe, CommunityProfile } from '@/api/records/community';
import { putAnswer } from '@/api/serverCache';
import { useChange } from '@/services/useChange';
import { communityErrorKind } from '../core/communityErrors';
import { CK } from '../core/communityKeys';
import { putMe } from '../core/communityQueries';
import { putProfile, reportWriteError } from '../core/communityWrites';

interface ProfileChange<Input> {
  send(input: Input): Promise<CommunityProfile>;
  /** Whether the profile has the change. When no answer comes, the server's tells. */
  isDone(profile: CommunityProfile, input: Input): boolean;
  /** Runs once the new profile is shown everywhere. */
  done?(profile: CommunityProfile, input: Input): void;
  failure?: string;
}

/** A change of the user's own profile, which the server answers with the whole profile. */
export function useProfileChange<Input = void>({ send, isDone, done, failure }: ProfileChange<Input>) {
  const find = async (input: Input) => {
    const me = await getApi().community.me();
    putMe(me);
    return isDone(me.profile, input) && me.profile;
  };
  return useChange({
    async send(input: Input) {
      try {
        return await send(input);
      } catch (error) {
        // What is gone already may have been removed by an attempt whose answer was lost.
        const profile = communityErrorKind(error) === 'gone' && (await find(input));
        if (!profile) throw error;
        return profile;
      }
    },
    find,
    done(profile, input) {
      putProfile(profile);
      putAnswer<CommunityMe>(CK.me, (me) => me && { ...me, profile });
      done?.(profile, input);
    },
    failed(error) {
      reportWriteError(error, failure);
      return false;
    },
  });
}
