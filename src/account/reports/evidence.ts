import type { PickedImage } from '@/platform/pickers';
import { type EvidenceImage, isImageSizeOk, isImageTypeOk, type ReportLimits } from './reportRules';

const TYPES: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  gif: 'image/gif',
};

const extensionOf = (name: string) => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

/** A chosen picture as it is sent. What the phone does not tell is taken from the file's name. */
export function toPicked({ uri, name, mime, size, width, height }: PickedImage, index: number): EvidenceImage {
  const extension = extensionOf(name ?? uri.split('?', 1)[0]!);
  const type = mime ?? (Object.hasOwn(TYPES, extension) ? TYPES[extension]! : 'image/jpeg');
  const ending = type.includes('png') ? 'png' : type.includes('webp') ? 'webp' : 'jpg';
  return { uri, type, size, width, height, name: name ?? `kanit-${Date.now()}-${index}.${ending}` };
}

/** Sets apart what the server would refuse. */
export function sortEvidence(images: readonly EvidenceImage[], limits: ReportLimits) {
  const small = images.filter((image) => isImageSizeOk(image, limits));
  const good = small.filter(isImageTypeOk);
  return { good, tooBig: images.length - small.length, wrongType: small.length - good.length };
}
