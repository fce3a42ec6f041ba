import { sortEvidence, toPicked } from './evidence';
import { DEFAULT_LIMITS } from './reportRules';

const asset = { uri: 'file:///a/b.PNG?x=1', name: null, mime: null, size: null, width: 1, height: 1 };

test('what the picker leaves out is read from the address', () => {
  expect(toPicked(asset, 2)).toMatchObject({ type: 'image/png', name: expect.stringMatching(/^kanit-\d+-2\.png$/) });
  expect(toPicked({ ...asset, name: 'x.constructor' }, 0).type).toBe('image/jpeg');
});

test('each picture is refused for one reason', () => {
  const of = (size: number | null, mime: string) => toPicked({ ...asset, size, mime }, 0);
  const images = [of(9e6, 'image/heic'), of(10, 'image/heic'), of(null, 'image/JPG')];
  expect(sortEvidence(images, DEFAULT_LIMITS)).toEqual({ good: [images[2]], tooBig: 1, wrongType: 1 });
});
