import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { MaterialRequest, MaterialRequestEvent } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { useTransition } from './useTransition';

jest.useFakeTimers();
const mockLook = jest.fn();
const mockMove = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  getApi: () => ({ materialRequest: mockLook, transitionMaterialRequest: mockMove }),
}));

const event = (id: number, type: string, user: string) => ({ id, type, user, label: type }) as MaterialRequestEvent;
const request = (status: string, ...timeline: MaterialRequestEvent[]) =>
  ({ id: 7, status, timeline, can: { reject: true } }) as MaterialRequest;
const created = event(1, 'created', 'Mert');
const seen = request('pending', created);

test.each<[string, MaterialRequest | ApiError | null, boolean]>([
  ['nobody has touched', seen, true],
  ['somebody has commented on', request('pending', event(2, 'comment', 'Mert'), created), true],
  ['somebody else has approved', request('approved', event(2, 'approved', 'Elif'), created), false],
  ['this phone has approved without hearing of it', request('approved', event(2, 'approved', 'Ayşe'), created), true],
  ['cannot be looked at', new ApiError('', 0, 'network'), true],
  ['is not told of for long', null, true],
])('rejecting a request that %s', async (_, now, isSent) => {
  mockLook.mockImplementation(async () => {
    if (now instanceof ApiError) throw now;
    return now ?? new Promise(() => {});
  });
  mockMove.mockReset().mockResolvedValue({ ok: true, message: 'Talep reddedildi.', warning: null, request: seen });
  useSession.setState({ me: { user: { id: 1, name: 'Ayşe' } } as never });
  const onOver = jest.fn();
  const options = { request: seen, reload: async () => {}, onOver, onNoteFault: () => {} };
  const { result } = renderHook(() => useTransition(options));
  act(() => result.current.run({ action: 'reject', note: 'Depoda yok' }));
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(mockMove).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(useToast.getState().current?.title).toBe(isSent ? 'Talep reddedildi.' : 'Yapılamadı');
});
