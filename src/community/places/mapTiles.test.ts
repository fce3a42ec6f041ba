/*
 * Pins down the tile arithmetic and the filling of address templates with known results.
 */
import { mapTiles, tileAddress } from './mapTiles';

test('the place is in the middle of the nine tiles', () => {
  const tiles = mapTiles({ lat: 41.0082, lng: 28.9784, zoom: 16, width: 360, height: 190 });
  expect(tiles).toHaveLength(9);
  // Index 4 is the middle of three rows of three. The x position is about 38043.357, so the tile
  // begins 0.357 × 256 ≈ 91.3 left of the centre: 180 - 91.3 = 88.7.
  const { x, y, left, top } = tiles[4]!;
  expect([x, y]).toEqual([38043, 24569]);
  expect([left, top].map((at) => at.toFixed(1))).toEqual(['88.7', '50.5']);
  expect(tiles[0]).toMatchObject({ x: 38042, y: 24568 });
  // Here the position falls exactly on a tile corner, so the middle tile starts at the centre of
  // the view.
  expect(mapTiles({ lat: 0, lng: 0, zoom: 1, width: 256, height: 256 })[4]).toEqual({
    x: 1,
    y: 1,
    left: 128,
    top: 128,
  });
});

test('a tile has the address that the template says', () => {
  const tile = { x: 5, y: 0, left: 0, top: 0 };
  expect(tileAddress('//{s}.harita/{z}/{x}/{y}{r}.png', 3, tile)).toBe('//a.harita/3/5/0.png');
  expect(tileAddress('', 3, tile)).toMatch(/^https:.*\/3\/5\/0\.png$/);
});
