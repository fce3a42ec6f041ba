import { useToast } from '@/services/toastStore';
import { chooseDocument, choosePhotos, photoLeftBehind, voiceUpload } from './attachments';

const mockPickers = { askCamera: jest.fn(), takePhoto: jest.fn(), pickImages: jest.fn(), pickDocument: jest.fn() };
jest.mock('@/platform/pickers', () => ({
  askCamera: () => mockPickers.askCamera(),
  takePhoto: (choice: object) => mockPickers.takePhoto(choice),
  pickImages: (choice: object) => mockPickers.pickImages(choice),
  pickDocument: (mime: string) => mockPickers.pickDocument(mime),
}));
const ROOM = 5;
const NOTES = 100;
/** What the camera has left in the phone. */
const mockLeft: { photo: object | null } = { photo: null };
// The camera's notes are 100 bytes here. WebP files cannot be read.
jest.mock('@/platform/photoFile', () => ({
  leftByCamera: () => mockLeft.photo,
  cleanPhoto: async (photo: { mime: string | null; size: number | null }) => ({
    ...photo,
    mime: photo.mime === 'image/webp' ? 'application/octet-stream' : (photo.mime ?? 'image/jpeg'),
    size: photo.size && photo.size - 100,
  }),
}));
jest.mock('@/platform/audio', () => ({}));
const mockKeep = jest.fn(async (_uri: string) => 'file:///copy');
jest.mock('@/platform/files', () => ({ keepDocument: (uri: string) => mockKeep(uri) }));

const photo = (size: number | null, more = {}) => ({
  uri: `file:///${size}`,
  name: null,
  mime: null,
  size,
  width: 4,
  height: 3,
  ...more,
});
const document = (size: number | null, more = {}) => ({
  uri: 'file:///a',
  name: 'Fatura.pdf',
  mime: null,
  size,
  ...more,
});
const notice = () => useToast.getState().current?.title;

beforeEach(() => {
  for (const picker of Object.values(mockPickers)) picker.mockReset();
  useToast.getState().hide();
});

test('photos that are too large stay behind; the others keep their order', async () => {
  const limit = 8 * 1024 * 1024 + NOTES;
  mockPickers.pickImages.mockResolvedValue([
    photo(limit),
    photo(limit + 1),
    photo(null, { mime: 'image/png' }),
    photo(1, { name: 'vitrin.gif', mime: 'image/gif' }),
  ]);
  expect((await choosePhotos('gallery', ROOM))?.map(({ name, mime }) => [name, mime])).toEqual([
    ['foto.jpg', 'image/jpeg'],
    ['foto.png', 'image/png'],
    ['vitrin.gif', 'image/gif'],
  ]);
  expect(mockPickers.pickImages.mock.calls[0][0]).toMatchObject({ limit: 10 });
  expect(notice()).toBe('Fotoğraf çok büyük');

  // Nothing is left to send, and yet the pick is complete.
  mockPickers.pickImages.mockResolvedValue([photo(limit + 1)]);
  expect(await choosePhotos('gallery', ROOM)).toEqual([]);
  mockPickers.pickImages.mockResolvedValue([]);
  expect(await choosePhotos('gallery', ROOM)).toBeNull();
});

test('photos go out without the camera’s notes, or not at all', async () => {
  mockPickers.pickImages.mockResolvedValue([photo(500), photo(700, { mime: 'image/webp' })]);
  expect(await choosePhotos('gallery', ROOM)).toMatchObject([{ size: 400, mime: 'image/jpeg' }]);
  expect(notice()).toBe('Fotoğraf okunamadı');
});

test('a one-time photo is a single one from the gallery, announced first', async () => {
  mockPickers.pickImages.mockImplementation(async ({ limit }) => {
    expect([limit, notice()]).toEqual([1, 'Tek seferlik fotoğraf']);
    return [photo(1)];
  });
  expect(await choosePhotos('once', ROOM)).toMatchObject([{ kind: 'image', view_once: true }]);
});

test('without the camera, or when a picker fails, the user is told why', async () => {
  mockPickers.askCamera.mockResolvedValueOnce(false).mockResolvedValue(true);
  expect(await choosePhotos('camera', ROOM)).toBeNull();
  expect(notice()).toBe('Kamera izni gerekli');
  mockPickers.takePhoto.mockRejectedValue(new Error('Kamera meşgul'));
  expect(await choosePhotos('camera', ROOM)).toBeNull();
  expect(useToast.getState().current).toMatchObject({ title: 'Fotoğraf seçilemedi', body: 'Kamera meşgul' });
});

test('a photo that the phone took away with the app waits in its conversation', async () => {
  mockLeft.photo = photo(500);
  mockPickers.askCamera.mockResolvedValue(true);
  mockPickers.takePhoto.mockResolvedValueOnce(photo(500));
  await choosePhotos('camera', ROOM);
  expect(await photoLeftBehind(ROOM)).toEqual([]);

  // The app ends while the camera is open.
  mockPickers.takePhoto.mockReturnValue(new Promise(() => {}));
  void choosePhotos('camera', ROOM);
  await Promise.resolve();
  expect(await photoLeftBehind(ROOM + 1)).toEqual([]);
  expect(await photoLeftBehind(ROOM)).toMatchObject([{ kind: 'image', uri: 'file:///500', size: 400 }]);
  expect(await photoLeftBehind(ROOM)).toEqual([]);
});

test.each([
  ['the largest', document(10 * 1024 * 1024), undefined],
  ['one byte more', document(10 * 1024 * 1024 + 1), 'Belge çok büyük'],
  ['of unknown size', document(null, { name: 'rapor', mime: 'application/pdf' }), undefined],
  ['another kind', document(1, { name: 'virüs.exe', mime: 'application/x-msdownload' }), 'Belge seçilemedi'],
])('a document: %s', async (_, picked, refusal) => {
  mockPickers.pickDocument.mockResolvedValue(picked);
  mockKeep.mockClear();
  const upload = await chooseDocument();
  if (refusal) expect(upload).toBeNull();
  else expect(upload).toMatchObject({ kind: 'file', uri: 'file:///copy', name: picked.name, mime: 'application/pdf' });
  // One that is not sent may be as large as the phone.
  expect(mockKeep).toHaveBeenCalledTimes(refusal ? 0 : 1);
  expect(notice()).toBe(refusal);
});

test('a voice message is named after what it holds', () => {
  const recording = { uri: 'blob:1', duration_ms: 900 };
  expect(voiceUpload({ ...recording, mime: 'audio/mp4' })).toEqual({
    ...recording,
    kind: 'voice',
    name: 'sesli-mesaj.m4a',
    mime: 'audio/mp4',
  });
  expect(voiceUpload({ ...recording, mime: 'audio/webm' }).name).toBe('sesli-mesaj.webm');
});
