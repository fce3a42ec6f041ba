import {
  type ColorMap,
  type Face,
  type FillPath,
  K,
  MAP_MITTEN,
  MITTEN,
  type PixelRect,
  pat,
  pathsFromRects,
  pemmo,
  SPARK,
} from './pixelArt';

export const MASCOT_GRID = 22;

/** The mascot's layers, from back to front. "blink" is part of the pose "idle". */
export const MASCOT_POSES = ['idle', 'blink', 'cover', 'peek', 'sad', 'happy'] as const;

export type MascotLayer = (typeof MASCOT_POSES)[number];
export type MascotPose = Exclude<MascotLayer, 'blink'>;

export const PEMMO_LABEL: Record<MascotPose, string> = {
  idle: 'Pemmo-san',
  cover: 'Pemmo-san gözlerini kapattı',
  peek: 'Pemmo-san parmaklarının arasından bakıyor',
  sad: 'Pemmo-san üzgün',
  happy: 'Pemmo-san seviniyor',
};

const HAND = ['.LLL.', 'LRyRL', '.LLL.'];
const MAP_HAND: ColorMap = { L: K.b, R: K.Y, y: K.y };
const LEFT_ARM = ['L.', '.L'];
const RIGHT_ARM = ['.L', 'L.'];

function layer(face: Face, more?: (rects: PixelRect[]) => void): PixelRect[] {
  const rects: PixelRect[] = [];
  pemmo(rects, 3, 4, face);
  more?.(rects);
  return rects;
}

export const POSE_ART: Record<MascotLayer, PixelRect[]> = {
  idle: layer('neutral'),
  blink: layer('blink'),
  cover: layer('happy', (rects) => {
    pat(rects, 6, 9, HAND, MAP_HAND);
    pat(rects, 11, 9, HAND, MAP_HAND);
    pat(rects, 5, 12, LEFT_ARM, MAP_HAND);
    pat(rects, 15, 12, RIGHT_ARM, MAP_HAND);
  }),
  peek: layer('peek', (rects) => {
    pat(rects, 6, 9, HAND, MAP_HAND);
    pat(rects, 11, 12, HAND, MAP_HAND);
    pat(rects, 5, 12, LEFT_ARM, MAP_HAND);
    pat(rects, 15, 15, RIGHT_ARM, MAP_HAND);
  }),
  sad: layer('sad', (rects) => pat(rects, 17, 4, ['.T', 'TT', 'TT'])),
  happy: layer('laugh', (rects) => {
    pat(rects, 0, 7, MITTEN, MAP_MITTEN);
    pat(rects, 17, 7, MITTEN, MAP_MITTEN);
    pat(rects, 1, 0, SPARK);
    pat(rects, 18, 1, SPARK);
  }),
};

const paths = new Map<MascotLayer, FillPath[]>();

export function posePaths(name: MascotLayer): FillPath[] {
  const made = paths.get(name) ?? pathsFromRects(POSE_ART[name], MASCOT_GRID);
  paths.set(name, made);
  return made;
}
