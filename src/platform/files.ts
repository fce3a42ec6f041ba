import * as FileSystem from 'expo-file-system/legacy';

export interface DownloadAnswer {
  status: number;
}

export type DownloadProgress = (fraction: number) => void;

/** An address under the phone's cache folder. The parts are names, never paths: each is encoded. */
export function cachePath(parts: readonly string[]): string {
  return `${FileSystem.cacheDirectory ?? ''}${parts.map(encodeURIComponent).join('/')}`;
}

const parentOf = (uri: string) => uri.slice(0, uri.lastIndexOf('/') + 1);

/** Where players and pictures load a kept file from. */
export const pageAddress = (uri: string): string => uri;

/** The size in bytes, or null when there is no such file. */
export async function fileSize(uri: string): Promise<number | null> {
  const info = await FileSystem.getInfoAsync(uri);
  return info.exists && !info.isDirectory ? info.size : null;
}

/** Writes what the address answers into `target`, whatever the status: the caller judges it. */
export async function downloadTo(
  url: string,
  headers: Record<string, string>,
  target: string,
  onProgress?: DownloadProgress,
): Promise<DownloadAnswer> {
  await FileSystem.makeDirectoryAsync(parentOf(target), { intermediates: true });
  const download = FileSystem.createDownloadResumable(
    url,
    target,
    { headers },
    onProgress &&
      (({ totalBytesWritten, totalBytesExpectedToWrite }) => {
        if (totalBytesExpectedToWrite > 0) onProgress(totalBytesWritten / totalBytesExpectedToWrite);
      }),
  );
  const answer = await download.downloadAsync();
  if (!answer) throw new Error('İndirme durduruldu');
  return { status: answer.status };
}

export async function moveFile(from: string, to: string): Promise<void> {
  await FileSystem.makeDirectoryAsync(parentOf(to), { intermediates: true });
  await FileSystem.moveAsync({ from, to });
}

export async function deleteFile(uri: string): Promise<void> {
  await FileSystem.deleteAsync(uri, { idempotent: true });
}

export const deleteFolder = deleteFile;

/** Where the pickers and the recorder leave what the user chose or said. */
const CHOSEN = ['ImagePicker', 'DocumentPicker', 'Audio'];

export async function deleteChosenFiles(): Promise<void> {
  await Promise.all(CHOSEN.map((folder) => deleteFolder(cachePath([folder]))));
}

export function readText(uri: string, maxBytes?: number): Promise<string> {
  return FileSystem.readAsStringAsync(uri, maxBytes === undefined ? {} : { position: 0, length: maxBytes });
}

/** Bytes of all files below a folder; 0 when it does not exist. */
export async function totalSize(folder: string): Promise<number> {
  const info = await FileSystem.getInfoAsync(folder);
  if (!info.exists) return 0;
  if (!info.isDirectory) return info.size;
  const names = await FileSystem.readDirectoryAsync(folder);
  const base = folder.endsWith('/') ? folder : `${folder}/`;
  // A file that vanishes while counting takes no room any more.
  const sizes = await Promise.all(names.map((name) => totalSize(base + encodeURIComponent(name)).catch(() => 0)));
  return sizes.reduce((sum, size) => sum + size, 0);
}

/** How a browser hands a file out. */
export interface BrowserFiles {
  /** Shows it in a tab of its own; fails with the code "NO_APP" where a tab cannot. */
  open(uri: string, mime: string): Promise<void>;
  save(uri: string, name: string): void;
}

/** On the phone other apps open files, and the installed app's own module saves them. */
export const browserFiles: BrowserFiles | null = null;
