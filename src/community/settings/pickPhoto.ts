import { errorMessage } from '@/api/errors';
import type { FilePart } from '@/platform/fileParts';
import { pickCroppedPhoto } from '@/services/pickCroppedPhoto';
import { toast } from '@/services/toastStore';
import { uploadType } from '../core/draftRules';

const QUALITY = 0.85;

/** Lets the user choose a photo for the profile, without the camera's notes. Null when there is none to send. */
export async function pickPhoto(name: string, crop: [number, number]): Promise<FilePart | null> {
  try {
    const photo = await pickCroppedPhoto(crop, QUALITY);
    if (!photo) return null;
    const { uri, mime } = photo;
    if (!/^image\/(png|jpe?g|webp)$/i.test(mime ?? '')) {
      toast.error('Fotoğraf eklenemedi', 'Yalnızca JPG, PNG ya da WEBP fotoğraf eklenebilir.');
      return null;
    }
    const { type, extension } = uploadType(uri, mime, false);
    return { uri, name: `${name}.${extension}`, type };
  } catch (error) {
    toast.error('Galeri açılamadı', errorMessage(error));
    return null;
  }
}
