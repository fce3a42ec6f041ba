import type { CommunityLimits } from '@/api/records/community';
import type { PickedImage } from '@/platform/pickers';
import { move, type PhotoDraft, photoProblem, uploadType } from '../core/draftRules';

/** The photos of a new post in their order, and the one that is shown large. */
export interface PhotoList {
  photos: readonly PhotoDraft[];
  selected: number;
}

export const NO_PHOTOS: PhotoList = { photos: [], selected: 0 };

/** Counts the photos of the whole run, so that no two have the same name. */
let count = 0;

/** The photo as it will be sent; `image` has been cleaned. */
export function toDraft({ uri, mime, width, height, size }: PickedImage): PhotoDraft {
  const { type, extension } = uploadType(uri, mime, false);
  const key = `p${Date.now()}-${count}`;
  count += 1;
  return { key, uri, name: `foto-${count}.${extension}`, type, width, height, size: size || null, alt: '' };
}

export interface Added {
  list: PhotoList;
  /** Why photos were left out, one text for each. */
  problems: string[];
  /** More photos were chosen than a post can have. */
  isFull: boolean;
}

export function addPhotos(list: PhotoList, drafts: readonly PhotoDraft[], limits: CommunityLimits): Added {
  const max = limits.photos_max;
  const problems: string[] = [];
  const good = drafts.filter((draft) => {
    const problem = photoProblem(draft, limits);
    if (problem) problems.push(problem);
    return !problem;
  });
  if (!good.length) return { list, problems, isFull: false };
  const photos = [...list.photos, ...good];
  return {
    list: { photos: photos.slice(0, max), selected: Math.min(list.photos.length, max - 1) },
    problems,
    isFull: photos.length > max,
  };
}

export function moveSelected({ photos, selected }: PhotoList, by: 1 | -1): PhotoList {
  const to = selected + by;
  return to in photos ? { photos: move(photos, selected, to), selected: to } : { photos, selected };
}

export const removeSelected = ({ photos, selected }: PhotoList): PhotoList => ({
  photos: photos.filter((_, index) => index !== selected),
  selected: Math.max(0, Math.min(selected, photos.length - 2)),
});

export const changePhoto = (
  { photos, selected }: PhotoList,
  key: string,
  change: (photo: PhotoDraft) => PhotoDraft,
): PhotoList => ({ selected, photos: photos.map((photo) => (photo.key === key ? change(photo) : photo)) });

/** What the photo editor gives back. */
export interface EditedPhoto {
  uri: string;
  /** Pixels; 0 when the editor does not say. */
  width: number;
  height: number;
  size: number | null;
  /** Where the editor goes on next time. */
  state: unknown;
}

/** The photo with its edit. The next one begins again with the photo as it was picked. */
export const withEdit = (photo: PhotoDraft, { uri, width, height, size, state }: EditedPhoto): PhotoDraft => ({
  ...photo,
  src: photo.src ?? { uri: photo.uri, type: photo.type },
  edit: state,
  uri,
  width: width || photo.width,
  height: height || photo.height,
  size,
  type: 'image/jpeg',
  name: photo.name.replace(/\.[a-z0-9]+$/i, '.jpg'),
});
