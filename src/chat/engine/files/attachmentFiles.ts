import { getApi } from '@/api/apiFactory';
import type { Attachment } from '@/api/records/chat';
import { sessionGuard } from '@/api/sessionGuard';
import {
  cachePath,
  type DownloadProgress,
  deleteFile,
  deleteFolder,
  downloadTo,
  fileSize,
  moveFile,
  openFile,
  readText,
  saveFile,
  totalSize,
} from '@/platform/files';
import { canShareFiles, shareFile } from '@/platform/share';
import { fileNameFor, isPhoto } from './attachmentNames';

export interface AttachmentRef {
  /** The conversation's id, or minus the id of a space's room. */
  conversationId: number;
  attachment: Pick<Attachment, 'id' | 'kind' | 'url' | 'mime' | 'name'>;
}

const CACHE = 'ekler';
/** On the phone already, or carried by the address itself. */
const LOCAL = /^(?:file:\/\/|content:\/\/|blob:|data:)/i;
const FAILED = 'Dosya indirilemedi';
/** A successful answer as short as this may be an error record in place of the file. */
const ERROR_RECORD_BYTES = 400;
const READ_BYTES = 4096;

interface Download {
  file: Promise<string>;
  /** Whether it still belongs to the running session. */
  isCurrent: () => boolean;
}

/** Under way, by target. */
const running = new Map<string, Download>();
let downloads = 0;

function cacheFile({ conversationId, attachment }: AttachmentRef): string {
  const parts = [CACHE, String(conversationId), `${attachment.id}-${fileNameFor(attachment)}`];
  // The phone decodes an address before use, so that an encoded step would leave the folder.
  if (parts.some((part) => part === '..' || /[/\\]/.test(part))) throw new Error(FAILED);
  return cachePath(parts);
}

/** The attachment as a file on the phone: downloaded once, by whoever asks first. */
export async function ensureLocal(ref: AttachmentRef, onProgress?: DownloadProgress): Promise<string> {
  if (LOCAL.test(ref.attachment.url)) return ref.attachment.url;
  const target = cacheFile(ref);
  const underWay = running.get(target);
  if (underWay?.isCurrent()) return underWay.file;

  const isCurrent = sessionGuard();
  const download = { file: fetchOnce(ref.attachment, target, isCurrent, onProgress), isCurrent };
  running.set(target, download);
  try {
    return await download.file;
  } finally {
    if (running.get(target) === download) running.delete(target);
  }
}

async function fetchOnce(
  { url, mime }: AttachmentRef['attachment'],
  target: string,
  isCurrent: () => boolean,
  onProgress?: DownloadProgress,
): Promise<string> {
  if (await fileSize(target)) return target;
  // The flag goes behind the final address: with it, a web page's address would not be turned into the API's.
  const source = getApi().fileSource(url);
  if (!source) throw new Error('Dosya adresi yok');
  // The demo has no server that its example files could come from.
  if (source.uri.startsWith('/')) throw new Error('Bu örnek dosyanın içeriği tanıtım modunda yok.');
  const address = `${source.uri}${source.uri.includes('?') ? '&' : '?'}download=1`;

  // Only a complete file gets the name under which the next caller finds it.
  downloads += 1;
  const part = `${target}.${downloads}.part`;
  try {
    const { status } = await downloadTo(address, source.headers, part, onProgress);
    const size = await fileSize(part);
    if (size === null) throw new Error('İndirme tamamlanamadı');
    await refuseErrorPage(part, status, size, mime);
    if (!isCurrent()) throw new Error('İndirme durduruldu');
    await moveFile(part, target);
    return target;
  } catch (error) {
    await deleteFile(part).catch(() => {
      // The caller gets the download's own failure.
    });
    throw error;
  }
}

/** Throws when the server, or a network's sign-in page, answered with something else than the file. */
async function refuseErrorPage(file: string, status: number, size: number, mime: string): Promise<void> {
  const start = (await readText(file, READ_BYTES)).trim();
  const isRefused = status < 200 || status > 299;
  const isErrorRecord = size < ERROR_RECORD_BYTES && mime !== 'application/json' && start.startsWith('{"error"');
  const isPage = !mime.startsWith('text/') && /^<(?:!doctype html|html)\b/i.test(start);
  if (isRefused || isErrorRecord || isPage) throw new Error(errorIn(start) ?? FAILED);
}

function errorIn(record: string): string | null {
  try {
    const message: unknown = JSON.parse(record)?.error?.message;
    return typeof message === 'string' && message ? message : null;
  } catch {
    return null;
  }
}

const isNoApp = (error: unknown): boolean =>
  (error as { code?: unknown } | null)?.code === 'NO_APP' ||
  (error instanceof Error && /açacak uygulama/i.test(error.message));

/** Opens the attachment in another app. */
export async function openAttachment(ref: AttachmentRef, onProgress?: DownloadProgress): Promise<void> {
  const file = await ensureLocal(ref, onProgress);
  try {
    await openFile(file, ref.attachment.mime);
  } catch (error) {
    if (!isNoApp(error)) throw error;
    throw new Error(
      'Bu dosyayı açacak bir uygulama yok. "İndirilenler\'e kaydet" ile kaydedip dosya yöneticisinden açabilirsiniz.',
    );
  }
}

/** Saves a copy where other apps find it, and gives the place; null where the phone has asked for it. */
export async function saveAttachment(ref: AttachmentRef, onProgress?: DownloadProgress): Promise<string | null> {
  const { attachment } = ref;
  const file = await ensureLocal(ref, onProgress);
  const { mime } = attachment;
  return saveFile(file, { name: fileNameFor(attachment), mime, isPhoto: isPhoto(attachment) });
}

export async function shareAttachment(ref: AttachmentRef): Promise<void> {
  const file = await ensureLocal(ref);
  if (!(await canShareFiles())) throw new Error('Paylaşım bu cihazda kullanılamıyor.');
  await shareFile(file, { mimeType: ref.attachment.mime, title: fileNameFor(ref.attachment) });
}

export const saveLabel = (attachment: Pick<Attachment, 'kind' | 'mime'>): string =>
  isPhoto(attachment) ? 'Galeriye kaydet' : "İndirilenler'e kaydet";

/** Bytes that downloaded attachments take. */
export async function cacheSize(): Promise<number> {
  try {
    return await totalSize(cachePath([CACHE]));
  } catch {
    // A file that vanishes while counting is no reason to show a failure.
    return 0;
  }
}

/** Also part of signing out: ids repeat from server to server, and the next account must not find these files. */
export const clearCache = (): Promise<void> => deleteFolder(cachePath([CACHE]));
