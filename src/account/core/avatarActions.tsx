/*
 * Lets users replace or remove their own profile photo from a menu. Both ways meet in `change`,
 * which sends the request with repeats and saves only a successful result. Saving updates the
 * app's own profile first and then tells the caller.
 */
import { getApi } from '@/api/apiFactory';
import type { ChatProfile } from '@/api/records/people';
import type { PickedImage } from '@/platform/pickers';
import { orToast } from '@/services/orToast';
import { pickCroppedPhoto } from '@/services/pickCroppedPhoto';
import { repeated } from '@/services/repeated';
import { newestGuard } from '@/services/sendInOrder';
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
      onPress: () => uploadFromGallery(save, setBusy),
    },
  ];
  // Removal is offered only when there is a photo to remove.
  if (profile?.avatar) {
    options.push({
      label: 'Fotoğrafı kaldır',
      icon: Trash2,
      destructive: true,
      onPress: () => change('Kaldırılamadı', () => getApi().deleteAvatar(), save),
    });
  }
  actionSheet.show({ title: 'Profil fotoğrafı', options });
}

async function pickPhoto(): Promise<PickedImage | null> {
  const photo = await pickCroppedPhoto(SQUARE, 0.8);
  // A cancelled choice is null and passes through. A photo of another type, or of none, throws,
  // and `orToast` around this call receives the error.
  if (photo && !/^image\/(jpeg|png)$/.test(photo.mime ?? '')) throw new Error('JPG ya da PNG bir fotoğraf seç.');
  return photo;
}

async function uploadFromGallery(save: (profile: ChatProfile) => void, setBusy?: (busy: boolean) => void) {
  const image = (await orToast('Fotoğraf seçilemedi', pickPhoto()))?.value;
  if (!image) return;
  // Set only once there is a photo, so a cancelled choice never shows as busy.
  setBusy?.(true);
  // A function rather than a promise, so that each attempt starts a new upload.
  const upload = () => getApi().uploadAvatar(image.uri, image.mime ?? 'image/jpeg');
  await change('Yüklenemedi', upload, (profile) => {
    save(profile);
    toast.success('Fotoğraf güncellendi');
  });
  setBusy?.(false);
}

async function change(failure: string, send: () => Promise<ChatProfile>, save: (profile: ChatProfile) => void) {
  // Uploads and removals share one guard key.
  const saved = await orToast(failure, repeated(send, newestGuard('own photo')));
  if (saved) save(saved.value);
}
