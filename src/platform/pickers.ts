import * as DocumentPicker from 'expo-document-picker';
import * as ImagePicker from 'expo-image-picker';

export interface PickedImage {
  uri: string;
  name: string | null;
  mime: string | null;
  size: number | null;
  width: number;
  height: number;
}

export interface PickedMedia extends PickedImage {
  isVideo: boolean;
  /** Of a video, in milliseconds; 0 when unknown. */
  durationMs: number;
}

export interface PickedDocument {
  uri: string;
  name: string;
  mime: string | null;
  size: number | null;
}

export interface ImageChoice {
  /** At most this many; 1 unless said. */
  limit?: number;
  /** Gives what was chosen beyond the limit, too: browsers and some phones ignore it, and the caller says so. */
  surplus?: boolean;
  quality?: number;
  /** Opens the crop editor with this aspect. */
  crop?: [number, number];
}

function toImage(asset: ImagePicker.ImagePickerAsset, quality: number): PickedImage {
  const { uri, fileName, mimeType, fileSize, width, height, type } = asset;
  const image = { uri, name: fileName ?? null, mime: mimeType ?? null, size: fileSize ?? null, width, height };
  if (quality >= 1 || type === 'video' || !uri.startsWith('file:')) return image;
  // The phone makes a PNG or a JPEG of every photo that it compresses, and tells name, type and size of the old file.
  const ending = uri.endsWith('.png') ? 'png' : 'jpg';
  const name = fileName ? `${fileName.replace(/\.\w+$/, '')}.${ending}` : null;
  return { ...image, name, mime: ending === 'png' ? 'image/png' : 'image/jpeg', size: null };
}

/** How a browser's picker refuses a file that is neither a picture nor a film. */
const WRONG_TYPE = /^Unsupported file type/;

const notPictures = () => new Error('Yalnızca fotoğraf seçilebilir.');

/** The chosen pictures in the picker's order; none when the user left without choosing. */
export async function pickImages({
  limit = 1,
  surplus = false,
  quality = 1,
  crop,
}: ImageChoice = {}): Promise<PickedImage[]> {
  const answer = await ImagePicker.launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: limit > 1,
    selectionLimit: limit,
    orderedSelection: true,
    quality,
    exif: false,
    allowsEditing: crop !== undefined,
    aspect: crop,
  }).catch((error) => {
    throw WRONG_TYPE.test(error?.message) ? notPictures() : error;
  });
  if (answer.canceled) return [];
  if (answer.assets.some(({ type }) => type === 'video')) throw notPictures();
  return (surplus ? answer.assets : answer.assets.slice(0, limit)).map((asset) => toImage(asset, quality));
}

/** One photo or video; null when the user left without choosing. */
export async function pickMedia({ quality = 1, maxSeconds }: { quality?: number; maxSeconds: number }) {
  const answer = await ImagePicker.launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    videoMaxDuration: maxSeconds,
    quality,
    exif: false,
  });
  const asset = answer.canceled ? undefined : answer.assets[0];
  if (!asset) return null;
  const { duration, file } = asset;
  // Browsers, which alone give a `file`, tell the length in seconds, and an infinite one where they do not know it.
  const unit = file ? 1000 : 1;
  const media: PickedMedia = {
    ...toImage(asset, quality),
    isVideo: asset.type === 'video',
    durationMs: duration && Number.isFinite(duration) ? Math.round(duration * unit) : 0,
  };
  return media;
}

export async function askCamera(): Promise<boolean> {
  return (await ImagePicker.requestCameraPermissionsAsync()).granted;
}

export async function takePhoto({ quality = 1, crop }: ImageChoice = {}): Promise<PickedImage | null> {
  const answer = await ImagePicker.launchCameraAsync({
    mediaTypes: ['images'],
    quality,
    exif: false,
    allowsEditing: crop !== undefined,
    aspect: crop,
  });
  const asset = answer.canceled ? undefined : answer.assets[0];
  return asset ? toImage(asset, quality) : null;
}

/** One document, which can be read until the app ends; null when the user left without choosing. */
export async function pickDocument(mime: string): Promise<PickedDocument | null> {
  const answer = await DocumentPicker.getDocumentAsync({ type: mime, copyToCacheDirectory: false, multiple: false });
  const asset = answer.canceled ? undefined : answer.assets[0];
  return asset ? { uri: asset.uri, name: asset.name, mime: asset.mimeType ?? null, size: asset.size ?? null } : null;
}
