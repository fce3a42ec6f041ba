/*
 * Checks how useTenantWatch reacts to request errors: when it opens the picker, when it drops the
 * chosen tenant and when it clears just the branch. Each test seeds the real zustand-style stores,
 * feeds errors to the hook through rerenders, then reads the stores and the recorded router calls.
 * The stores outlive a test, so what a test relies on is set beforehand.
 */
import { renderHook } from '@testing-library/react';
import { router } from 'expo-router';
import { useEffect as mockUseEffect } from 'react';
import { refreshMe } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { useBizBranch } from '../../core/bizHooks';
import { useTenantWatch } from './tenantWatch';

jest.mock('expo-router', () => ({
  router: { push: jest.fn() },
  // Without a dependency list the effect runs after each render, so each rerender stands for
  // another return of focus. Jest lets a mock factory use an outer variable only if its name
  // begins with mock, hence the alias.
  useFocusEffect: (effect: () => void) => mockUseEffect(effect),
}));
// It must return a promise, because forgetTenant chains catch on the result.
jest.mock('@/api/apiFactory', () => ({ refreshMe: jest.fn(async () => {}) }));

const PICKER = { pathname: '/isletme-sec', params: { neden: 'ozet' } };
const watch = (error: Error | null) => renderHook(({ error }) => useTenantWatch(error), { initialProps: { error } });

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations given above.
  jest.clearAllMocks();
  useSession.setState({ token: 'x', tenantOverride: null, tenantCard: null });
});

test('the picker opens by itself once for each choice, however often the server asks', () => {
  const required = () => new ApiError('', 422, 'tenant_required');
  const { rerender } = watch(required());
  rerender({ error: null });
  rerender({ error: required() });
  expect(jest.mocked(router.push).mock.calls).toEqual([[PICKER]]);
  // The hook remembers the tenant it asked for as text: 'null' before this line, '8' after it, so
  // the next error may ask once more.
  useSession.setState({ tenantOverride: 8 });
  rerender({ error: required() });
  expect(router.push).toHaveBeenCalledTimes(2);
});

test('a business that is gone is left, with its name and its modules', () => {
  const me = { user: { platform_owner: true }, tenant: { id: 8, name: 'Eski Kafe' } } as unknown as Me;
  useSession.setState({ me, tenantOverride: 8 });
  const gone = new ApiError('', 404);
  // The same error comes twice. The single calls expected below show that the second pass, with
  // the override already null, does nothing.
  watch(gone).rerender({ error: gone });
  expect(useSession.getState()).toMatchObject({ tenantOverride: null, me: { tenant: null } });
  expect(refreshMe).toHaveBeenCalledTimes(1);
  expect(useToast.getState().current?.title).toBe('İşletme bulunamadı');
  expect(jest.mocked(router.push).mock.calls).toEqual([[PICKER]]);
});

test('what an owner of one business cannot find closes nothing', () => {
  watch(new ApiError('', 404));
  expect(router.push).not.toHaveBeenCalled();
});

test('a business whose branch was closed stays open', () => {
  useSession.setState({ me: { user: { platform_owner: true } } as unknown as Me, tenantOverride: 8 });
  useBizBranch.setState({ branch: 3 });
  const { rerender } = watch(new ApiError('', 404));
  // The first 404 costs just the branch. The second one, below, arrives with branch null and so
  // drops tenant 8.
  expect([useBizBranch.getState().branch, useSession.getState().tenantOverride]).toEqual([null, 8]);
  rerender({ error: null });
  rerender({ error: new ApiError('', 404) });
  expect(useSession.getState().tenantOverride).toBeNull();
});
