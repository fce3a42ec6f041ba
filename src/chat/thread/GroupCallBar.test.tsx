/*
 * Tests joining a group call from a link, with the call module replaced by a mock and the live
 * calls set directly in the store. Fake timers let the wait for news of a call pass at once.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { useGroupLive } from '@/calls/core/groupCallStore';
import { actionSheet } from '@/ui/actionSheets';
import { useJoinByLink } from './GroupCallBar';

/**
 * Jest moves `jest.mock` calls to the top and lets their factories use outer variables only if the
 * name begins with `mock`.
 */
const mockJoin = jest.fn();
jest.mock('@/calls/core/loadCalls', () => ({
  withGroupCalls: (act: (groupCalls: object) => void) => act({ join: mockJoin }),
}));
jest.mock('expo-router', () => ({ router: {} }));

const show = jest.spyOn(actionSheet, 'show').mockImplementation(() => {});
const goLive = () => act(() => useGroupLive.setState({ byConv: { 5: { kind: 'video', count: 2 } as never } }));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  useGroupLive.setState({ byConv: {} });
});
afterEach(cleanup);

test('a link joins the running call as soon as name and call are known, and once', () => {
  const { rerender } = renderHook(({ name }) => useJoinByLink({ conversationId: 5, name, wanted: true }), {
    initialProps: { name: '' },
  });
  goLive();
  expect(mockJoin).not.toHaveBeenCalled();
  rerender({ name: 'Moda ekibi' });
  // A second name after the join must not join again, so the one recorded call carries the first
  // name.
  rerender({ name: 'Moda' });
  act(() => jest.runAllTimers());
  expect(mockJoin.mock.calls).toEqual([[5, 'video', 'Moda ekibi']]);
  expect(show).not.toHaveBeenCalled();
});

test('a link rings nobody by itself: without a running call it asks first', () => {
  renderHook(() => useJoinByLink({ conversationId: 5, name: 'Moda ekibi', wanted: true }));
  act(() => jest.runAllTimers());
  expect(mockJoin).not.toHaveBeenCalled();
  expect(show).toHaveBeenCalledTimes(1);
  // Pressing the sheet's only option starts the call, as audio because none is running.
  show.mock.calls[0]![0].options[0]!.onPress();
  expect(mockJoin).toHaveBeenCalledWith(5, 'audio', 'Moda ekibi');
});
