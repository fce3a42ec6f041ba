import { act, renderHook } from '@testing-library/react';
import type { KitchenBoard } from '@/api/records/restaurant';
import { useBizBranch } from '@/business/core/bizHooks';
import { useToast } from '@/services/toastStore';
import { useArrivals } from './useBoard';

jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

const board = (...ids: number[]) =>
  ({
    tickets: ids.map((id) => ({ id, number: `#${id}`, table: null, status: id < 90 ? 'preparing' : 'served' })),
  }) as unknown as KitchenBoard;

test('only tickets that come while somebody looks are news', () => {
  const { rerender } = renderHook(useArrivals, { initialProps: board(1) as KitchenBoard | undefined });
  const told = (next: KitchenBoard) => {
    useToast.getState().hide();
    rerender(next);
    return useToast.getState().current?.title;
  };
  expect(useToast.getState().current).toBeNull();
  expect(told(board(1, 2))).toBe('Yeni sipariş #2');
  expect(told(board(2, 3, 4, 91))).toBe('2 yeni sipariş');
  expect(told(board(2))).toBeUndefined();

  // The board of another branch is all new, and none of it is news.
  act(() => {
    useBizBranch.getState().setBranch(5);
    rerender(undefined);
  });
  expect(told(board(6, 7))).toBeUndefined();
  expect(told(board(6, 7, 8))).toBe('Yeni sipariş #8');
});
