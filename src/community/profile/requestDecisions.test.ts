/*
 * Checks what decide returns or throws when the server answers normally and when it says that the
 * request is gone.
 */
import { ApiError } from '@/api/errors';
import type { FollowRequest } from '@/api/records/community';
import { decide } from './requestDecisions';

const mockApi = { acceptRequest: jest.fn(), declineRequest: jest.fn(), user: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const request: FollowRequest = { id: 5, user: { id: 2, username: 'ece', name: 'Ece' }, created_at: '' };
/**
 * One shared instance, so that the last test can check that this very error is passed on.
 */
const gone = new ApiError('Bu istek artık yok.', 404);
const follows = (followed_by: boolean) => mockApi.user.mockResolvedValue({ relation: { followed_by } });

test('an answered request gives the number still waiting', async () => {
  mockApi.acceptRequest.mockResolvedValue(2);
  expect(await decide(request, 'accepted')).toEqual({ requests: 2 });
  expect(mockApi.acceptRequest).toHaveBeenCalledWith(5);
});

// Accepting counts only because the user lookup says that the person follows; declining needs no
// such proof.
test('a request that an earlier attempt has answered counts as answered', async () => {
  mockApi.acceptRequest.mockRejectedValue(gone);
  mockApi.declineRequest.mockRejectedValue(gone);
  follows(true);
  expect(await decide(request, 'accepted')).toEqual({});
  expect(await decide(request, 'declined')).toEqual({});
});

// A missing request alone does not prove an acceptance: with followed_by false, the original error
// must come through.
test('nobody is told that a withdrawn request was accepted', async () => {
  mockApi.acceptRequest.mockRejectedValue(gone);
  follows(false);
  await expect(decide(request, 'accepted')).rejects.toBe(gone);
});
