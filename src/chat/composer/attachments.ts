import { errorMessage } from '@/api/errors';
import type { OutgoingUpload } from '@/api/records/chat';
import { askCamera, type PickedImage, pickDocument, pickImages, takePhoto } from '@/platform/pickers';
import { toast } from '@/services/toastStore';
import type { VoiceRecording } from '@/voice/voiceRecorder';

const MB = 1024 * 1024;
const PHOTO_MAX = 8 * MB;
const DOCUMENT_MAX = 10 * MB;
const PHOTOS_AT_ONCE = 10;
const PDF = 'application/pdf';

/** "once" is a photo that can be opened a single time. */
export type PhotoSource = 'camera' | 'gallery' | 'once';

async function picked(source: PhotoSource): Promise<PickedImage[]> {
  if (source !== 'camera') return pickImages({ limit: source === 'once' ? 1 : PHOTOS_AT_ONCE, quality: 0.85 });
  const photo = await takePhoto({ quality: 0.8 });
  return photo ? [photo] : [];
}

function photoUpload({ uri, name, mime, size, width, height }: PickedImage): OutgoingUpload {
  const type = mime ?? 'image/jpeg';
  const ownName = `foto.${type.includes('png') ? 'png' : 'jpg'}`;
  return { kind: 'image', uri, name: name ?? ownName, mime: type, size, width, height };
}

/** The photos to send, without those that are too large; null when the user chose none. */
export async function choosePhotos(source: PhotoSource): Promise<OutgoingUpload[] | null> {
  if (source === 'once') {
    toast.info('Tek seferlik fotoğraf', 'Alıcı bir kez açabilir; sonra açılamaz. Ekran görüntüsü engellenemez.');
  }
  try {
    if (source === 'camera' && !(await askCamera())) {
      toast.error('Kamera izni gerekli', 'Ayarlar → Uygulamalar → Mirelo → İzinler');
      return null;
    }
    const photos = await picked(source);
    if (!photos.length) return null;
    const small = photos.filter(({ size }) => (size ?? 0) <= PHOTO_MAX);
    if (small.length < photos.length) toast.error('Fotoğraf çok büyük', 'En fazla 8 MB olabilir.');
    return small.map((photo) => ({ ...photoUpload(photo), ...(source === 'once' && { view_once: true }) }));
  } catch (error) {
    toast.error('Fotoğraf seçilemedi', errorMessage(error));
    return null;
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
    return { kind: 'file', uri: file.uri, name: file.name, mime: file.mime ?? PDF, size: file.size };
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
