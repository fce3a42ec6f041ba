import { toast } from '@/services/toastStore';
import { isLive, useCall } from './callStore';
import { groupBusy } from './groupCallStore';

// The call managers and what they need of WebRTC are no part of the start. A browser fetches their code in calm, with
// the call screens, so that a ring need not wait for it.

const codeMissing = () => toast.error('Aramalar açılamadı', 'Bağlantınızı kontrol edip yeniden deneyin.');

/** Hands over the manager of one-to-one calls, as soon as it is there. */
export function withCalls(act: (calls: typeof import('../direct/callManager').calls) => void): void {
  import('../direct/callManager').then(({ calls }) => act(calls), codeMissing);
}

/** Hands over the manager of group calls, as soon as it is there. */
export function withGroupCalls(act: (groupCalls: typeof import('../group/groupCallEngine').groupCalls) => void): void {
  import('../group/groupCallEngine').then(({ groupCalls }) => act(groupCalls), codeMissing);
}

/** Leaves the running call, so that nobody waits for this phone. One that only rings may be answered on another. */
export function leaveCalls(): void {
  const { phase } = useCall.getState();
  if (isLive(phase) && phase !== 'incoming') withCalls((calls) => calls.hangup());
  if (groupBusy()) withGroupCalls((groupCalls) => groupCalls.leave(true));
}
