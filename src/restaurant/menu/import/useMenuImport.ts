import { useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { ImportCategory, MenuImportResult } from '@/api/records/restaurant';
import { invalidateBiz } from '@/business/core/bizRoutes';
import type { FilePart } from '@/platform/fileParts';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { importKey, MOST_PAGES, mergeCats, toSave } from './importRules';
import { pickPages } from './pickPages';

/** What the menu, the waiters and the business home have read before. */
const refresh = () => invalidateBiz('biz', 'menu', 'waiter-catalog');

/** One import, from the first photo to the saved menu. */
export function useMenuImport() {
  const [photos, setPhotos] = useState<FilePart[]>([]);
  const [categories, setCategories] = useState<ImportCategory[]>([]);
  const [existing, setExisting] = useState<string[]>([]);
  const [added, setAdded] = useState<MenuImportResult['added'] | null>(null);
  // The same for every attempt to save what has been read.
  const [key, setKey] = useState(importKey);

  const read = useChange({
    send: (pages: FilePart[]) => getApi().menuImportRead(pages),
    onScreen(answer) {
      haptic.success();
      setCategories((known) => mergeCats(known, answer.categories));
      setExisting(answer.existing);
      setKey(importKey());
    },
    failed: () => haptic.error(),
    failure: 'Menü okunamadı',
  });

  const room = MOST_PAGES - photos.length;
  const pick = useChange({
    send: (camera: boolean) => pickPages(camera, room),
    onScreen(pages) {
      if (!pages.length) return;
      setPhotos((known) => [...known, ...pages].slice(0, MOST_PAGES));
      read.run(pages);
    },
    failed(error, camera) {
      toast.error(camera ? 'Kamera açılamadı' : 'Galeri açılamadı', errorMessage(error));
      return false;
    },
  });

  const save = useChange({
    // Under the same key it is saved once, and answered as before.
    repeatable: true,
    send: (menu: ImportCategory[]) => getApi().menuImportSave(toSave(menu), key),
    done: refresh,
    onScreen(answer) {
      haptic.success();
      setAdded(answer.added);
    },
    failed: () => haptic.error(),
    failure: 'Kaydedilemedi',
  });

  const canShoot = room > 0 && !read.busy;
  return {
    photos,
    categories,
    setCategories,
    existing,
    added,
    reading: read.busy,
    saving: save.busy,
    canShoot,
    pick: (camera: boolean) => {
      if (canShoot) pick.run(camera);
    },
    save: save.run,
  };
}
