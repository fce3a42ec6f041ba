import type { FilePart } from '@/platform/fileParts';
import { askCamera, type PickedImage, pickImages, takePhoto } from '@/platform/pickers';
import { tellPermissionNeeded } from '@/services/tellPermissionNeeded';

const QUALITY = 0.85;

/** Photos of menu pages from the camera or the gallery, at most `room`; none when the user chose none. */
export async function pickPages(camera: boolean, room: number): Promise<FilePart[]> {
  if (!camera) return (await pickImages({ limit: room, quality: QUALITY })).map(toPart);
  if (!(await askCamera())) {
    tellPermissionNeeded(
      'Kamera izni gerekli',
      'Menünün fotoğrafını çekmek için Ayarlar’dan Mirelo’ya kamera izni verin.',
      'info',
    );
    return [];
  }
  const photo = await takePhoto({ quality: QUALITY });
  return photo ? [toPart(photo, 0)] : [];
}

const toPart = ({ uri, name, mime }: PickedImage, index: number): FilePart => ({
  uri,
  name: name ?? `menu-${Date.now()}-${index}.jpg`,
  type: mime ?? 'image/jpeg',
});
