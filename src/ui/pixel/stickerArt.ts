import {
  type ColorMap,
  type FillPath,
  K,
  MAP_MITTEN,
  MITTEN,
  type PixelRect,
  pat,
  pathsFromRects,
  pemmo,
  rect,
  SMALL_HEART,
  SPARK,
} from './pixelArt';

export const STICKER_GRID = 32;

export interface StickerCaption {
  text: string;
  /** The width in cells into which the text is fitted. */
  length: number;
}

export interface StickerArt {
  rects: PixelRect[];
  caption?: StickerCaption;
}

interface StickerEntry {
  label: string;
  draw(rects: PixelRect[]): StickerCaption | undefined;
}

function plate(rects: PixelRect[], text: string, frame: string = K.line, inside: string = K.nori): StickerCaption {
  rect(rects, 2, 23, 28, 7, frame);
  rect(rects, 3, 24, 26, 5, inside);
  return { text, length: Math.min(24, 2.45 * [...text].length) };
}

const BIG_HEART = ['.HH.HH.', 'HhHHHHH', 'HHHHHHH', '.HHHHH.', '..HHH..', '...H...'];
const TINY_HEART = ['H.H', 'HHH', '.H.'];
const TINY_PALE_HEART = ['h.h', 'hhh', '.h.'];
const WAVE = ['Y.', '.Y', '.Y', 'Y.'];
const DROP_LEFT = ['.T', 'TT', 'TT'];
const DROP_RIGHT = ['T.', 'TT', 'TT'];
const CROSS = ['Y.Y', '.Y.', 'Y.Y'];
const ALARM_MARK = ['YY', 'YY', 'YY', '..', 'YY'];

const THUMB_UP = ['.LLL..', '.LRL..', '.LRLL.', 'LRRRRL', 'LRRRLL', 'LRRRRL', 'LRRRLL', '.LLLL.'];

const PARTY_HAT = ['...Y...', '...P...', '..PBP..', '.BPBPB.', 'PBPBPBP'];

const STEAM = ['.S.S.', 'S.S..', '.S.S.'];
const MUG = ['OOOOOOO..', 'OCCCCCOOO', 'OWWWWWO.O', 'OWWWWWO.O', 'OWWWWWOOO', 'OWWWWWO..', '.OOOOO...'];
const PORCELAIN: ColorMap = { W: '#f8fafc' };

const SIREN = ['Y.......Y', '.Y.HHH.Y.', '...hHH...', 'Y..HHH..Y', '..GGGGG..'];

const CLOCHE = ['...DD...', '..YYYY..', '.YyyYYY.', 'YYyYYYYY', 'YYYYYYYY', 'DDDDDDDD', '.GGGGGG.'];

const EMPTY_BOX = ['k......k', 'kk....kk', 'bKKKKKKb', 'bkkkkkkb', 'bkkkkkkb', 'bkkkkkkb', 'bbbbbbbb'];
const ZERO = ['.g.', 'g.g', 'g.g', '.g.'];

const RECEIPT = ['WWWWWW', 'WLLLLW', 'WWWWWW', 'WLLLWW', 'WWWWWW', 'WLLLLW', 'WWWWWW', 'W.W.W.'];
const QUESTION_MARK = ['.YY.', 'Y..Y', '..Y.', '.Y..', '....', '.Y..'];

const BITE = [
  '.....c.c',
  '....c.c.',
  '...c.c..',
  '..c.c...',
  '.c.c....',
  'NNNN....',
  'NNNN....',
  'RRRR....',
  'EEEE....',
];

const STICKERS: Readonly<Record<string, StickerEntry>> = {
  merhaba: {
    label: 'Merhaba!',
    draw(rects) {
      pemmo(rects, 6, 5, 'happy');
      pat(rects, 21, 6, MITTEN, MAP_MITTEN);
      rect(rects, 20, 13, 1, 2, K.line);
      pat(rects, 26, 4, WAVE);
      pat(rects, 28, 6, WAVE);
      return plate(rects, 'Merhaba!');
    },
  },
  tesekkurler: {
    label: 'Teşekkürler',
    draw(rects) {
      pemmo(rects, 8, 5, 'happy');
      pat(rects, 23, 3, SMALL_HEART);
      pat(rects, 4, 4, SPARK);
      pat(rects, 25, 12, SPARK);
      rect(rects, 3, 14, 1, 1, K.Y);
      return plate(rects, 'Teşekkürler');
    },
  },
  tamam: {
    label: 'Tamam 👍',
    draw(rects) {
      pemmo(rects, 5, 5, 'wink');
      pat(rects, 21, 8, THUMB_UP, MAP_MITTEN);
      pat(rects, 27, 5, SPARK);
      return plate(rects, 'Tamam');
    },
  },
  kalp: {
    label: 'Kalp',
    draw(rects) {
      pemmo(rects, 6, 10, 'love');
      pat(rects, 21, 3, BIG_HEART);
      pat(rects, 4, 4, SMALL_HEART);
      pat(rects, 26, 13, TINY_HEART);
      pat(rects, 14, 4, TINY_PALE_HEART);
      return undefined;
    },
  },
  guluyor: {
    label: 'Gülüyor',
    draw(rects) {
      pemmo(rects, 8, 10, 'laugh');
      pat(rects, 5, 15, DROP_LEFT);
      pat(rects, 25, 15, DROP_RIGHT);
      rect(rects, 3, 19, 1, 1, K.T);
      rect(rects, 28, 19, 1, 1, K.T);
      pat(rects, 4, 5, CROSS);
      pat(rects, 25, 5, CROSS);
      return undefined;
    },
  },
  agliyor: {
    label: 'Ağlıyor',
    draw(rects) {
      pemmo(rects, 8, 8, 'sad');
      rect(rects, 13, 18, 1, 4, K.T);
      rect(rects, 18, 18, 1, 4, K.T);
      rect(rects, 9, 24, 14, 1, K.T);
      rect(rects, 6, 25, 20, 1, '#3b82f6');
      pat(rects, 5, 12, DROP_LEFT);
      pat(rects, 26, 12, DROP_RIGHT);
      return undefined;
    },
  },
  saskin: {
    label: 'Şaşkın',
    draw(rects) {
      pemmo(rects, 6, 10, 'surprised');
      pat(rects, 23, 3, ['YY', 'YY', 'YY', 'YY', '..', 'YY']);
      pat(rects, 27, 6, ['Y', 'Y', 'Y', '.', 'Y']);
      pat(rects, 3, 6, ['.g.', 'g.g', '.g.']);
      return undefined;
    },
  },
  uyku: {
    label: 'Uyku',
    draw(rects) {
      pemmo(rects, 6, 11, 'sleep');
      pat(rects, 21, 2, ['ZZZZZ', '...Z.', '..Z..', '.Z...', 'ZZZZZ']);
      pat(rects, 25, 9, ['zzz', '..z', '.z.', 'z..', 'zzz'], { z: '#bfdbfe' });
      rect(rects, 19, 10, 2, 2, '#dbeafe');
      return undefined;
    },
  },
  kutlama: {
    label: 'Tebrikler!',
    draw(rects) {
      pemmo(rects, 8, 5, 'happy');
      pat(rects, 13, 1, PARTY_HAT);
      rect(rects, 3, 3, 1, 1, K.P);
      rect(rects, 6, 9, 1, 1, K.Y);
      rect(rects, 26, 4, 1, 1, K.B);
      rect(rects, 28, 10, 1, 1, K.P);
      rect(rects, 4, 15, 1, 1, K.V);
      rect(rects, 26, 16, 1, 1, K.Y);
      rect(rects, 24, 1, 1, 1, K.V);
      rect(rects, 2, 11, 1, 1, K.B);
      return plate(rects, 'Tebrikler!');
    },
  },
  kahve: {
    label: 'Kahve molası',
    draw(rects) {
      pemmo(rects, 4, 5, 'blink');
      pat(rects, 21, 5, STEAM);
      pat(rects, 20, 9, MUG, PORCELAIN);
      return plate(rects, 'Kahve molası');
    },
  },
  acil: {
    label: 'ACİL!',
    draw(rects) {
      pemmo(rects, 8, 5, 'worried');
      pat(rects, 12, 0, SIREN, { h: '#fecaca' });
      pat(rects, 3, 8, ALARM_MARK);
      pat(rects, 27, 8, ALARM_MARK);
      return plate(rects, 'ACİL!', K.cheek, '#b91c1c');
    },
  },
  geliyorum: {
    label: 'Geliyorum',
    draw(rects) {
      pemmo(rects, 12, 5, 'grin');
      rect(rects, 1, 9, 8, 1, K.g);
      rect(rects, 3, 12, 7, 1, K.g);
      rect(rects, 0, 15, 8, 1, K.g);
      pat(rects, 6, 19, ['.gg', 'ggg']);
      pat(rects, 2, 18, ['g.', 'gg']);
      return plate(rects, 'Geliyorum');
    },
  },
  'siparis-hazir': {
    label: 'Sipariş hazır',
    draw(rects) {
      pemmo(rects, 4, 5, 'happy');
      pat(rects, 20, 8, CLOCHE, { D: K.b });
      rect(rects, 19, 5, 1, 1, K.Y);
      pat(rects, 27, 4, ['.Y', 'Y.']);
      rect(rects, 29, 7, 1, 1, K.Y);
      return plate(rects, 'Sipariş hazır');
    },
  },
  'stok-bitti': {
    label: 'Stok bitti',
    draw(rects) {
      pemmo(rects, 4, 5, 'dizzy');
      pat(rects, 20, 8, EMPTY_BOX);
      pat(rects, 25, 3, ZERO);
      return plate(rects, 'Stok bitti');
    },
  },
  hesap: {
    label: 'Hesap?',
    draw(rects) {
      pemmo(rects, 4, 5, 'peek');
      pat(rects, 21, 6, RECEIPT, PORCELAIN);
      pat(rects, 27, 2, QUESTION_MARK);
      return plate(rects, 'Hesap?');
    },
  },
  afiyet: {
    label: 'Afiyet olsun',
    draw(rects) {
      pemmo(rects, 4, 5, 'eat');
      pat(rects, 20, 5, BITE);
      pat(rects, 27, 13, SPARK);
      return plate(rects, 'Afiyet olsun');
    },
  },
};

/** The stickers that the app can draw, in the order of the picker. */
export const STICKER_KEYS: readonly string[] = Object.keys(STICKERS);

// Keys come from messages of others, so inherited object properties must not match.
const entryOf = (key: string) => (Object.hasOwn(STICKERS, key) ? STICKERS[key] : undefined);

const shapes = new Map<string, StickerArt>();
const paths = new Map<string, FillPath[]>();

export function stickerLabel(key: string): string {
  return entryOf(key)?.label ?? key;
}

export function stickerShape(key: string): StickerArt | null {
  const entry = entryOf(key);
  if (!entry) return null;
  let art = shapes.get(key);
  if (!art) {
    const rects: PixelRect[] = [];
    const caption = entry.draw(rects);
    art = caption ? { rects, caption } : { rects };
    shapes.set(key, art);
  }
  return art;
}

export function stickerPaths(key: string): FillPath[] | null {
  const known = paths.get(key);
  if (known) return known;
  const art = stickerShape(key);
  if (!art) return null;
  const made = pathsFromRects(art.rects, STICKER_GRID);
  paths.set(key, made);
  return made;
}
