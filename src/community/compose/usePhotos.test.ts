/*
 * Tests how picked photos enter the list: what is told about refused ones, and which photo is
 * selected when new ones arrive late. The picker, the cleaning step and the limits are mocked,
 * while the rules of the list itself run for real.
 */
import { act, renderHook } from '@testing-library/react';
import type { PickedImage } from '@/platform/pickers';
import { actionSheet } from '@/ui/actionSheets';
import { type Photos, usePhotos } from './usePhotos';

/**
 * A square photo, by default well above the smallest side of 200 that the mocked limits allow.
 */
const image = (uri: string, mime: string, side = 900): PickedImage => ({
  uri,
  name: uri,
  mime,
  width: side,
  height: side,
  size: 9,
});

const mockPick = jest.fn();
// The arrow function looks mockPick up at the time of the call, since jest moves this mock above
// the declaration.
jest.mock('@/platform/pickers', () => ({ pickImages: () => mockPick() }));
jest.mock('@/platform/photoFile', () => ({ cleanPhoto: async (photo: unknown) => photo }));
jest.mock('../core/communityQueries', () => ({
  useLimits: () => ({ photos_max: 10, photo_mb: 15, photo_min_side: 200, alt_max: 300 }),
}));

test('of several refused photos each reason is told', async () => {
  const show = jest.spyOn(actionSheet, 'show').mockImplementation();
  // Of the three, the GIF has a wrong type and the second is too small with 90 against 200, so one
  // photo remains and the title counts two.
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

// Each row gives what happens during the wait and the index selected afterwards: 1 is the late
// photo, 0 the one that was there.
test.each<[string, (photos: Photos) => void, number]>([
  ['from nobody who only waits', () => {}, 1],
  ['not from whoever describes another one', ({ photos, describe }) => describe(photos[0]!.key, 'Kedi'), 0],
  ['not from whoever is about to', ({ select }) => select(0), 0],
])('photos that are ready late take the selection %s', async (_, work, selected) => {
  const { result } = renderHook(() => usePhotos(jest.fn()));
  mockPick.mockResolvedValue([image('a.jpg', 'image/jpeg')]);
  await act(async () => result.current.pickLibrary());
  // Set by the promise below, so that the test decides when the picker answers.
  let finish = (_chosen: PickedImage[]) => {};
  mockPick.mockReturnValue(
    new Promise((resolve) => {
      finish = resolve;
    }),
  );
  act(() => result.current.pickLibrary());
  // Falls between the start of the pick and its answer, the time in which the list may change.
  act(() => work(result.current));
  await act(async () => finish([image('b.jpg', 'image/jpeg')]));
  expect(result.current).toMatchObject({ selected, photos: [{}, {}] });
});
