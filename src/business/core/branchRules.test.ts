/*
 * Checks the label of the branch choice and the rule that calls a stored branch foreign, both as
 * pure functions of the selection and the branch list.
 */
import type { BranchList } from '@/api/records/business';
import { branchLabel, isForeignBranch } from './branchRules';

const branches = [
  { id: 3, name: 'Çarşı', code: 'CRS' },
  { id: 4, name: 'Sahil', code: '' },
];
const list = (can_switch: boolean, rows = branches): BranchList => ({
  branches: rows,
  can_switch,
  current_branch_id: null,
});

// An undefined list stands for one that hasn't arrived. Without a selection, the right to switch
// decides first, then the own branch, then the first row, 'Çarşı', and last a fixed word.
test.each([
  [4, list(true), 'Merkez Şube', 'Sahil'],
  [9, list(true), 'Merkez Şube', 'Şube'],
  [4, undefined, 'Merkez Şube', 'Şube'],
  [null, list(true), 'Merkez Şube', 'Tüm şubeler'],
  [null, list(false), 'Merkez Şube', 'Merkez Şube'],
  [null, list(false), undefined, 'Çarşı'],
  [null, list(false, []), undefined, 'Şube'],
  [null, undefined, 'Merkez Şube', 'Merkez Şube'],
  [null, undefined, undefined, 'Merkez'],
])('branch %j with list %j and own branch %j reads %j', (selected, known, own, label) => {
  expect(branchLabel(selected, known, own)).toBe(label);
});

test('only a list that has arrived can call a branch foreign, and any is to who may not switch', () => {
  expect(isForeignBranch(9, undefined)).toBe(false);
  expect(isForeignBranch(9, list(true))).toBe(true);
  expect(isForeignBranch(3, list(true))).toBe(false);
  // Branch 3 is in the list, yet an account that can't switch never chose it.
  expect(isForeignBranch(3, list(false))).toBe(true);
  expect(isForeignBranch(null, list(false, []))).toBe(false);
});
