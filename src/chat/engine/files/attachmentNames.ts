import type { Attachment } from '@/api/records/chat';

const LONGEST_NAME = 120;

const EXTENSIONS: Record<string, string> = {
  'application/pdf': 'pdf',
  'image/webp': 'webp',
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/gif': 'gif',
  'audio/mp4': 'm4a',
  'audio/mpeg': 'mp3',
  'audio/webm': 'webm',
  'audio/ogg': 'ogg',
  'audio/aac': 'aac',
};

const PHOTO = /^image\/(jpe?g|png|gif|webp|hei[cf])$/i;

/** Pictures that belong in the phone's gallery. */
export const isPhoto = ({ kind, mime }: Pick<Attachment, 'kind' | 'mime'>): boolean =>
  kind === 'image' && PHOTO.test(mime);

/** The type is the sender's word, and the extension becomes part of a file's address: only a plain one is taken. */
function extensionFor(mime: string): string {
  const type = mime.split(';')[0]!.trim().toLowerCase();
  const named = type.split('/')[1] ?? '';
  return EXTENSIONS[type] ?? (/^[a-z0-9.+-]+$/.test(named) && !named.includes('..') ? named : 'bin');
}

/** Refused by some file system, or half of a character. */
const isUnsafe = (char: string) => char < ' ' || '\\/:*?"<>|'.includes(char) || /^[\uD800-\uDFFF]$/.test(char);

export function safeName(name: string): string {
  const clean = Array.from(name, (char) => (isUnsafe(char) ? '_' : char))
    .join('')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, LONGEST_NAME)
    // The cut may have gone through a character.
    .replace(/[\uD800-\uDBFF]$/, '');
  return clean || 'dosya';
}

const KIND_NAMES: Record<string, string> = { image: 'Fotograf', voice: 'Sesli-mesaj' };

export function fileNameFor({ id, kind, mime, name }: Pick<Attachment, 'id' | 'kind' | 'mime' | 'name'>): string {
  const extension = extensionFor(mime);
  if (!name) return `Mirelo-${KIND_NAMES[kind] ?? 'Belge'}-${id}.${extension}`;
  const safe = safeName(name);
  return /\.[a-z0-9]{2,5}$/i.test(safe) ? safe : `${safe}.${extension}`;
}
