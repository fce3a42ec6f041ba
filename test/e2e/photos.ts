import type { Page } from '@playwright/test';
import { button } from './parts.ts';

/** A camera's notes: the picture lies on its side, and this is where it was taken. */
const NOTES = Buffer.concat([
  Buffer.from('Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0\0', 'latin1'),
  Buffer.from('GPS 40.98 29.02 Telefon X'),
]);

/** What a sent photo must not hold. */
export const TRACES = /Exif|Telefon/;

/** A photo as a phone's camera stores it: 600 × 400 pixels, to be shown upright. Its colours take up some space. */
export async function cameraPhoto(page: Page, name: string) {
  const data = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: 600, height: 400 });
    const pixels = new ImageData(600, 400);
    for (let at = 0; at < pixels.data.length; at++) pixels.data[at] = at % 4 === 3 ? 255 : Math.random() * 255;
    canvas.getContext('2d')!.putImageData(pixels, 0, 0);
    return canvas.toDataURL('image/jpeg').split(',')[1]!;
  });
  const file = Buffer.from(data, 'base64');
  const length = Buffer.from([0xff, 0xe1, 0, NOTES.length + 2]);
  const buffer = Buffer.concat([file.subarray(0, 2), length, NOTES, file.subarray(2)]);
  return { name, mimeType: 'image/jpeg', buffer };
}

/** Chooses photos of the camera through the button that opens the gallery. */
export async function addPhotos(page: Page, opener: string, names: string[]): Promise<void> {
  const files = await Promise.all(names.map((name) => cameraPhoto(page, name)));
  const chooser = page.waitForEvent('filechooser');
  await button(page, opener).click();
  await (await chooser).setFiles(files);
}
