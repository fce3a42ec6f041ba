import type { DownloadAnswer, DownloadProgress, SavedFile } from './files';
import { openAddress } from './links.web';

export type { DownloadAnswer, DownloadProgress, SavedFile } from './files';

// Downloaded files by path, kept until the page is closed.
interface Entry {
  address: string;
  blob: Blob;
}

const SCHEME = 'cache:///';
const entries = new Map<string, Entry>();

export function cachePath(parts: readonly string[]): string {
  return SCHEME + parts.map(encodeURIComponent).join('/');
}

/** Where the page can load a kept file from; any other address is given back as it is. */
export function pageAddress(uri: string): string {
  return entries.get(uri)?.address ?? uri;
}

export async function fileSize(uri: string): Promise<number | null> {
  const entry = entries.get(uri);
  if (entry) return entry.blob.size;
  if (!/^(blob|data):/i.test(uri)) return null;
  return (await (await fetch(uri)).blob()).size;
}

function keep(uri: string, blob: Blob): void {
  forget(uri);
  entries.set(uri, { blob, address: URL.createObjectURL(blob) });
}

function forget(uri: string): void {
  const entry = entries.get(uri);
  if (entry) URL.revokeObjectURL(entry.address);
  entries.delete(uri);
}

export async function downloadTo(
  url: string,
  headers: Record<string, string>,
  target: string,
  onProgress?: DownloadProgress,
): Promise<DownloadAnswer> {
  const answer = await fetch(url, { headers, credentials: 'omit' });
  const total = Number(answer.headers.get('content-length'));
  const reader = answer.body?.getReader();
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  let done = 0;
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    chunks.push(part.value);
    done += part.value.length;
    if (total > 0) onProgress?.(done / total);
  }
  keep(target, new Blob(chunks, { type: answer.headers.get('content-type') ?? '' }));
  return { status: answer.status };
}

export async function moveFile(from: string, to: string): Promise<void> {
  const entry = entries.get(from);
  if (!entry) throw new Error('Dosya bulunamadı');
  keep(to, entry.blob);
  forget(from);
}

export async function deleteFile(uri: string): Promise<void> {
  forget(uri);
}

export async function deleteFolder(uri: string): Promise<void> {
  const base = uri.endsWith('/') ? uri : `${uri}/`;
  for (const path of [...entries.keys()]) if (path.startsWith(base)) forget(path);
}

/** A browser makes no copies of chosen files. */
export const keepDocument = async (uri: string): Promise<string> => uri;
export async function deleteChosenFiles(): Promise<void> {}

export async function readText(uri: string, maxBytes: number): Promise<string> {
  const blob = entries.get(uri)?.blob ?? (await (await fetch(uri)).blob());
  return blob.slice(0, maxBytes).text();
}

export async function totalSize(folder: string): Promise<number> {
  const base = folder.endsWith('/') ? folder : `${folder}/`;
  let sum = 0;
  for (const [path, { blob }] of entries) if (path.startsWith(base)) sum += blob.size;
  return sum;
}

/** Types without scripts. A foreign HTML page or SVG could read this app's session. */
const SHOWN_SAFELY = /^(?:application\/pdf|(?:audio|image|video)\/[a-z\d.-]+)$/i;

/** Shows the file in a tab of its own. */
export async function openFile(uri: string, mime: string): Promise<void> {
  if (!SHOWN_SAFELY.test(mime)) throw Object.assign(new Error('Tarayıcı bu dosyayı göstermez'), { code: 'NO_APP' });
  // The tab uses the blob's type, so set the checked one.
  const kept = entries.get(uri)?.blob;
  if (kept?.type !== mime) keep(uri, new Blob([kept ?? (await (await fetch(uri)).blob())], { type: mime }));
  try {
    await openAddress(pageAddress(uri));
  } catch {
    // Browsers open tabs only shortly after a tap. At the next tap the file is there.
    throw new Error('Tarayıcı yeni sekme açmadı. Yeniden dokunun.');
  }
}

export async function saveFile(uri: string, { name }: SavedFile): Promise<string | null> {
  const link = document.createElement('a');
  link.href = pageAddress(uri);
  link.download = name;
  link.click();
  return 'İndirilenler';
}
