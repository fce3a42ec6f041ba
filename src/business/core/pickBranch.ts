import type { BranchList } from '@/api/records/business';
import { actionSheet } from '@/ui/actionSheets';
import { Store } from '@/ui/icons';
import { useBizBranch } from './bizHooks';

const ALL = { id: null, name: 'Tüm şubeler', code: '' };

/** The menu in which somebody who may switch branches does so. `shown` is the branch on the screen. */
export function pickBranch(list: BranchList | undefined, allowAll = true, shown?: number): void {
  if (!list?.can_switch) return;
  const { branch, setBranch } = useBizBranch.getState();
  actionSheet.show({
    title: 'Şube seçin',
    options: [...(allowAll ? [ALL] : []), ...list.branches].map(({ id, name, code }) => ({
      label: code ? `${name} (${code})` : name,
      icon: Store,
      chosen: id === (shown ?? branch),
      onPress: () => setBranch(id),
    })),
  });
}
