/*
 * Checks how `pickImages` and `pickMedia` translate the picker's answer, with the Expo modules
 * mocked. Each case puts one asset into a shared array, which the mocked library returns whatever
 * options it is given.
 */
import { pickImages, pickMedia } from './pickers';

/**
 * Jest lifts the mock factories above the imports and lets them use outer variables only if their
 * names begin with `mock`. The tests replace element 0 and keep the array itself.
 */
const mockChosen: object[] = [];

jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: async () => ({ canceled: false, assets: mockChosen }),
}));
jest.mock('expo-document-picker', () => ({}));

// The phone compresses a photo into a new file, whose ending tells PNG from JPEG, and describes the old one.
test.each([
  ['file:///a/1.jpeg', 'IMG_1.HEIC', 'image/heic', 0.8, { name: 'IMG_1.jpg', mime: 'image/jpeg', size: null }],
  ['file:///a/1.webp', 'a.b.webp', 'image/webp', 0.8, { name: 'a.b.jpg', mime: 'image/jpeg', size: null }],
  ['file:///a/1.png', 'ekran.png', 'image/png', 0.8, { name: 'ekran.png', mime: 'image/png', size: null }],
  ['file:///a/1.gif', 'kedi.gif', 'image/gif', 1, { name: 'kedi.gif', mime: 'image/gif', size: 9 }],
  ['blob:1', 'kedi.gif', 'image/gif', 0.8, { name: 'kedi.gif', mime: 'image/gif', size: 9 }],
])('%s, chosen as %s, is told as what it is', async (uri, fileName, mimeType, quality, told) => {
  mockChosen[0] = { uri, fileName, mimeType, fileSize: 9, width: 4, height: 3, type: 'image' };
  expect(await pickImages({ quality })).toEqual([{ uri, width: 4, height: 3, ...told }]);
});

test.each([
  ['a phone', { duration: 61_500 }, 61_500],
  ['a browser', { duration: 600.25, file: {} }, 600_250],
  ['a browser that does not know', { duration: Number.POSITIVE_INFINITY, file: {} }, 0],
])('%s tells a film’s length in its own unit', async (_name, told, durationMs) => {
  // Only an asset with a `file` is counted in seconds: 600.25 becomes 600250, while 61500 stays.
  mockChosen[0] = { uri: 'blob:1', width: 4, height: 3, type: 'video', ...told };
  expect(await pickMedia({ maxSeconds: 60 })).toMatchObject({ isVideo: true, durationMs });
});
