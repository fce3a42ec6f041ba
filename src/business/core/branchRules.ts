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

/** The selection survives a sign-out, so it may belong to another account. */
export function isForeignBranch(selected: number | null, list: BranchList | undefined): boolean {
  return selected !== null && list !== undefined && !list.branches.some((branch) => branch.id === selected);
}
