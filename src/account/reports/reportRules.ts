import type { ReportCategory, ReportMeta } from '@/api/records/people';
import { DEFAULT_CATEGORIES } from '../core/reportCategories';
import type { ReportTarget } from '../core/reportTarget';

// What can be reported --------------------------------------------------------

const COMMUNITY = ['post', 'comment', 'profile', 'page'] as const;
type CommunityTarget = ReportTarget & { type: (typeof COMMUNITY)[number] };

export const isCommunityTarget = (target: ReportTarget): target is CommunityTarget =>
  COMMUNITY.some((type) => type === target.type);

/** Whether the record names all that the server needs. Older servers know persons and messages only. */
export function isValidTarget(target: ReportTarget, legacy = false): boolean {
  const { type, userId, conversationId, messageId, targetId } = target;
  if (isCommunityTarget(target)) return !legacy && targetId !== undefined;
  if (type === 'group') return !legacy && conversationId !== undefined;
  if (type === 'user') return userId !== undefined;
  return userId !== undefined && messageId !== undefined && conversationId !== undefined;
}

export const canBlock = (target: ReportTarget): target is ReportTarget & { userId: number } =>
  target.userId !== undefined && ['user', 'profile', 'post', 'comment'].includes(target.type);

// Limits and categories -------------------------------------------------------

export interface ReportLimits {
  descMin: number;
  descMax: number;
  /** 0 where the server takes none. */
  maxImages: number;
  imageMb: number;
  maxMessages: number;
  impersonatingMax: number;
  /** Whom somebody pretends to be has no field of its own, and takes room from the description. */
  nameInDescription: boolean;
  /** An older server, which takes a short note and no pictures. */
  legacy: boolean;
}

export const DEFAULT_LIMITS: ReportLimits = {
  descMin: 20,
  descMax: 2000,
  maxImages: 5,
  imageMb: 8,
  maxMessages: 20,
  impersonatingMax: 100,
  nameInDescription: false,
  legacy: false,
};

export const LEGACY_NOTE_MAX = 500;

const limit = (value: unknown, fallback: number): number =>
  typeof value === 'number' && Number.isFinite(value) && value >= 0 ? value : fallback;

export function limitsFrom(meta: ReportMeta | undefined, legacy = false, community = false): ReportLimits {
  const nameInDescription = legacy || community;
  if (legacy)
    return { ...DEFAULT_LIMITS, descMin: 0, descMax: LEGACY_NOTE_MAX, maxImages: 0, nameInDescription, legacy };
  return {
    ...DEFAULT_LIMITS,
    nameInDescription,
    descMin: limit(meta?.description_min, DEFAULT_LIMITS.descMin),
    descMax: limit(meta?.description_max, DEFAULT_LIMITS.descMax),
    maxImages: limit(meta?.max_images, DEFAULT_LIMITS.maxImages),
    imageMb: limit(meta?.image_mb, DEFAULT_LIMITS.imageMb),
  };
}

/** In the order that people know; what is new comes last. */
export function sortCategories(categories: readonly ReportCategory[] = []): ReportCategory[] {
  const place = ({ code }: ReportCategory) => {
    const at = DEFAULT_CATEGORIES.findIndex((known) => known.code === code);
    return at === -1 ? DEFAULT_CATEGORIES.length : at;
  };
  return [...(categories.length ? categories : DEFAULT_CATEGORIES)].sort((a, b) => place(a) - place(b));
}

// Checks: each gives a message, or null when all is well ----------------------

export interface EvidenceImage {
  uri: string;
  name: string;
  type: string;
  /** Null when the picker does not tell. */
  size: number | null;
  width: number;
  height: number;
}

export const IMPERSONATION = 'taklit';

export function validateImpersonating(
  category: string | null,
  text: string,
  { impersonatingMax } = DEFAULT_LIMITS,
): string | null {
  const { length } = text.trim();
  if (!length) return null;
  if (category !== IMPERSONATION) return 'Bu alan yalnızca “Taklit ediyor” için doldurulur.';
  return length > impersonatingMax ? `En fazla ${impersonatingMax} karakter.` : null;
}

export function validateDescription(text: string, { descMin, descMax, legacy }: ReportLimits): string | null {
  const { length } = text.trim();
  if (length > descMax) return `En fazla ${descMax} karakter yazabilirsiniz.`;
  if (legacy || length >= descMin) return null;
  return length ? `En az ${descMin} karakter yazın (${length}/${descMin}).` : 'Ne olduğunu kısaca anlatın.';
}

export const isImageSizeOk = ({ size }: EvidenceImage, { imageMb }: ReportLimits): boolean =>
  !size || size <= imageMb * 1024 * 1024;

export const isImageTypeOk = ({ type }: EvidenceImage): boolean => /^image\/(jpe?g|png|webp)$/i.test(type);

export function validateImages(images: readonly EvidenceImage[], limits: ReportLimits): string | null {
  const { maxImages, imageMb, legacy } = limits;
  if (!images.length) return null;
  if (legacy || !maxImages) return 'Bu sunucu görsel kanıtı desteklemiyor.';
  if (images.length > maxImages) return `En fazla ${maxImages} görsel ekleyebilirsiniz.`;
  if (!images.every((image) => isImageSizeOk(image, limits))) return `Her görsel en fazla ${imageMb} MB olabilir.`;
  return images.every(isImageTypeOk) ? null : 'Yalnızca JPG, PNG ya da WEBP görsel eklenebilir.';
}

export const validateMessages = (ids: readonly number[], { maxMessages }: ReportLimits): string | null =>
  ids.length > maxMessages ? `En fazla ${maxMessages} mesaj seçebilirsiniz.` : null;
