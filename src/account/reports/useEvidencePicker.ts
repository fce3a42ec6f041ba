/*
 * Lets the user add screenshots as evidence. The hook asks the gallery for as many images as still
 * fit, cleans them one by one, sorts out those too big or of a wrong type, tells the user about
 * these, and dispatches the good ones to the report's reducer, which has the last word on
 * duplicates and number.
 */
import { useState } from 'react';
import { cleanPhoto } from '@/platform/photoFile';
import { pickImages } from '@/platform/pickers';
import { toast } from '@/services/toastStore';
import { useMountedRef } from '@/services/useMountedRef';
import { tellAtLength } from '@/ui/tellAtLength';
import { sortEvidence, toPicked } from './evidence';
import type { StepProps } from './parts';
import type { EvidenceImage, ReportLimits } from './reportRules';

const QUALITY = 0.7;

/** The chosen screenshots, without the place and time that a photo may carry. */
async function choose(limit: number): Promise<EvidenceImage[]> {
  const images: EvidenceImage[] = [];
  // One after the other: a large photo takes a lot of memory.
  for (const image of await pickImages({ limit, surplus: true, quality: QUALITY })) {
    // The second argument is the position among the images done so far: 0, 1, 2 and so on.
    images.push(toPicked(await cleanPhoto(image), images.length));
  }
  return images;
}

function tellRefused(tooBig: number, wrongType: number, { imageMb }: ReportLimits): void {
  const size = `Her görsel en fazla ${imageMb} MB olabilir.`;
  const kind = 'Yalnızca JPG, PNG ya da WEBP ekran görüntüsü eklenebilir.';
  // Two causes at once become one message with the sum, so 2 too big and 1 of a wrong type read as
  // 3.
  if (tooBig && wrongType) tellAtLength(`${tooBig + wrongType} görsel eklenemedi`, `${size}\n${kind}`);
  else if (tooBig) toast.error(tooBig > 1 ? `${tooBig} görsel çok büyük` : 'Görsel çok büyük', size);
  else if (wrongType) toast.error('Desteklenmeyen biçim', kind);
}

export function useEvidencePicker({ state, dispatch }: StepProps) {
  const { images, limits } = state;
  const mounted = useMountedRef();
  const [isPicking, setPicking] = useState(false);
  const remaining = limits.maxImages - images.length;

  const pick = async () => {
    if (remaining <= 0 || isPicking) return;
    setPicking(true);
    try {
      const chosen = await choose(remaining);
      // Cleaning may outlast the page; then there is nobody to tell and no draft to add to.
      if (!mounted.current) return;
      const { good, tooBig, wrongType } = sortEvidence(chosen, limits);
      tellRefused(tooBig, wrongType, limits);
      // More can come back than were asked for. With 2 places left and 4 good images the toast
      // speaks of 2, and all 4 are dispatched, as the reducer makes the cut.
      if (good.length > remaining) {
        toast.info(`En fazla ${limits.maxImages} görsel`, `İlk ${remaining} görsel eklendi.`);
      }
      if (good.length) dispatch({ type: 'addImages', images: good });
    } catch {
      toast.error('Galeri açılamadı', 'Fotoğraflara erişim iznini kontrol edin.');
    }
    if (mounted.current) setPicking(false);
  };
  return { pick: () => void pick(), isPicking, remaining };
}
