import { File } from 'expo-file-system';
import { cachePath } from './files';
import { withoutTraces } from './photoTraces';
import type { PickedImage } from './pickers';

/** Marks a file that must not be sent: it could not be read, so what it tells is unknown. */
export const UNREADABLE = 'application/octet-stream';

/**
 * The photo without place, time and device. The picker has turned the pixels the right way, but copies the rest of the
 * camera's notes into its own file, which is rewritten here.
 */
export async function cleanPhoto(photo: PickedImage): Promise<PickedImage> {
  const file = new File(photo.uri);
  const plain = withoutTraces(await file.bytes());
  if (!plain) return { ...photo, mime: UNREADABLE };
  await file.write(plain.bytes);
  return { ...photo, mime: plain.type, size: plain.bytes.length };
}

/** A file's content as Base64. */
export const photoData = (uri: string): Promise<string> => new File(uri).base64();

/** Keeps a picture that came as Base64, beside the chosen ones. */
export async function keepPhoto(data: string, name: string): Promise<{ uri: string; size: number | null }> {
  const file = new File(cachePath(['ImagePicker', name]));
  file.create({ intermediates: true, overwrite: true });
  await file.write(data, { encoding: 'base64' });
  return { uri: file.uri, size: file.size || null };
}
