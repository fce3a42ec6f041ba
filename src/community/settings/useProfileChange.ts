import type { CommunityMe, CommunityProfile } from '@/api/records/community';
import { useChange } from '@/services/useChange';
import { CK } from '../core/communityKeys';
import { putAnswer, putProfile, refresh, reportWriteError } from '../core/communityWrites';

interface ProfileChange<Input> {
  send(input: Input): Promise<CommunityProfile>;
  /** Runs once the new profile is shown everywhere. */
  done?(profile: CommunityProfile, input: Input): void;
  failure?: string;
  /** Shows what the server has after a failure: perhaps only the answer got lost. */
  looksAfterFailure?: boolean;
}

/** A change of the user's own profile, which the server answers with the whole profile. */
export const useProfileChange = <Input = void>({ send, done, failure, looksAfterFailure }: ProfileChange<Input>) =>
  useChange({
    send,
    async done(profile, input: Input) {
      putProfile(profile);
      await putAnswer<CommunityMe>(CK.me, (me) => me && { ...me, profile });
      done?.(profile, input);
    },
    failed(error) {
      reportWriteError(error, failure);
      if (looksAfterFailure) refresh(CK.me);
      return false;
    },
  });
