import { getApi } from '@/api/apiFactory';
import type { CommunityMe, CommunityProfile } from '@/api/records/community';
import { sessionGuard } from '@/api/sessionGuard';
import { useChange } from '@/services/useChange';
import { CK } from '../core/communityKeys';
import { putMe } from '../core/communityQueries';
import { putAnswer, putProfile, reportWriteError } from '../core/communityWrites';

interface ProfileChange<Input> {
  send(input: Input): Promise<CommunityProfile>;
  /** Runs once the new profile is shown everywhere. */
  done?(profile: CommunityProfile, input: Input): void;
  failure?: string;
  /** Shows what the server has after a failure: perhaps only the answer got lost. */
  looksAfterFailure?: boolean;
}

/** The gate would close if this failed as a refresh of the own record, so it is only a look. */
async function showStored(): Promise<void> {
  const isCurrent = sessionGuard();
  const me = await getApi()
    .community.me()
    .catch(() => null);
  if (me && isCurrent()) putMe(me);
}

/** A change of the user's own profile, which the server answers with the whole profile. */
export const useProfileChange = <Input = void>({ send, done, failure, looksAfterFailure }: ProfileChange<Input>) =>
  useChange({
    send,
    done(profile, input: Input) {
      putProfile(profile);
      putAnswer<CommunityMe>(CK.me, (me) => me && { ...me, profile });
      done?.(profile, input);
    },
    failed(error) {
      reportWriteError(error, failure);
      if (looksAfterFailure) void showStored();
      return false;
    },
  });
