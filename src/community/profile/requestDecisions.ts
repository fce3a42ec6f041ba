import { getApi } from '@/api/apiFactory';
import type { FollowRequest } from '@/api/records/community';
import { communityErrorKind } from '../core/communityErrors';

export type Decision = 'accepted' | 'declined';

const isGone = (error: unknown) => communityErrorKind(error) === 'gone';

/**
 * Answers a follow request and gives the number still waiting, where that is known. A request that is gone may have been
 * answered by an earlier attempt whose answer was lost.
 */
export async function decide({ id, user }: FollowRequest, decision: Decision): Promise<{ requests?: number }> {
  const { community } = getApi();
  try {
    return { requests: await (decision === 'accepted' ? community.acceptRequest(id) : community.declineRequest(id)) };
  } catch (error) {
    if (!isGone(error)) throw error;
    if (decision === 'declined') return {};
    const { relation } = await community.user(user.username);
    if (relation?.followed_by) return {};
    throw error;
  }
}
