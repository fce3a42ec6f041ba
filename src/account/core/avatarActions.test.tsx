import { PROFILE_KEY } from '@/account/core/ownProfile';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { changeAvatar } from './avatarActions';

const mockUpload = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ uploadAvatar: mockUpload }) }));
jest.mock('@/platform/pickers', () => ({ pickImages: async () => [{ uri: 'file:///p.jpg', mime: 'image/jpeg' }] }));
jest.mock('@/platform/photoFile', () => ({ cleanPhoto: async (photo: object) => photo }));

test('a photo that arrives after the sign-out is not the next account’s', async () => {
  jest.spyOn(actionSheet, 'show').mockImplementation(({ options }) => options[0]!.onPress());
  useSession.setState({ token: 'bir' });
  mockUpload.mockImplementation(async () => {
    useSession.setState({ token: null });
    useSession.setState({ token: 'iki' });
    queryClient.setQueryData(PROFILE_KEY, { avatar: null });
    return { avatar: '/foto/ayse' };
  });
  const onSaved = jest.fn();
  await new Promise<void>((done) => changeAvatar(null, onSaved, (isBusy) => isBusy || done()));
  expect(mockUpload).toHaveBeenCalledTimes(1);
  expect(onSaved).not.toHaveBeenCalled();
  expect(queryClient.getQueryData(PROFILE_KEY)).toEqual({ avatar: null });
  expect(useToast.getState().current).toBeNull();
  queryClient.clear();
});
