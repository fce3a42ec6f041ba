import type { PickedImage } from './pickers';

export const UNREADABLE = 'application/octet-stream';

const QUALITY = 0.85;

const blobOf = async (uri: string): Promise<Blob> => (await fetch(uri)).blob();

/** Draws the photo anew, the right way up: the file that comes of it holds pixels only. */
export async function cleanPhoto(photo: PickedImage): Promise<PickedImage> {
  const file = await blobOf(photo.uri);
  const picture = await createImageBitmap(file).catch(() => null);
  // Browsers read no HEIC; whoever checks the photo words that.
  if (!picture) return { ...photo, mime: /hei[cf]/i.test(file.type) ? file.type : UNREADABLE };
  const canvas = document.createElement('canvas');
  const { width, height } = picture;
  Object.assign(canvas, { width, height });
  canvas.getContext('2d')?.drawImage(picture, 0, 0);
  picture.close();
  const type = file.type === 'image/png' ? file.type : 'image/jpeg';
  const drawn = await new Promise<Blob | null>((done) => canvas.toBlob(done, type, QUALITY));
  if (!drawn) return { ...photo, mime: UNREADABLE };
  return { ...photo, uri: URL.createObjectURL(drawn), mime: type, size: drawn.size, width, height };
}

/** A browser is not ended while its camera is open, so it leaves no photo behind. */
export const leftByCamera = (_since: number): PickedImage | null => null;

export async function photoData(uri: string): Promise<string> {
  const file = await blobOf(uri);
  return new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => failed(reader.error);
    reader.readAsDataURL(file);
  });
}

export async function keepPhoto(data: string, _name: string): Promise<{ uri: string; size: number | null }> {
  const bytes = Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0));
  const file = new Blob([bytes], { type: 'image/jpeg' });
  return { uri: URL.createObjectURL(file), size: file.size };
}
