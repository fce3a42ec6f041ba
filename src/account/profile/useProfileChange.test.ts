/*
 * Runs the hook against a server call that fails once for want of a network and then echoes the
 * change. The repeat must put the saved profile into the cache without leaving a toast.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { PROFILE_KEY } from '../core/ownProfile';
import { useProfileChange } from './useProfileChange';

/**
 * Jest lifts the mock call below above the imports and lets its factory use outer variables only
 * if their names start with "mock".
 */
const mockUpdate = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ updateProfile: mockUpdate }) }));

test('a switch whose first request dies is saved without a word', async () => {
  mockUpdate
    .mockRejectedValueOnce(new ApiError('Bağlantı yok', 0, 'network'))
    .mockImplementation(async (changes) => ({ id: 1, ...changes }));
  const { result } = renderHook(useProfileChange);
  await act(async () => result.current.run({ show_business: false }));
  const saved = { id: 1, show_business: false };
  await waitFor(() => expect(queryClient.getQueryData(PROFILE_KEY)).toEqual(saved), { timeout: 3000 });
  expect(useToast.getState().current).toBeNull();
});
