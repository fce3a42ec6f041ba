import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { CallKind, GroupCallState } from '@/api/records/calls';
import { sendInOrder } from '@/services/sendInOrder';
import type { Lifetime } from '../shared/lifetime';
import { retry } from '../shared/retry';

// Joining and leaving reach the server in the order in which the user has tapped: a late leave would end the call that
// was joined after it.
const LINE = 'group-calls';

const leave = (id: number): Promise<void> =>
  retry(() => getApi().groupCallLeave(id), 3).catch(() => {
    // The server drops whoever no longer polls.
  });

export const leaveOnServer = (id: number): void => void sendInOrder(LINE, () => leave(id));

/** If `life` ends before the server has answered, the call is left again. */
export function joinOnServer(life: Lifetime, key: number, kind: CallKind): Promise<GroupCallState> {
  const join = async () => {
    if (life.isOver) throw new ApiError('', -1);
    return getApi().groupCallJoin(key, kind);
  };
  return sendInOrder(LINE, async () => {
    const answer = await retry(join, 2);
    if (life.isOver) await leave(answer.call.id);
    return answer;
  });
}
