/*
 * Keeps the list of photos for a post and lets new ones in from the gallery or the camera. Both
 * ways go through one path: choose, clean each image, then add what the limits allow and tell why
 * others were refused. As this takes time, the newest list is also kept in a ref, and each change
 * starts from there instead of from the list of an old render. Reordering, editing and describing
 * go through the same setter, so ref and state stay equal.
 */
import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { cut } from '@/api/cut';
import { errorMessage } from '@/api/errors';
import { cleanPhoto } from '@/platform/photoFile';
import { askCamera, type PickedImage, pickImages, takePhoto } from '@/platform/pickers';
import { tellPermissionNeeded } from '@/services/tellPermissionNeeded';
import { toast } from '@/services/toastStore';
import { useMountedRef } from '@/services/useMountedRef';
import { tellAtLength } from '@/ui/tellAtLength';
import { haptic } from '@/ui/uiKit';
import { useLimits } from '../core/communityQueries';
import {
  addPhotos,
  changePhoto,
  type EditedPhoto,
  moveSelected,
  NO_PHOTOS,
  type PhotoList,
  removeSelected,
  toDraft,
  withEdit,
} from './photoList';

const QUALITY = 0.85;

/**
 * Gives a list, as the gallery does, so both fit the same path. A refused permission and a camera
 * closed without a photo both end in an empty list, which adds nothing and raises no error.
 */
async function photograph(): Promise<PickedImage[]> {
  if (!(await askCamera())) {
    tellPermissionNeeded('Kamera izni gerekli', 'Fotoğraf çekmek için Ayarlar’dan Mirelo’ya kamera izni ver.', 'info');
    return [];
  }
  const photo = await takePhoto({ quality: QUALITY });
  return photo ? [photo] : [];
}

/** The photos of the post that is being written. */
export function usePhotos(onAdded: () => void) {
  const limits = useLimits();
  const mounted = useMountedRef();
  const [list, setList] = useState(NO_PHOTOS);
  const [isPicking, setPicking] = useState(false);
  // New photos take a while to be made ready, and the others may change meanwhile.
  const latest = useRef(NO_PHOTOS);
  // The ref changes at once, the state with the next render. A change that set only the state
  // would be overwritten by the next one that starts from the ref.
  const change = (next: PhotoList) => {
    latest.current = next;
    setList(next);
  };
  // With a limit of 10 and 3 photos in the list, 7 may still be picked.
  const remaining = limits.photos_max - list.photos.length;

  /** `before`: the photos when these were asked for. */
  const add = (images: readonly PickedImage[], before: PhotoList) => {
    // Adds to the list as it is now, not to `before`, or whatever was changed during the wait
    // would be lost.
    const { list: next, problems, isFull } = addPhotos(latest.current, images.map(toDraft), limits);
    if (problems.length > 0) {
      haptic.error();
      const title = problems.length > 1 ? `${problems.length} fotoğraf eklenemedi` : 'Fotoğraf eklenemedi';
      // Three photos refused for one reason give a single line, while the title still counts
      // three.
      const reasons = [...new Set(problems)];
      if (reasons.length > 1) tellAtLength(title, reasons.join('\n'));
      else toast.error(title, reasons[0]);
    }
    // The same object back means that nothing was added, so the selection and the old failure
    // stay.
    if (next === latest.current) return;
    if (isFull) toast.info('Sınıra ulaşıldı', `En fazla ${limits.photos_max} fotoğraf ekleyebilirsin.`);
    // Whoever works on another photo meanwhile stays with it.
    change(latest.current === before ? next : { ...next, selected: latest.current.selected });
    onAdded();
  };

  const pick = async (choose: () => Promise<PickedImage[]>, failure: string) => {
    // One pick at a time, and none once the list is full.
    if (remaining <= 0 || isPicking) return;
    setPicking(true);
    // Back from the gallery, one would go on typing the description of whichever photo is selected by then.
    Keyboard.dismiss();
    // Must be read before the wait. Each change makes a new list object, so a later comparison by
    // identity shows whether anybody worked meanwhile.
    const before = latest.current;
    try {
      // Collected first and added together: if cleaning one image throws, none of this pick gets
      // into the list.
      const clean: PickedImage[] = [];
      // One after the other: a large photo takes a lot of memory.
      for (const image of await choose()) clean.push(await cleanPhoto(image));
      if (mounted.current && clean.length > 0) add(clean, before);
    } catch (error) {
      toast.error(failure, errorMessage(error));
    }
    // Reached after a failure too, since the error is caught above. Otherwise no further pick
    // could start.
    if (mounted.current) setPicking(false);
  };

  return {
    ...list,
    remaining,
    isPicking,
    pickLibrary: () =>
      void pick(() => pickImages({ limit: remaining, surplus: true, quality: QUALITY }), 'Galeri açılamadı'),
    pickCamera: () => void pick(photograph, 'Kamera açılamadı'),
    // Makes a new list object even for the index that is selected already. That is how add learns
    // that somebody turned to a photo during the wait.
    select: (selected: number) => change({ ...latest.current, selected }),
    moveSelected(by: 1 | -1) {
      haptic.select();
      change(moveSelected(latest.current, by));
    },
    removeSelected: () => change(removeSelected(latest.current)),
    // Found by key, not by position, because photos may have been moved or removed since the
    // editor was opened.
    applyEdit: (key: string, edited: EditedPhoto) =>
      change(changePhoto(latest.current, key, (photo) => withEdit(photo, edited))),
    describe: (key: string, alt: string) =>
      change(changePhoto(latest.current, key, (photo) => ({ ...photo, alt: cut(alt, limits.alt_max) }))),
  };
}

export type Photos = ReturnType<typeof usePhotos>;
