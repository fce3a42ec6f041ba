/*
 * Checks which branch the hook gives for different addresses. The mocked address is set before the
 * hook renders; branch 5 is selected only afterwards, so the hook must follow or ignore a later
 * selection.
 */
import { act, renderHook } from '@testing-library/react';
import { useBizBranch } from '@/business/core/bizHooks';
import { useWaiterPlace } from './useWaiterPlace';

let mockAddress: { sube?: string } = {};
jest.mock('expo-router', () => ({ useLocalSearchParams: () => mockAddress }));

test.each([
  ['the selected branch, on the screens of the whole room', {}, 5],
  ['the branch of its address', { sube: '4' }, 4],
  ['the one that the server chooses', { sube: '' }, null],
])('a table is that of %s', (_, address, branch) => {
  mockAddress = address;
  const { result } = renderHook(useWaiterPlace);
  act(() => useBizBranch.getState().setBranch(5));
  expect(result.current.branch).toBe(branch);
});
