import { act, renderHook } from '@testing-library/react';
import type { PickedImage } from '@/platform/pickers';
import { actionSheet } from '@/ui/actionSheets';
import { usePhotos } from './usePhotos';

const image = (uri: string, mime: string, side = 900): PickedImage => ({
  uri,
  name: uri,
  mime,
  width: side,
  height: side,
  size: 9,
});

const mockPick = jest.fn();
jest.mock('@/platform/pickers', () => ({ pickImages: () => mockPick() }));
jest.mock('@/platform/photoFile', () => ({ cleanPhoto: async (photo: unknown) => photo }));
jest.mock('../core/communityQueries', () => ({
  useLimits: () => ({ photos_max: 10, photo_mb: 15, photo_min_side: 200, alt_max: 300 }),
}));

test('of several refused photos each reason is told', async () => {
  const show = jest.spyOn(actionSheet, 'show').mockImplementation();
  mockPick.mockResolvedValue([
    image('a.gif', 'image/gif'),
    image('b.jpg', 'image/jpeg', 90),
    image('c.jpg', 'image/jpeg'),
  ]);
  const { result } = renderHook(() => usePhotos(jest.fn()));
  await act(async () => result.current.pickLibrary());
  expect(result.current.photos).toHaveLength(1);
  expect(show.mock.calls[0]![0]).toMatchObject({
    title: '2 fotoğraf eklenemedi',
    message: expect.stringMatching(/JPG, PNG ya da WEBP.*\n.*çok küçük/),
  });
});
