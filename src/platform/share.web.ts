/*
 * Shares files and texts through the browser's Web Share API. A file is first fetched into memory
 * and wrapped in a `File`, since `navigator.share` takes no address. Closing the share sheet
 * counts as success in both share functions, while other failures reach the caller.
 */
import { pageAddress } from './files.web';
import type { ShareOptions } from './share';

export type { ShareOptions } from './share';

export async function canShareFiles(): Promise<boolean> {
  // Some browsers share text but not files, so an empty file is used to ask.
  return typeof navigator.canShare === 'function' && navigator.canShare({ files: [new File([], 'a.txt')] });
}

const isNamed = (error: unknown, name: string) => error instanceof DOMException && error.name === name;
const isDismissal = (error: unknown) => isNamed(error, 'AbortError');

export async function shareFile(uri: string, { mimeType, title }: ShareOptions = {}): Promise<void> {
  const blob = await (await fetch(pageAddress(uri))).blob();
  // The last part of the address becomes the file name: `a/foto%201.jpg` gives `foto 1.jpg`, and
  // an address ending in a slash gives `dosya`.
  const name = decodeURIComponent(uri.slice(uri.lastIndexOf('/') + 1)) || 'dosya';
  try {
    await navigator.share({ title, files: [new File([blob], name, { type: mimeType ?? blob.type })] });
  } catch (error) {
    // Browsers share only shortly after a tap. At the next tap the file is there.
    if (isNamed(error, 'NotAllowedError')) throw new Error('Tarayıcı paylaşımı açmadı. Yeniden dokunun.');
    if (!isDismissal(error)) throw error;
  }
}

/** Many browsers share nothing: there the text is put on the clipboard. */
export async function shareText(message: string, title?: string): Promise<'shared' | 'copied'> {
  if (!navigator.share) {
    await navigator.clipboard.writeText(message);
    return 'copied';
  }
  try {
    await navigator.share({ title, text: message });
  } catch (error) {
    if (!isDismissal(error)) throw error;
  }
  // Also reached after a dismissal, so `shared` does not prove that anything was sent.
  return 'shared';
}
