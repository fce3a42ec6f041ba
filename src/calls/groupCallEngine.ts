import type { CallKind, LiveGroupCall } from '@/api/records/calls';

/** Stands in for the manager of group calls: none can be joined. */
class GroupCalls {
  join(_key: number, _kind: CallKind, _title: string): void {}
  onLive(_calls?: readonly LiveGroupCall[]): void {}
}

export const groupCalls = new GroupCalls();
