/*
 * Answers a request to join with a notice and ignores live calls; the screens share its one
 * instance.
 */
import type { CallKind, LiveGroupCall } from '@/api/records/calls';
import { toast } from '@/services/toastStore';

/** Group calls. None can be joined yet. */
class GroupCalls {
  join(_key: number, _kind: CallKind, _title: string): void {
    toast.info('Aramaya katılamadınız', 'Aramalar hazırlanıyor.');
  }
  onLive(_calls?: readonly LiveGroupCall[]): void {}
}

export const groupCalls = new GroupCalls();
