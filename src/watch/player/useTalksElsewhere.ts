import { use } from 'react';
import { isLive, useCall } from '@/calls/core/callStore';
import { groupBusy, useGroupCall } from '@/calls/core/groupCallStore';
import { PathInFront } from '@/services/screenInFront';

/**
 * Whether the viewer is called or talks, and not with those who watch along. Who opens the film during a call wants to
 * hear it all the same.
 */
export function useTalksElsewhere(conv: number): boolean {
  const isCalled = useCall(({ phase, conversationId }) => isLive(phase) && conversationId !== conv);
  const isInGroup = useGroupCall(({ phase, conversationId }) => groupBusy(phase) && conversationId !== conv);
  const isLooking = use(PathInFront) === `/izle/${conv}`;
  return (isCalled || isInGroup) && !isLooking;
}
