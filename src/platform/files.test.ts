import { File } from 'expo-file-system';
import { downloadTo, openFile, saveFile } from './files.ts';
import { MireloNative } from './mireloNative.ts';

const mockWrite = jest.fn();
const mockPreview: { canPreview?: jest.Mock; preview?: jest.Mock } = {};
const mockShare = jest.fn();
jest.mock('expo-file-system', () => ({
  File: Object.assign(
    jest.fn(() => ({ write: mockWrite, ...mockPreview })),
    { downloadFileAsync: jest.fn() },
  ),
  Directory: jest.fn(() => ({ create() {} })),
}));

jest.mock('./mireloNative', () => ({
  MireloNative: { available: false, openFile: jest.fn(), saveToDownloads: jest.fn() },
}));
jest.mock('./share', () => ({ canShareFiles: async () => true, shareFile: (...all: unknown[]) => mockShare(...all) }));

const download = () => downloadTo('https://kafe.example/a.pdf', {}, 'file:///cache/a.pdf');

test('a refused download leaves the server’s reason where the file would be', async () => {
  globalThis.fetch = jest.fn(async () => ({ status: 410, text: async () => 'Süresi doldu.' })) as never;
  jest
    .mocked(File.downloadFileAsync)
    .mockRejectedValue(new Error('Unable to download a file: response has status: 410'));
  expect(await download()).toEqual({ status: 410 });
  expect(mockWrite).toHaveBeenCalledWith('Süresi doldu.');
});

test('a download that breaks off is not asked for again', async () => {
  globalThis.fetch = jest.fn();
  jest.mocked(File.downloadFileAsync).mockRejectedValue(new Error('Unable to download a file: timeout'));
  await expect(download()).rejects.toThrow('timeout');
  expect(fetch).not.toHaveBeenCalled();
});

const PDF = 'application/pdf';

test('an app without its own module opens and saves files by the phone’s common ways', async () => {
  Object.assign(mockPreview, { canPreview: jest.fn(async () => true), preview: jest.fn() });
  await openFile('file:///cache/a.pdf', PDF);
  expect(mockPreview.preview).toHaveBeenCalledWith({ mimeType: PDF });
  mockPreview.canPreview!.mockResolvedValue(false);
  await expect(openFile('file:///cache/a.pdf', PDF)).rejects.toMatchObject({ code: 'NO_APP' });
  // Where the copy went is the share sheet's secret.
  expect(await saveFile('file:///cache/a.pdf', { name: 'a.pdf', mime: PDF, isPhoto: false })).toBeNull();
  expect(mockShare).toHaveBeenCalledWith('file:///cache/a.pdf', { mimeType: PDF, title: 'a.pdf' });
  expect(MireloNative.openFile).not.toHaveBeenCalled();
});

test('its own module saves into the phone’s folders', async () => {
  MireloNative.available = true;
  await openFile('file:///cache/a.jpg', 'image/jpeg');
  expect(MireloNative.openFile).toHaveBeenCalledWith('file:///cache/a.jpg', 'image/jpeg');
  const photo = { name: 'a.jpg', mime: 'image/jpeg', isPhoto: true };
  expect(await saveFile('file:///cache/a.jpg', photo)).toBe('Galeri › Mirelo');
});
