import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { ChatProfile } from '@/api/records/people';
import type { PickedImage } from '@/platform/pickers';
import { pickCroppedPhoto } from '@/services/pickCroppedPhoto';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Images, Trash2 } from '@/ui/icons';
import { applyMyProfile } from './ownProfile';

const SQUARE: [number, number] = [1, 1];

/** Opens the menu to choose or remove the own profile photo. `setBusy` is called when an upload begins and ends. */
export function changeAvatar(
  profile: Pick<ChatProfile, 'avatar'> | null | undefined,
  onSaved: (profile: ChatProfile) => void,
  setBusy?: (busy: boolean) => void,
): void {
  const save = (saved: ChatProfile) => {
    applyMyProfile(saved);
    onSaved(saved);
  };
  const options: ActionSheetOption[] = [
    {
      label: 'Galeriden seç',
      icon: Images,
      onPress: () => uploadFromGallery(profile?.avatar ?? null, save, setBusy),
    },
  ];
  if (profile?.avatar) {
    options.push({
      label: 'Fotoğrafı kaldır',
      icon: Trash2,
      destructive: true,
      onPress: () =>
        change(
          { key: 'delete', request: () => getApi().deleteAvatar(), isDone: (avatar) => !avatar },
          'Kaldırılamadı',
          save,
        ),
    });
  }
  actionSheet.show({ title: 'Profil fotoğrafı', options });
}

async function pickPhoto(): Promise<PickedImage | null> {
  const photo = await pickCroppedPhoto(SQUARE, 0.8);
  if (photo && !/^image\/(jpeg|png)$/.test(photo.mime ?? '')) throw new Error('JPG ya da PNG bir fotoğraf seç.');
  return photo;
}

async function uploadFromGallery(
  before: string | null,
  save: (profile: ChatProfile) => void,
  setBusy?: (busy: boolean) => void,
) {
  const image = await pickPhoto().catch((error) => {
    toast.error('Fotoğraf seçilemedi', errorMessage(error));
    return null;
  });
  if (!image) return;
  setBusy?.(true);
  const upload = {
    key: image.uri,
    request: () => getApi().uploadAvatar(image.uri, image.mime ?? 'image/jpeg'),
    isDone: (avatar: string | null) => avatar !== before,
  };
  await change(upload, 'Yüklenemedi', (profile) => {
    save(profile);
    toast.success('Fotoğraf güncellendi');
  });
  setBusy?.(false);
}

interface PhotoChange {
  key: string;
  request(): Promise<ChatProfile>;
  /** When no answer arrives, the photo that the server has tells. */
  isDone(avatar: string | null): boolean;
}

const changeOnce = ({ key, request, isDone }: PhotoChange): Promise<ChatProfile> =>
  sendOnce({
    key: `own photo ${key}`,
    send: request,
    async find() {
      const profile = await getApi().profile();
      return isDone(profile.avatar) ? profile : null;
    },
  });

async function change(photo: PhotoChange, failure: string, save: (profile: ChatProfile) => void) {
  try {
    save(await changeOnce(photo));
  } catch (error) {
    toast.error(failure, errorMessage(error));
  }
}
