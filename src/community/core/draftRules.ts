import type { CommunityLimits } from '@/api/records/community';
import { hasLink } from './post/captionRules';

/** A photo in the composer. */
export interface PhotoDraft {
  /** Names the photo within its composer. */
  key: string;
  /** The file that will be sent; after an edit the edited one. */
  uri: string;
  name: string;
  type: string;
  width: number;
  height: number;
  /** Bytes; null when unknown. */
  size: number | null;
  /** For screen readers. */
  alt: string;
  /** The photo as it was picked, once it has been edited. */
  src?: { uri: string; type: string };
  /** Where the photo editor goes on next time. */
  edit?: unknown;
}

/** What is checked before a new post is sent. */
interface PostDraft {
  photos: readonly PhotoDraft[];
  caption: string;
  location: string;
}

const MB = 1_048_576;

/** The most bytes of photos in one post. Texts call it 40 MB. */
export const REQUEST_LIMIT_BYTES = 38 * MB;

const PHOTO_TYPES = /^image\/(?:jpeg|jpg|png|webp)$/i;

function isHeic({ type, name, uri }: Partial<Record<'type' | 'name' | 'uri', string | null>>): boolean {
  const hasEnding = (file?: string | null) => /\.hei[cf]$/i.test(file ?? '');
  return /hei[cf]/i.test(type ?? '') || hasEnding(name) || hasEnding(uri);
}

/** Why a photo cannot be posted, or null. */
export function photoProblem(photo: PhotoDraft, limits: CommunityLimits): string | null {
  const { type, width, height, size } = photo;
  if (isHeic(photo)) return 'HEIC fotoğraflar desteklenmiyor. Fotoğrafı JPG olarak seçip yeniden dene.';
  if (!PHOTO_TYPES.test(type ?? '')) return 'Yalnızca JPG, PNG ya da WEBP fotoğraf eklenebilir.';
  if (width && height && Math.min(width, height) < limits.photo_min_side)
    return `Fotoğraf çok küçük (en az ${limits.photo_min_side} piksel olmalı).`;
  if (size && size > limits.photo_mb * MB) return `Bir fotoğraf en fazla ${limits.photo_mb} MB olabilir.`;
  return null;
}

/** Why a new post cannot be sent, or null. */
export function draftProblem(
  { photos, caption, location }: PostDraft,
  limits: CommunityLimits,
  isNewAccount = false,
): string | null {
  if (!photos.length && !caption.trim()) return 'Bir fotoğraf ekle ya da bir şeyler yaz.';
  if (photos.length > limits.photos_max) return `En fazla ${limits.photos_max} fotoğraf ekleyebilirsin.`;
  if (caption.length > limits.caption_max) return `Açıklama en fazla ${limits.caption_max} karakter olabilir.`;
  if (location.length > limits.location_max) return `Konum en fazla ${limits.location_max} karakter olabilir.`;
  for (const photo of photos) {
    const problem = photoProblem(photo, limits);
    if (problem) return problem;
    if (photo.alt.length > limits.alt_max) return `Açıklayıcı metin en fazla ${limits.alt_max} karakter olabilir.`;
  }
  const bytes = photos.reduce((sum, { size }) => sum + (size ?? 0), 0);
  if (bytes > REQUEST_LIMIT_BYTES) {
    const size = Math.round(bytes / MB);
    return `Fotoğraflar toplamda çok büyük (${size} MB; en fazla 40 MB). Birkaç fotoğrafı çıkarıp yeniden dene.`;
  }
  if (isNewAccount && (hasLink(caption) || hasLink(location)))
    return 'Yeni hesaplar ilk 24 saatte bağlantı paylaşamaz.';
  return null;
}

/** The list with one item taken to another place. */
export function move<Item>(list: readonly Item[], from: number, to: number): Item[] {
  const moved = [...list];
  if (from in list && to in list) moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}

interface UploadType {
  type: string;
  extension: string;
}

const PNG: UploadType = { type: 'image/png', extension: 'png' };
const WEBP: UploadType = { type: 'image/webp', extension: 'webp' };
const JPG: UploadType = { type: 'image/jpeg', extension: 'jpg' };
const TYPES: Record<string, UploadType> = { png: PNG, webp: WEBP, jpg: JPG, jpeg: JPG };

/** What a picture is sent as. The phone's picker hands on PNG files and turns everything else into JPEG. */
export function uploadType(file: string, mime: string | null | undefined, isPicked: boolean): UploadType {
  const ending = /\.(png|webp|jpe?g)$/i.exec(file)?.[1]?.toLowerCase() ?? '';
  if (isPicked) return ending === 'png' ? PNG : JPG;
  const type = (mime ?? '').toLowerCase();
  const named = /^image\/(png|webp|jpe?g)$/.exec(type)?.[1] ?? ending;
  return TYPES[named] ?? { type: type || 'application/octet-stream', extension: 'bin' };
}

/** Why a typed year of birth cannot be sent, or null. Whether it is early enough is the server's decision. */
export function birthYearProblem(typed: string, reference: Date | number = Date.now()): string | null {
  const text = typed.trim();
  if (!text) return 'Doğum yılını gir.';
  if (!/^[0-9]{4}$/.test(text)) return 'Dört haneli bir yıl gir (ör. 1998).';
  const year = Number(text);
  return year < 1900 || year > new Date(reference).getFullYear() ? 'Geçerli bir yıl gir.' : null;
}
