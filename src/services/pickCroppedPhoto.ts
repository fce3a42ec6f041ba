import { cleanPhoto } from '@/platform/photoFile';
import { type PickedImage, pickImages } from '@/platform/pickers';

/** One photo of the gallery, cut to this shape and without the camera's notes; null when nothing was chosen. */
export async function pickCroppedPhoto(crop: [number, number], quality: number): Promise<PickedImage | null> {
  const [image] = await pickImages({ crop, quality });
  return image ? cleanPhoto(image) : null;
}
