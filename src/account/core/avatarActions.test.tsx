/*
 * Runs the avatar change from menu to saved profile with the picker and the upload mocked. One
 * test covers a retry after a lost connection, the other an answer that comes too late for its
 * session.
 */
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { changeAvatar } from './avatarActions';
import { PROFILE_KEY } from './ownProfile';

const mockUpload = jest.fn();
jest.mock('@/api/apiFactory', () => ({
  // The real session guard wraps the mocked upload, as the second test depends on it.
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession({ uploadAvatar: () => mockUpload() }),
}));
jest.mock('@/platform/pickers', () => ({ pickImages: async () => [{ uri: 'file:///p.jpg', mime: 'image/jpeg' }] }));
jest.mock('@/platform/photoFile', () => ({ cleanPhoto: async (photo: object) => photo }));

beforeEach(() => {
  mockUpload.mockClear();
  // Showing the menu at once presses its first option, the gallery.
  jest.spyOn(actionSheet, 'show').mockImplementation(({ options }) => options[0]!.onPress());
});

test('a photo whose first upload got no answer is sent again and shown', async () => {
  mockUpload.mockRejectedValueOnce(new ApiError('Yükleme başarısız: bağlantı koptu.', 0, 'network'));
  mockUpload.mockResolvedValueOnce({ avatar: '/foto/yeni' });
  const onSaved = jest.fn();
  // The promise resolves on `setBusy(false)`, which comes after the save and the toast.
  await new Promise<void>((done) => changeAvatar({ avatar: '/foto/eski' }, onSaved, (isBusy) => isBusy || done()));
  expect(onSaved).toHaveBeenCalledWith({ avatar: '/foto/yeni' });
  expect(useToast.getState().current?.title).toBe('Fotoğraf güncellendi');
  // A toast left open would fail the next test, which expects none.
  useToast.getState().hide();
});

test('a photo that arrives after the sign-out is not the next account’s', async () => {
  useSession.setState({ token: 'bir' });
  // The account changes while the upload is still under way.
  mockUpload.mockImplementation(async () => {
    useSession.setState({ token: null });
    useSession.setState({ token: 'iki' });
    queryClient.setQueryData(PROFILE_KEY, { avatar: null });
    return { avatar: '/foto/ayse' };
  });
  const onSaved = jest.fn();
  changeAvatar(null, onSaved, () => {});
  // Waits by time, since the expectations concern callbacks that must not come.
  await new Promise((wake) => setTimeout(wake, 50));
  expect(mockUpload).toHaveBeenCalledTimes(1);
  expect(onSaved).not.toHaveBeenCalled();
  expect(queryClient.getQueryData(PROFILE_KEY)).toEqual({ avatar: null });
  expect(useToast.getState().current).toBeNull();
  queryClient.clear();
});
