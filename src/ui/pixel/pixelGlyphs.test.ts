import { pixelPath } from './pixelGlyphs';

/** The drawn text, row by row. */
function drawn(text: string): string[] {
  const { d, w } = pixelPath(text);
  const rows = Array.from({ length: 9 }, () => new Array<string>(w).fill('.'));
  for (const [, x, y] of d.matchAll(/M(\d+) (\d+)h1v1h-1z/g)) rows[Number(y)]![Number(x)] = '#';
  return rows.map((row) => row.join(''));
}

test('every character takes six units, the last one five', () => {
  expect(pixelPath('')).toEqual({ d: '', w: 0 });
  expect(pixelPath('A B').w).toBe(17);
  expect(pixelPath('YÜKLENİYOR').w).toBe(59);
});

test('Turkish capitals carry their marks above and below', () => {
  expect(drawn('ı1')).toEqual([
    '...........',
    '.###....#..',
    '..#....##..',
    '..#.....#..',
    '..#.....#..',
    '..#.....#..',
    '..#.....#..',
    '.###...###.',
    '...........',
  ]);
  expect(drawn('i')).toEqual(['..#..', ...drawn('ı').slice(1)]);
  expect(drawn('ş')).toEqual([...drawn('S').slice(0, 8), '..#..']);
  expect(drawn('ğ')[0]).toBe('.###.');
});

test.each(['q', ',', 'é', 'ß', '🙂'])('%s is drawn as a question mark', (character) => {
  expect(pixelPath(character)).toEqual(pixelPath('?'));
});
