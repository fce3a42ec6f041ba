/*
 * Plays through a race in the photo settings: one photo is removed while the upload of another is
 * unanswered, and the late answer still lists the removed one. The query cache must end with the
 * new photo alone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { CommunityMe, CommunityProfile } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { actionSheet } from '@/ui/actionSheets';
import { CK } from '../core/communityKeys';
import { PhotosPart } from './PhotosPart';

/**
 * Jest lifts the `jest.mock` calls above this line and lets their factories use outer variables
 * whose names begin with `mock`.
 */
const mockApi = { addPhoto: jest.fn(), deletePhoto: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));
jest.mock('./pickPhoto', () => ({ pickPhoto: async () => ({ uri: 'b.jpg' }) }));
jest.mock('../core/imageSource', () => ({ imageSource: (uri: string) => ({ uri }) }));

test('the late answer to a new photo brings back none that was removed meanwhile', async () => {
  const profile = { username: 'deniz', photos: ['a.jpg'] } as CommunityProfile;
  queryClient.setQueryData(CK.me, { profile } as CommunityMe);
  // Stays open until the test resolves it, which leaves room for the removal in between.
  const { promise, resolve } = Promise.withResolvers();
  mockApi.addPhoto.mockReturnValue(promise);
  render(<PhotosPart profile={profile} />);
  await act(async () => void fireEvent.click(screen.getByLabelText('Profil fotoğrafı ekle')));
  const asked = jest.spyOn(actionSheet, 'show');
  fireEvent.click(screen.getByLabelText('Ek profil fotoğrafı. Kaldırmak için dokun'));
  await act(async () => asked.mock.lastCall?.[0].options[0]?.onPress());
  await act(async () => resolve({ photos: ['a.jpg', 'b.jpg'] }));
  expect(queryClient.getQueryData<CommunityMe>(CK.me)?.profile.photos).toEqual(['b.jpg']);
});
