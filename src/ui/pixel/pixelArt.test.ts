import { POSE_ART, posePaths } from './mascotArt';
import { K, type PixelRect, pat, pathsFromRects, pemmo } from './pixelArt';
import { onDevicePixels } from './pixelEdges';
import { STICKER_KEYS, stickerLabel, stickerPaths, stickerShape } from './stickerArt';

const cell = (x: number, y: number, fill: string, w = 1, h = 1): PixelRect => ({ x, y, w, h, fill });

/** The colour that a reader sees at a cell. */
function colorAt(rects: readonly PixelRect[], x: number, y: number): string | undefined {
  return rects.findLast((r) => x >= r.x && x < r.x + r.w && y >= r.y && y < r.y + r.h)?.fill;
}

describe('paths of a picture', () => {
  test('one path per colour, in reading order, the later rectangle on top', () => {
    const rects = [cell(3, 5, 'blue', 4), cell(0, 0, 'red', 3, 2), cell(1, 1, 'blue'), cell(4, 5, 'red')];
    expect(pathsFromRects(rects, 8)).toEqual([
      { fill: 'red', d: 'M0 0h3v1h-3zM0 1h1v1h-1zM2 1h1v1h-1zM4 5h1v1h-1z' },
      { fill: 'blue', d: 'M1 1h1v1h-1zM3 5h1v1h-1zM5 5h2v1h-2z' },
    ]);
  });

  test('cells outside the grid are dropped', () => {
    const rects = [cell(-2, 3, 'red', 3), cell(3, -1, 'red', 4, 2), cell(9, 9, 'red'), cell(1, 1, 'red', 0, 2)];
    expect(pathsFromRects(rects, 4)).toEqual([{ fill: 'red', d: 'M3 0h1v1h-1zM0 3h1v1h-1z' }]);
    expect(pathsFromRects([], 4)).toEqual([]);
  });

  test('a single part of a cell keeps every rectangle as it is', () => {
    const rects = [cell(1.5, 2, 'red', 3, 2), cell(0, 0, 'red'), cell(0, 0, 'blue'), cell(0, 0, 'red')];
    expect(pathsFromRects(rects, 4)).toEqual([
      { fill: 'red', d: 'M1.5 2h3v2h-3zM0 0h1v1h-1z' },
      { fill: 'blue', d: 'M0 0h1v1h-1z' },
      { fill: 'red', d: 'M0 0h1v1h-1z' },
    ]);
  });

  test('on a phone every edge lands on a whole device pixel, without gaps', () => {
    const scale = 393 / 32;
    const snapped = onDevicePixels('M3 5h4v1h-4zM7 5h1v1h-1z', scale);
    const [left, top, width, height, next] = [...snapped.matchAll(/[M h v](\d[\d.]*)/g)].map(
      (m) => Number(m[1]) * scale,
    );
    expect([left, top, width, height]).toEqual([37, 61, 49, 13].map((pixels) => expect.closeTo(pixels, 6)));
    expect(next).toBeCloseTo(86, 6);
  });
});

test('a pattern takes its colours from the map, the palette or the character', () => {
  const rects: PixelRect[] = [];
  pat(rects, 2, 3, ['..YY Y', 'q', 'WW'], { W: '#123456' });
  expect(rects).toEqual([cell(4, 3, K.Y, 2), cell(7, 3, K.Y), cell(2, 4, 'q'), cell(2, 5, '#123456', 2)]);
});

describe('the mascot', () => {
  test('the happy layer is 58 rectangles in 9 colours, up to both edges', () => {
    expect(POSE_ART.happy).toHaveLength(58);
    expect(posePaths('happy')).toHaveLength(9);
    expect(colorAt(POSE_ART.happy, 0, 8)).toBe(K.line);
    expect(colorAt(POSE_ART.happy, 21, 8)).toBe(K.line);
  });

  test('eyes in love leave no cheeks, and an unknown face is the neutral one', () => {
    const draw = (face: string) => {
      const rects: PixelRect[] = [];
      pemmo(rects, 0, 0, face);
      return rects;
    };
    expect([colorAt(draw('love'), 4, 8), colorAt(draw('love'), 11, 8)]).toEqual([K.rice, K.rice]);
    expect([colorAt(draw('happy'), 4, 8), colorAt(draw('happy'), 11, 8)]).toEqual([K.cheek, K.cheek]);
    expect(draw('constructor')).toEqual(draw('neutral'));
  });
});

describe('stickers', () => {
  test('captions fit their plate', () => {
    const lengths = STICKER_KEYS.map((key) => [key, stickerShape(key)?.caption?.length]);
    expect(Object.fromEntries(lengths)).toEqual({
      merhaba: expect.closeTo(19.6),
      tesekkurler: 24,
      tamam: expect.closeTo(12.25),
      kalp: undefined,
      guluyor: undefined,
      agliyor: undefined,
      saskin: undefined,
      uyku: undefined,
      kutlama: 24,
      kahve: 24,
      acil: expect.closeTo(12.25),
      geliyorum: expect.closeTo(22.05),
      'siparis-hazir': 24,
      'stok-bitti': 24,
      hesap: expect.closeTo(14.7),
      afiyet: 24,
    });
  });

  test.each(STICKER_KEYS)('%s stays inside its picture and costs at most a dozen paths', (key) => {
    const { rects } = stickerShape(key)!;
    expect(rects.filter((r) => r.x < 0 || r.y < 0 || r.x + r.w > 32 || r.y + r.h > 32)).toEqual([]);
    expect(rects.filter((r) => !/^(#[0-9a-f]{6}|rgba\(0,0,0,0\.35\))$/.test(r.fill))).toEqual([]);
    expect(stickerPaths(key)!.length).toBeLessThanOrEqual(12);
    expect(stickerPaths(key)).toBe(stickerPaths(key));
  });

  test.each(['', 'pizza', 'constructor', '__proto__'])('a message that names "%s" draws nothing', (key) => {
    expect([stickerShape(key), stickerPaths(key), stickerLabel(key)]).toEqual([null, null, key]);
  });
});
