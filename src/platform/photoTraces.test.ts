/*
 * Builds tiny JPEG and PNG files byte by byte and runs them through `withoutTraces`. Helpers
 * assemble segments and chunks with just enough structure for the walk over the file; the picture
 * content is dummy numbers. Expected results are composed from the same pieces, so a wrongly
 * dropped, altered or reordered byte fails the comparison.
 */
import { withoutTraces } from './photoTraces';

const text = (letters: string) => [...letters].map((letter) => letter.charCodeAt(0));
/**
 * The length counts its own two bytes but not the marker, so two content bytes give 4. Its high
 * byte is fixed at 0, which limits content to 253 bytes.
 */
const segment = (marker: number, ...content: number[]) => [0xff, marker, 0, content.length + 2, ...content];

/** A camera's notes: how the picture is turned, and where it was taken. */
const cameraNotes = (orientation: number) =>
  segment(
    0xe1,
    ...text('Exif\0\0II'),
    ...[42, 0, 8, 0, 0, 0, 2, 0],
    ...[0x12, 1, 3, 0, 1, 0, 0, 0, orientation, 0, 0, 0],
    ...[0x25, 0x88, 4, 0, 1, 0, 0, 0, 38, 0, 0, 0],
    ...[0, 0, 0, 0],
    ...text('GPS 40.98 29.02'),
  );
const colours = segment(0xe2, ...text('ICC_PROFILE\0'), 1, 1);
const tables = segment(0xdb, 7, 7);
/**
 * Neither 0xff 0 nor 0xff 0xd0 ends the pixels; stopping at either would lose the 7.
 */
const pixels = [...segment(0xda, 1), 5, 0xff, 0, 6, 0xff, 0xd0, 7];
const END = [0xff, 0xd9];

const jpeg = (...parts: number[][]) => Uint8Array.from([0xff, 0xd8, ...parts.flat()]);

test('a JPEG photo keeps its pixels, colours and turn, and loses place, device and what hangs behind it', () => {
  const photo = jpeg(
    cameraNotes(6),
    segment(0xe1, ...text('http://ns.adobe.com/xap/1.0/ GPS')),
    colours,
    segment(0xe2, ...text('MPF GPS')),
    segment(0xfe, ...text('Telefon X')),
    tables,
    pixels,
    END,
    text('film GPS'),
  );
  const plain = withoutTraces(photo)!;
  expect(plain.type).toBe('image/jpeg');
  // The rewritten turn fills 36 bytes after the two opening ones: a two-byte marker plus the
  // stated length of 34.
  const turn = [...plain.bytes.subarray(2, 38)];
  expect(turn.slice(0, 4)).toEqual([0xff, 0xe1, 0, 34]);
  expect(turn.slice(-8, -4)).toEqual([0, 6, 0, 0]);
  expect([...plain.bytes.subarray(38)]).toEqual([...colours, ...tables, ...pixels, ...END]);
  // What is clean stays as it is.
  expect(withoutTraces(plain.bytes)).toEqual(plain);
  const upright = withoutTraces(jpeg(cameraNotes(1), tables, pixels, END))!;
  expect(upright.bytes).toEqual(jpeg(tables, pixels, END));
});

test('a PNG file loses its notes, and other files are not taken for photos', () => {
  // The last four bytes stand where the checksum belongs; they are copied along, not verified.
  const chunk = (name: string, ...content: number[]) => [
    0,
    0,
    0,
    content.length,
    ...text(name),
    ...content,
    1,
    2,
    3,
    4,
  ];
  const head = text('\x89PNG\r\n\x1a\n');
  const file = [...head, ...chunk('IHDR', 1), ...chunk('eXIf', ...text('GPS')), ...chunk('IDAT', 9), ...chunk('IEND')];
  expect(withoutTraces(Uint8Array.from(file))).toEqual({
    type: 'image/png',
    bytes: Uint8Array.from([...head, ...chunk('IHDR', 1), ...chunk('IDAT', 9), ...chunk('IEND')]),
  });
  expect(withoutTraces(Uint8Array.from(text('RIFF1234WEBP')))).toBeNull();
});
