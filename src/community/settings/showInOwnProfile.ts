import type { CommunityMe, CommunityProfile } from '@/api/records/community';
import { putAnswer } from '@/api/serverCache';
import { CK } from '../core/communityKeys';
import { myCommunity } from '../core/communityQueries';

/**
 * Shows what a change has set of the user's own profile. The answer holds all of it, but where it comes late, the rest is
 * older than what is shown.
 */
export function showInOwnProfile(fields: Partial<CommunityProfile>): void {
  const { username = '' } = myCommunity()?.profile ?? {};
  putAnswer<CommunityMe>(CK.me, (me) => me && { ...me, profile: { ...me.profile, ...fields } });
  putAnswer<CommunityProfile>(CK.user(username), (profile) => profile && { ...profile, ...fields });
}
