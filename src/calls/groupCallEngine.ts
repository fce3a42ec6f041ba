import type { CallKind, LiveGroupCall } from '@/api/records/calls';
import { toast } from '@/shell/toastStore';

/** Stands in for the manager of group calls: none can be joined. */
class GroupCalls {
  join(_key: number, _kind: CallKind, _title: string): void {
    toast.info('Aramaya katılamadınız', 'Aramalar hazırlanıyor.');
  }
  onLive(_calls?: readonly LiveGroupCall[]): void {}
}

export const groupCalls = new GroupCalls();
