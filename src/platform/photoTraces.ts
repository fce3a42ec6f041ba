/** What remains of a photo file once everything is gone that tells where, when and with what it was taken. */
export interface PlainPhoto {
  bytes: Uint8Array<ArrayBuffer>;
  type: 'image/jpeg' | 'image/png';
}

const APP0 = 0xe0;
const APP1 = 0xe1;
const APP2 = 0xe2;
const APP14 = 0xee;
const APP15 = 0xef;
const COMMENT = 0xfe;
const START_OF_SCAN = 0xda;
const END = 0xd9;

const ORIENTATION = 0x0112;

const startsWith = (bytes: Uint8Array, text: string, at = 0): boolean =>
  [...text].every((letter, index) => bytes[at + index] === letter.charCodeAt(0));

function joined(parts: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}

/** How the picture is to be turned, 1 to 8, from the segment that also holds its place. */
function orientationOf(segment: Uint8Array): number {
  const tiff = 10;
  if (!startsWith(segment, 'Exif\0\0', 4) || segment.length < tiff + 8) return 1;
  const view = new DataView(segment.buffer, segment.byteOffset + tiff, segment.length - tiff);
  const little = startsWith(segment, 'II', tiff);
  const list = view.getUint32(4, little);
  if (list + 2 > view.byteLength) return 1;
  const count = view.getUint16(list, little);
  for (let entry = list + 2; entry < list + 2 + count * 12 && entry + 10 <= view.byteLength; entry += 12)
    if (view.getUint16(entry, little) === ORIENTATION) return view.getUint16(entry + 8, little);
  return 1;
}

/** A segment that says how the picture is to be turned, and nothing else. */
const turned = (orientation: number): Uint8Array =>
  Uint8Array.from([
    ...[0xff, APP1, 0, 34, 0x45, 0x78, 0x69, 0x66, 0, 0],
    ...[0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1],
    ...[ORIENTATION >> 8, ORIENTATION & 255, 0, 3, 0, 0, 0, 1, 0, orientation, 0, 0],
    ...[0, 0, 0, 0],
  ]);

/** Colours are read with the help of these; all other notes go. */
function isNeeded(marker: number, segment: Uint8Array): boolean {
  if (marker === APP2) return startsWith(segment, 'ICC_PROFILE', 4);
  if (marker === APP0 || marker === APP14) return true;
  return marker !== COMMENT && !(marker > APP0 && marker <= APP15);
}

/** Where the next marker stands after the pixels that begin at `from`. */
function endOfPixels(bytes: Uint8Array, from: number): number {
  for (let at = bytes.indexOf(0xff, from); at !== -1; at = bytes.indexOf(0xff, at + 1)) {
    const next = bytes[at + 1] ?? 0;
    const isPixel = next === 0 || next === 0xff || (next >= 0xd0 && next <= 0xd7);
    if (!isPixel) return at;
  }
  return bytes.length;
}

function plainJpeg(bytes: Uint8Array): Uint8Array<ArrayBuffer> | null {
  const parts: Uint8Array[] = [];
  let orientation = 1;
  let at = 2;
  // Phones hang films and further pictures behind the end; they go, too.
  while (at + 4 <= bytes.length && bytes[at + 1] !== END) {
    const marker = bytes[at + 1]!;
    if (bytes[at] !== 0xff) return null;
    const end = at + 2 + ((bytes[at + 2]! << 8) | bytes[at + 3]!);
    const segment = bytes.subarray(at, end);
    if (marker === APP1 && orientation === 1) orientation = orientationOf(segment);
    if (isNeeded(marker, segment)) parts.push(segment);
    at = end;
    if (marker !== START_OF_SCAN) continue;
    at = endOfPixels(bytes, end);
    parts.push(bytes.subarray(end, at));
  }
  const isTurned = orientation > 1 && orientation <= 8;
  return joined([
    Uint8Array.of(0xff, 0xd8),
    ...(isTurned ? [turned(orientation)] : []),
    ...parts,
    Uint8Array.of(0xff, END),
  ]);
}

const PNG_NOTES = ['tEXt', 'zTXt', 'iTXt', 'eXIf', 'tIME'];

function plainPng(bytes: Uint8Array): Uint8Array<ArrayBuffer> {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  const parts = [bytes.subarray(0, 8)];
  let at = 8;
  while (at + 12 <= bytes.length) {
    const end = at + 12 + view.getUint32(at);
    if (!PNG_NOTES.some((name) => startsWith(bytes, name, at + 4))) parts.push(bytes.subarray(at, end));
    const isLast = startsWith(bytes, 'IEND', at + 4);
    at = end;
    if (isLast) break;
  }
  return joined(parts);
}

/** Takes place, time and device out of a JPEG or PNG file. Null for every other file. */
export function withoutTraces(bytes: Uint8Array): PlainPhoto | null {
  if (startsWith(bytes, '\x89PNG\r\n\x1a\n')) return { bytes: plainPng(bytes), type: 'image/png' };
  const jpeg = bytes[0] === 0xff && bytes[1] === 0xd8 ? plainJpeg(bytes) : null;
  return jpeg && { bytes: jpeg, type: 'image/jpeg' };
}
