import * as links from '@/platform/links.ts';
import { tellPermissionNeeded } from './tellPermissionNeeded';
import { useToast } from './toastStore';

jest.mock('@/platform/links', () => jest.requireActual('@/platform/links.ts'));

test('on a phone, a missing permission leads to the app’s settings', () => {
  const open = jest.spyOn(links, 'openAppSettings').mockReturnValue(true);
  tellPermissionNeeded('Kamera izni gerekli', 'Ayarlar → Uygulamalar');
  useToast.getState().current?.action?.onPress();
  expect(open).toHaveBeenCalledTimes(1);
});
