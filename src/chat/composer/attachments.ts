import { errorMessage } from '@/api/errors';
import type { OutgoingUpload } from '@/api/records/chat';
import { keepDocument } from '@/platform/files';
import { cleanPhoto, leftByCamera } from '@/platform/photoFile';
import { askCamera, type PickedImage, pickDocument, pickImages, takePhoto } from '@/platform/pickers';
import { brokenErrand, forgetErrand, onErrand } from '@/services/cameraErrand';
import { tellPermissionNeeded } from '@/services/tellPermissionNeeded';
import { toast } from '@/services/toastStore';
import type { VoiceRecording } from '@/voice/voiceRecorder';

const MB = 1024 * 1024;
const PHOTO_MAX = 8 * MB;
const DOCUMENT_MAX = 10 * MB;
const PHOTOS_AT_ONCE = 10;
const PDF = 'application/pdf';

/** "once" is a photo that can be opened a single time. */
export type PhotoSource = 'camera' | 'gallery' | 'once';

async function picked(source: PhotoSource, conversationId: number): Promise<PickedImage[]> {
  if (source !== 'camera') return pickImages({ limit: source === 'once' ? 1 : PHOTOS_AT_ONCE, quality: 0.85 });
  const photo = await onErrand(conversationId, () => takePhoto({ quality: 0.8 }));
  return photo ? [photo] : [];
}

/** Browsers give drawings and moving pictures, too. No camera has made them, and they would not survive cleaning. */
const isDrawn = ({ mime }: PickedImage) => /^image\/(svg\+xml|gif)$/i.test(mime ?? '');
const isPlain = ({ mime }: PickedImage) => /^image\/(jpeg|png)$/.test(mime ?? '');

/** The photos without the place and device that the camera has noted in them. What cannot be cleaned stays behind. */
async function cleaned(photos: readonly PickedImage[]): Promise<PickedImage[]> {
  const clean: PickedImage[] = [];
  // One after the other: a large photo takes a lot of memory.
  for (const photo of photos) clean.push(isDrawn(photo) ? photo : await cleanPhoto(photo));
  const known = clean.filter((photo) => isDrawn(photo) || isPlain(photo));
  if (known.length < clean.length) toast.error('Fotoğraf okunamadı', 'JPG ya da PNG olarak gönderebilirsin.');
  return known;
}

function photoUpload({ uri, name, mime, size, width, height }: PickedImage): OutgoingUpload {
  const type = mime ?? 'image/jpeg';
  const ownName = `foto.${type.includes('png') ? 'png' : 'jpg'}`;
  const shape = width && height ? { width, height } : {};
  return { kind: 'image', uri, name: name ?? ownName, mime: type, size, ...shape };
}

async function uploadsOf(photos: readonly PickedImage[]): Promise<OutgoingUpload[]> {
  const clean = await cleaned(photos);
  const small = clean.filter(({ size }) => (size ?? 0) <= PHOTO_MAX);
  if (small.length < clean.length) toast.error('Fotoğraf çok büyük', 'En fazla 8 MB olabilir.');
  return small.map(photoUpload);
}

/** The photos to send, without those that are too large; null when the user chose none. */
export async function choosePhotos(source: PhotoSource, conversationId: number): Promise<OutgoingUpload[] | null> {
  if (source === 'once') {
    toast.info('Tek seferlik fotoğraf', 'Alıcı bir kez açabilir; sonra açılamaz. Ekran görüntüsü engellenemez.');
  }
  try {
    if (source === 'camera' && !(await askCamera())) {
      tellPermissionNeeded('Kamera izni gerekli', 'Ayarlar → Uygulamalar → Mirelo → İzinler');
      return null;
    }
    const photos = await picked(source, conversationId);
    if (!photos.length) return null;
    const uploads = await uploadsOf(photos);
    return source === 'once' ? uploads.map((upload) => ({ ...upload, view_once: true })) : uploads;
  } catch (error) {
    toast.error('Fotoğraf seçilemedi', errorMessage(error));
    return null;
  }
}

/** The photo that was being taken for this conversation when the phone ended the app. */
export async function photoLeftBehind(conversationId: number): Promise<OutgoingUpload[]> {
  const errand = brokenErrand();
  if (errand?.conversationId !== conversationId) return [];
  forgetErrand();
  try {
    const photo = leftByCamera(errand.since);
    return photo ? await uploadsOf([photo]) : [];
  } catch (error) {
    toast.error('Fotoğraf seçilemedi', errorMessage(error));
    return [];
  }
}

/** A PDF to send, or null. */
export async function chooseDocument(): Promise<OutgoingUpload | null> {
  try {
    const file = await pickDocument(PDF);
    if (!file) return null;
    // Browsers let the user choose other types, too.
    if (file.mime !== PDF && !/\.pdf$/i.test(file.name)) throw new Error('Yalnızca PDF gönderilebilir.');
    if ((file.size ?? 0) > DOCUMENT_MAX) {
      toast.error('Belge çok büyük', 'PDF en fazla 10 MB olabilir.');
      return null;
    }
    const uri = await keepDocument(file.uri);
    return { kind: 'file', uri, name: file.name, mime: file.mime ?? PDF, size: file.size };
  } catch (error) {
    toast.error('Belge seçilemedi', errorMessage(error));
    return null;
  }
}

export const voiceUpload = (recording: VoiceRecording): OutgoingUpload => ({
  kind: 'voice',
  name: `sesli-mesaj.${recording.mime === 'audio/mp4' ? 'm4a' : 'webm'}`,
  ...recording,
});
