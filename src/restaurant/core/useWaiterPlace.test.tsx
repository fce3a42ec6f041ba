import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { useBizBranch } from '@/business/core/bizHooks';
import { TableBranch, useWaiterPlace } from './useWaiterPlace';

jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

test.each([
  ['the selected branch', undefined, 3],
  ['the branch of its address', '4', 4],
])('an open table stays that of %s when another one is selected', (_, asked, branch) => {
  const { setBranch } = useBizBranch.getState();
  act(() => setBranch(3));
  const wrapper = ({ children }: { children: ReactNode }) => <TableBranch asked={asked}>{children}</TableBranch>;
  const { result } = renderHook(useWaiterPlace, { wrapper });
  act(() => setBranch(5));
  expect(result.current.branch).toBe(branch);
  expect(renderHook(useWaiterPlace).result.current.branch).toBe(5);
});
