import type { CallRecord } from '@/api/records/calls';

const no = (..._details: unknown[]): boolean => false;

/** A call screen of the phone's own system. Android has none for apps: nothing here has an effect. */
export const callkit = {
  enabled: false,
  reportIncoming: no,
  known: no,
  answered: no,
  answer: async (..._details: unknown[]): Promise<boolean> => false,
  startOutgoing: no,
  connecting: no,
  connected: no,
  end: no,
  setMuted: no,
};

/** An end in the words of such a screen. */
export function callKitEndReason(status: CallRecord['status']): 'failed' | 'unanswered' | 'remoteEnded' {
  if (status === 'failed') return 'failed';
  return status === 'missed' || status === 'cancelled' ? 'unanswered' : 'remoteEnded';
}
