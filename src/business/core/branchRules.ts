import type { BranchList } from '@/api/records/business';

/** The name of the branch choice: one branch, or all that the user may see. */
export function branchLabel(
  selected: number | null,
  list: BranchList | undefined,
  ownBranch: string | null | undefined,
): string {
  if (selected !== null) return list?.branches.find((branch) => branch.id === selected)?.name || 'Şube';
  if (!list) return ownBranch || 'Merkez';
  if (list.can_switch) return 'Tüm şubeler';
  return ownBranch || list.branches[0]?.name || 'Şube';
}

/**
 * Whether another account has made the selection, which survives a sign-out. An account that may not switch branches
 * has not made it, even where its list names the branch.
 */
export const isForeignBranch = (selected: number | null, list: BranchList | undefined): boolean =>
  selected !== null && list !== undefined && !(list.can_switch && list.branches.some(({ id }) => id === selected));
