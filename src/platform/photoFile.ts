import { Directory, File } from 'expo-file-system';
import { cachePath } from './files';
import { withoutTraces } from './photoTraces';
import type { PickedImage } from './pickers';

/** The picker's folder. */
const CHOSEN = 'ImagePicker';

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

/**
 * The photo that the camera has written since a moment. The picker deletes it, unless the app was ended while the
 * camera was open.
 */
export function leftByCamera(since: number): PickedImage | null {
  const folder = new Directory(cachePath([CHOSEN]));
  if (!folder.exists) return null;
  const writtenAt = ({ modificationTime }: File) => modificationTime ?? 0;
  const files = folder.list().filter((one) => one instanceof File);
  // The first one: the picker may have begun a smaller copy after it.
  const [photo] = files
    .filter((file) => file.size && writtenAt(file) >= since)
    .sort((a, b) => writtenAt(a) - writtenAt(b));
  return photo ? { uri: photo.uri, name: null, mime: null, size: photo.size, width: 0, height: 0 } : null;
}

/** A file's content as Base64. */
export const photoData = (uri: string): Promise<string> => new File(uri).base64();

/** Keeps a picture that came as Base64, beside the chosen ones. */
export async function keepPhoto(data: string, name: string): Promise<{ uri: string; size: number | null }> {
  const file = new File(cachePath([CHOSEN, name]));
  file.create({ intermediates: true, overwrite: true });
  await file.write(data, { encoding: 'base64' });
  return { uri: file.uri, size: file.size || null };
}
