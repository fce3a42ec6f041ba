import { crc32, deflateSync } from 'node:zlib';

type Colour = [number, number, number];

function fromHue(hue: number, saturation: number, lightness: number): Colour {
  const spread = saturation * Math.min(lightness, 1 - lightness);
  const channel = (offset: number) => {
    const at = (offset + hue / 30) % 12;
    return Math.round(255 * (lightness - spread * Math.max(-1, Math.min(at - 3, 9 - at, 1))));
  };
  return [channel(0), channel(8), channel(4)];
}

/** From blue over violet and red to orange. */
const hueOf = (seed: number) => (190 + ((seed * 47) % 200)) % 360;

/** The colour that a picture's place has until it is loaded. */
export const groundColour = (seed: number): string =>
  `#${fromHue(hueOf(seed), 0.35, 0.4)
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('')}`;

const SKY = 0;
const SUN = 64;
const HILLS = 65;
const STEPS = 63;

/** The sky's steps, the sun, and the steps of two rows of hills. */
function palette(seed: number): Uint8Array {
  const hue = hueOf(seed);
  const colours = new Uint8Array(256 * 3);
  for (let step = 0; step <= STEPS; step++) {
    const light = step / STEPS;
    colours.set(fromHue((hue + light * 40) % 360, 0.55, 0.3 + light * 0.45), (SKY + step) * 3);
    colours.set(fromHue((hue + 160) % 360, 0.3, 0.42 - light * 0.15), (HILLS + step) * 3);
    colours.set(fromHue((hue + 190) % 360, 0.35, 0.28 - light * 0.15), (HILLS + STEPS + 1 + step) * 3);
  }
  colours.set([255, 240, 205], SUN * 3);
  return colours;
}

/** A landscape of its own for each seed, as rows of palette entries. */
function landscape(seed: number, width: number, height: number): Uint8Array {
  const rows = new Uint8Array((width + 1) * height);
  const sun = { x: width * (0.2 + ((seed * 0.37) % 0.6)), y: height * 0.32, r: Math.min(width, height) * 0.11 };
  for (let x = 0; x < width; x++) {
    const wave = (x / width) * 6 + seed;
    const far = height * (0.6 + 0.08 * Math.sin(wave));
    const near = height * (0.78 + 0.06 * Math.sin(wave * 1.7 + 2));
    for (let y = 0; y < height; y++) {
      const step = Math.floor((y / height) * STEPS);
      const isSun = (x - sun.x) ** 2 + (y - sun.y) ** 2 < sun.r ** 2;
      const colour = y > near ? HILLS + STEPS + 1 + step : y > far ? HILLS + step : isSun ? SUN : SKY + step;
      // Each row begins with a byte for its filter, which stays 0.
      rows[y * (width + 1) + 1 + x] = colour;
    }
  }
  return rows;
}

function chunk(name: string, data: Uint8Array): Buffer {
  const body = Buffer.concat([Buffer.from(name), data]);
  const frame = Buffer.alloc(body.length + 8);
  frame.writeUInt32BE(data.length);
  body.copy(frame, 4);
  frame.writeUInt32BE(crc32(body), body.length + 4);
  return frame;
}

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const drawn = new Map<string, Uint8Array>();

/** A PNG file, the same one whenever it is asked for. */
export function drawPicture(seed: number, width: number, height: number): Uint8Array {
  const key = `${seed} ${width} ${height}`;
  const known = drawn.get(key);
  if (known) return known;
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  head.set([8, 3], 8);
  const picture = Buffer.concat([
    SIGNATURE,
    chunk('IHDR', head),
    chunk('PLTE', palette(seed)),
    chunk('IDAT', deflateSync(landscape(seed, width, height), { level: 1 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
  drawn.set(key, picture);
  return picture;
}

/** Pixels of an uploaded PNG or JPEG file; 0 when they cannot be read. */
export function pictureSize(bytes: Uint8Array): { width: number; height: number } {
  const data = Buffer.from(bytes);
  if (data.subarray(0, 8).equals(SIGNATURE)) return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) };
  for (let at = 2; at + 9 < data.length && data[at] === 0xff; at += 2 + data.readUInt16BE(at + 2)) {
    const marker = data[at + 1]!;
    // The frame's header; the other markers of this range hold tables.
    if (marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker))
      return { width: data.readUInt16BE(at + 7), height: data.readUInt16BE(at + 5) };
  }
  return { width: 0, height: 0 };
}
