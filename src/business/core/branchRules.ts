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
 * The selection survives a sign-out, so it may belong to another account. Whoever may not switch has made none: the list
 * can still name branches that are closed to them.
 */
export const isForeignBranch = (selected: number | null, list: BranchList | undefined): boolean =>
  selected !== null && list !== undefined && !(list.can_switch && list.branches.some(({ id }) => id === selected));
