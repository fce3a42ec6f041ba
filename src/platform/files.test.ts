import { File } from 'expo-file-system';
import { downloadTo } from './files.ts';

const mockWrite = jest.fn();
jest.mock('expo-file-system', () => ({
  File: Object.assign(
    jest.fn(() => ({ write: mockWrite })),
    { downloadFileAsync: jest.fn() },
  ),
  Directory: jest.fn(() => ({ create() {} })),
}));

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
