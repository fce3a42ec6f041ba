/*
 * Drives the summary query of the home against a mocked API that rejects, and checks both how
 * often the server was called and what `standing` makes of the result. The hooks run on the app's
 * shared query client, so its cache has to be emptied before each test, and fake timers let the
 * waits between attempts pass at once.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { standing, useSummary } from './homeQueries';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer only to outer variables
 * whose names begin with `mock`.
 */
const mockSummary = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ summary: mockSummary }) }));

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

beforeEach(() => {
  jest.useFakeTimers();
  queryClient.clear();
  mockSummary.mockReset();
  useSession.setState({
    token: 'x',
    me: { user: { id: 1 }, tenant: {}, permissions: {}, modules: {} } as unknown as Me,
  });
});

test('a summary that fails is told after the cache’s own attempts, and not asked for by each block anew', async () => {
  mockSummary.mockRejectedValue(new ApiError('', 500));
  const { result } = renderHook(useSummary, { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(3500));
  expect([mockSummary.mock.calls.length, standing(result.current)]).toEqual([3, 'failed']);
  // The first hook is still mounted, so this one joins the same failed cache entry. The count
  // stays at 3 because of `retryOnMount: false`.
  const { result: inAnotherBlock } = renderHook(useSummary, { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(3500));
  expect([mockSummary.mock.calls.length, standing(inAnotherBlock.current)]).toEqual([3, 'failed']);
});

test('what the server refuses to the account is asked for once and has no place', async () => {
  mockSummary.mockRejectedValue(new ApiError('', 403));
  const { result } = renderHook(useSummary, { wrapper });
  await act(() => jest.advanceTimersByTimeAsync(100));
  // The one call shows that the query was enabled, so `off` comes from the refusal and not from a
  // switch.
  expect([mockSummary.mock.calls.length, standing(result.current)]).toEqual([1, 'off']);
});
