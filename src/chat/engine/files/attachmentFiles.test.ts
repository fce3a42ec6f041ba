import type { Api } from '@/api/api';
import { provideDemoApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { cacheSize, clearCache, ensureLocal, openAttachment } from './attachmentFiles';

const mockDisk = new Map<string, string>();
const mockDownload = jest.fn();
const mockOpenFile = jest.fn();

jest.mock('@/platform/files', () => ({
  cachePath: (parts: string[]) => `cache/${parts.join('/')}`,
  fileSize: async (path: string) => mockDisk.get(path)?.length ?? null,
  downloadTo: (...args: unknown[]) => mockDownload(...args),
  moveFile: async (from: string, to: string) => {
    mockDisk.set(to, mockDisk.get(from)!);
    mockDisk.delete(from);
  },
  deleteFile: async (path: string) => void mockDisk.delete(path),
  deleteFolder: async (path: string) => {
    for (const name of [...mockDisk.keys()]) if (name.startsWith(`${path}/`)) mockDisk.delete(name);
  },
  openFile: (...args: unknown[]) => mockOpenFile(...args),
  readText: async (path: string, bytes: number) => mockDisk.get(path)!.slice(0, bytes),
  totalSize: async (path: string) =>
    [...mockDisk].reduce((sum, [name, text]) => sum + (name.startsWith(`${path}/`) ? text.length : 0), 0),
}));

const ref = {
  conversationId: 5,
  attachment: {
    id: 42,
    kind: 'file' as const,
    url: '/mesajlar/5/ekler/42',
    mime: 'application/pdf',
    name: 'a b#1.pdf',
  },
};
const TARGET = 'cache/ekler/5/42-a b#1.pdf';
const PDF = '%PDF-1.7 ...';

/** The server answers every download with this. */
const answer = (status: number, body: string) =>
  mockDownload.mockImplementation(async (_url, _headers, target: string) => {
    mockDisk.set(target, body);
    return { status };
  });

beforeEach(() => {
  mockDisk.clear();
  mockDownload.mockReset();
  mockOpenFile.mockReset();
  useSession.setState({ server: 'https://kafe.example', token: 'bir', demo: false });
});

test('a file is downloaded once for all who ask, with the session’s token', async () => {
  answer(200, PDF);
  expect(await Promise.all([ensureLocal(ref), ensureLocal(ref)])).toEqual([TARGET, TARGET]);
  expect(await ensureLocal(ref)).toBe(TARGET);
  expect(mockDownload).toHaveBeenCalledTimes(1);
  expect(mockDownload.mock.calls[0].slice(0, 2)).toEqual([
    'https://kafe.example/api/mobile/v1/chat/conversations/5/attachments/42?download=1',
    { Authorization: 'Bearer bir' },
  ]);
  expect([...mockDisk]).toEqual([[TARGET, PDF]]);
});

test('nobody gets half a file: not while it loads, and not after it broke', async () => {
  let breakOff = (_error: Error) => {};
  mockDownload.mockImplementationOnce((_url, _headers, target: string) => {
    mockDisk.set(target, PDF.slice(0, 3));
    return new Promise((_resolve, reject) => {
      breakOff = reject;
    });
  });
  const first = ensureLocal(ref);
  const second = ensureLocal(ref);
  await new Promise(process.nextTick);
  breakOff(new Error('bağlantı koptu'));
  await expect(first).rejects.toThrow('bağlantı koptu');
  await expect(second).rejects.toThrow('bağlantı koptu');
  expect(mockDisk.size).toBe(0);

  answer(200, PDF);
  await ensureLocal(ref);
  expect(mockDisk.get(TARGET)).toBe(PDF);
});

const refusals: [what: string, status: number, body: string, message: string][] = [
  ['an error record in place of the file', 200, '{"error":{"message":"Dosya silinmiş."}}', 'Dosya silinmiş.'],
  ['a broken error record', 200, '{"error": oops', 'Dosya indirilemedi'],
  ['a long error record', 403, JSON.stringify({ error: { message: 'Yok.', trace: 'x'.repeat(900) } }), 'Yok.'],
  ['an error page', 500, `<html>${'x'.repeat(5000)}`, 'Dosya indirilemedi'],
  ['a sign-in page of the network', 200, `<!DOCTYPE html>${'x'.repeat(5000)}`, 'Dosya indirilemedi'],
];

test.each(refusals)('%s is a failure and leaves nothing behind', async (_what, status, body, message) => {
  answer(status, body);
  await expect(ensureLocal(ref)).rejects.toThrow(message);
  expect(mockDisk.size).toBe(0);
});

test('a download that outlives its account leaves no file to the next one', async () => {
  let finish = () => {};
  mockDownload.mockImplementationOnce((_url, _headers, target: string) => {
    mockDisk.set(target, 'eski');
    return new Promise((resolve) => {
      finish = () => resolve({ status: 200 });
    });
  });
  const old = ensureLocal(ref);
  await new Promise(process.nextTick);
  useSession.setState({ token: null });
  useSession.setState({ token: 'iki' });
  answer(200, PDF);
  const next = ensureLocal(ref);
  finish();
  await expect(old).rejects.toThrow();
  await next;
  expect([...mockDisk]).toEqual([[TARGET, PDF]]);
});

test('a local address needs no download, an unusable one is no file', async () => {
  const at = (url: string) => ({ ...ref, attachment: { ...ref.attachment, url } });
  expect(await ensureLocal(at('content://foto/1'))).toBe('content://foto/1');
  await expect(ensureLocal(at(''))).rejects.toThrow('Dosya adresi yok');
  await expect(ensureLocal({ ...ref, conversationId: '../..' as unknown as number })).rejects.toThrow();
  expect(mockDownload).not.toHaveBeenCalled();
});

test('an example file of the demo is not looked for anywhere', async () => {
  provideDemoApi(() => ({ fileSource: (uri) => ({ uri, headers: {} }) }) as Partial<Api> as Api);
  useSession.setState({ demo: true });
  await expect(ensureLocal(ref)).rejects.toThrow('tanıtım modunda yok');
  expect(mockDownload).not.toHaveBeenCalled();
});

test('opening says what to do when no app knows the file', async () => {
  answer(200, PDF);
  mockOpenFile.mockRejectedValueOnce(Object.assign(new Error('x'), { code: 'NO_APP' }));
  await expect(openAttachment(ref)).rejects.toThrow('Bu dosyayı açacak bir uygulama yok.');
  mockOpenFile.mockRejectedValueOnce(new Error('Bozuk dosya'));
  await expect(openAttachment(ref)).rejects.toThrow('Bozuk dosya');
});

test('clearing the cache frees its space', async () => {
  answer(200, PDF);
  await ensureLocal(ref);
  expect(await cacheSize()).toBe(PDF.length);
  await clearCache();
  expect(await cacheSize()).toBe(0);
});
