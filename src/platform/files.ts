import { Directory, File, FileMode, Paths } from 'expo-file-system';
import { MireloNative } from './mireloNative';
import { askStorageWrite } from './permissions';
import { canShareFiles, shareFile } from './share';

export interface DownloadAnswer {
  status: number;
}

export type DownloadProgress = (fraction: number) => void;

/** An address under the phone's cache folder. The parts are names, never paths: each is encoded. */
export function cachePath(parts: readonly string[]): string {
  return [Paths.cache.uri.replace(/\/$/, ''), ...parts.map(encodeURIComponent)].join('/');
}

function makeFolderOf(uri: string): void {
  new Directory(uri.slice(0, uri.lastIndexOf('/'))).create({ intermediates: true, idempotent: true });
}

/** Where players and pictures load a kept file from. */
export const pageAddress = (uri: string): string => uri;

/** The size in bytes, or null when there is no such file. */
export async function fileSize(uri: string): Promise<number | null> {
  const file = new File(uri);
  return file.exists ? file.size : null;
}

/** How the phone tells that the server has refused. */
const REFUSED = /\bstatus: \d{3}\b/;

/** Writes what the address answers into `target`, whatever the status: the caller judges it. */
export async function downloadTo(
  url: string,
  headers: Record<string, string>,
  target: string,
  onProgress?: DownloadProgress,
): Promise<DownloadAnswer> {
  makeFolderOf(target);
  const file = new File(target);
  try {
    await File.downloadFileAsync(url, file, {
      headers,
      idempotent: true,
      onProgress:
        onProgress &&
        (({ bytesWritten, totalBytes }) => {
          if (totalBytes > 0) onProgress(bytesWritten / totalBytes);
        }),
    });
    return { status: 200 };
  } catch (error) {
    if (!(error instanceof Error && REFUSED.test(error.message))) throw error;
    // The phone keeps only files, but the caller tells the user the reason that stands in a refusal.
    const refusal = await fetch(url, { headers, credentials: 'omit' });
    await file.write(await refusal.text());
    return { status: refusal.status };
  }
}

export async function moveFile(from: string, to: string): Promise<void> {
  makeFolderOf(to);
  await new File(from).move(new File(to), { overwrite: true });
}

export async function deleteFile(uri: string): Promise<void> {
  const file = new File(uri);
  if (file.exists) file.delete();
}

export async function deleteFolder(uri: string): Promise<void> {
  const folder = new Directory(uri);
  if (folder.exists) folder.delete();
}

/**
 * Copies a chosen document to where it stays readable, and gives the place. The picker's own copy would hold up the whole
 * screen, also for a document that comes over the line, or is far too large.
 */
export async function keepDocument(uri: string): Promise<string> {
  const copy = cachePath(['DocumentPicker', String(Date.now())]);
  makeFolderOf(copy);
  await new File(uri).copy(new File(copy));
  return copy;
}

/** Where the pickers and the recorder leave what the user chose or said, and earlier apps what the server answered. */
const CHOSEN = ['ImagePicker', 'DocumentPicker', 'Audio', 'http-cache'];

export async function deleteChosenFiles(): Promise<void> {
  await Promise.all(CHOSEN.map((folder) => deleteFolder(cachePath([folder]))));
}

/** The beginning of a file, as text. */
export async function readText(uri: string, maxBytes: number): Promise<string> {
  const reading = new File(uri).open(FileMode.ReadOnly);
  try {
    return new TextDecoder().decode(await reading.readBytes(maxBytes));
  } finally {
    reading.close();
  }
}

/** Bytes of all files below a folder; 0 when it does not exist. */
export async function totalSize(folder: string): Promise<number> {
  const directory = new Directory(folder);
  return directory.exists ? (directory.size ?? 0) : 0;
}

/** A copy that other apps are to find. */
export interface SavedFile {
  name: string;
  mime: string;
  /** Photos go to the phone's gallery. */
  isPhoto: boolean;
}

/** Shows the file in another app; fails with the code "NO_APP" where none knows it. */
export async function openFile(uri: string, mime: string): Promise<void> {
  const file = new File(uri);
  // An app that was built without its own module still has the file package's way.
  if (MireloNative.available || typeof file.preview !== 'function') return MireloNative.openFile(uri, mime);
  if (!(await file.canPreview({ mimeType: mime }))) throw Object.assign(new Error('No app'), { code: 'NO_APP' });
  await file.preview({ mimeType: mime });
}

/** Saves a copy and gives the place; null where the phone's share sheet has asked for it. */
export async function saveFile(uri: string, { name, mime, isPhoto }: SavedFile): Promise<string | null> {
  if (!MireloNative.available && (await canShareFiles())) {
    await shareFile(uri, { mimeType: mime, title: name });
    return null;
  }
  if ((await askStorageWrite()) !== 'granted') throw new Error('Depolama izni verilmedi.');
  await MireloNative.saveToDownloads(uri, name, mime, true);
  return isPhoto ? 'Galeri › Mirelo' : 'İndirilenler › Mirelo';
}
