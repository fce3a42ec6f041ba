import { useId } from 'react';
import Svg, { Circle, Defs, LinearGradient, Path, Rect, Stop, Text } from 'react-native-svg';
import { PixelPicture } from '../pixel/PixelPicture';
import { type ColorMap, type FillPath, type PixelRect, pat, pathsFromRects } from '../pixel/pixelArt';
import type { Stops } from './badgePalette';

/** A round seal with 24 points, in a box of 20 units. */
export const SEAL = `M${Array.from({ length: 24 }, (_, i) => {
  const angle = (2 * Math.PI * i) / 24 - Math.PI / 2;
  const radius = i % 2 ? 8.1 : 9.6;
  return `${(10 + radius * Math.cos(angle)).toFixed(2)} ${(10 + radius * Math.sin(angle)).toFixed(2)}`;
}).join(' L')} Z`;

/** A diagonal gradient. Its id must be unique on a web page. */
export function BadgeGradient({ id, stops }: { id: string; stops: Stops }) {
  return (
    <Defs>
      <LinearGradient id={id} x1="0%" y1="0%" x2="100%" y2="100%">
        {stops.map((color, i) => (
          <Stop key={i} offset={i / 2} stopColor={color} />
        ))}
      </LinearGradient>
    </Defs>
  );
}

type Level = number | string | null | undefined;

/** Returns 1 for a missing or invalid level. */
const tierIn = (tier: Level, max: number) => Math.min(max, Math.max(1, Number(tier) || 1));

const SELLER_STOPS: readonly Stops[] = [
  ['#fed7aa', '#f59e0b', '#9a3412'],
  ['#f8fafc', '#cbd5e1', '#64748b'],
  ['#fef9c3', '#facc15', '#ca8a04'],
];

interface VectorBadge {
  stops(tier: Level): Stops;
  draw(fill: string, tier: Level): React.ReactNode;
}

const VECTOR_BADGES: Readonly<Record<string, VectorBadge>> = {
  mirelo_team: {
    stops: () => ['#a78bfa', '#7c4dff', '#d946ef'],
    draw: (fill) => (
      <>
        <Path d={SEAL} fill={fill} />
        <Path
          d="M6.1 10.3 8.8 13 14 7.6"
          fill="none"
          stroke="#fff"
          strokeWidth={2.1}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </>
    ),
  },
  owner: {
    stops: () => ['#fef08a', '#fbbf24', '#d97706'],
    draw: (fill) => (
      <>
        <Path
          d="M2.6 6.8 6.4 9.6 10 3.6l3.6 6 3.8-2.8-1.5 8.4H4.1z"
          fill={fill}
          stroke="#78350f"
          strokeOpacity={0.35}
          strokeWidth={0.6}
          strokeLinejoin="round"
        />
        <Rect x={4.1} y={15.6} width={11.8} height={2} rx={1} fill={fill} />
        <Circle cx={10} cy={11.6} r={1.35} fill="#fff" opacity={0.92} />
        <Circle cx={6.3} cy={12.4} r={0.85} fill="#fff" opacity={0.7} />
        <Circle cx={13.7} cy={12.4} r={0.85} fill="#fff" opacity={0.7} />
      </>
    ),
  },
  admin: {
    stops: () => ['#bae6fd', '#38bdf8', '#2563eb'],
    draw: (fill) => (
      <>
        <Path d="M10 1.8 16.6 4.5v4.7c0 4.3-2.8 7.3-6.6 8.9-3.8-1.6-6.6-4.6-6.6-8.9V4.5z" fill={fill} />
        <Path
          d="M10 5.6l1.15 2.35 2.6.38-1.88 1.83.44 2.58L10 11.52 7.69 12.74l.44-2.58L6.25 8.33l2.6-.38z"
          fill="#fff"
        />
      </>
    ),
  },
  cofounder: {
    stops: () => ['#f5d0fe', '#e879f9', '#7c3aed'],
    draw: (fill) => (
      <>
        <Path d="M5.2 3h9.6l3.6 4.6L10 18 1.6 7.6z" fill={fill} />
        <Path
          d="M1.6 7.6h16.8M5.2 3 7.4 7.6 10 18l2.6-10.4L14.8 3M7.4 7.6 10 3l2.6 4.6"
          fill="none"
          stroke="#fff"
          strokeOpacity={0.55}
          strokeWidth={0.8}
          strokeLinejoin="round"
        />
      </>
    ),
  },
  veteran: {
    stops: () => ['#fecdd3', '#fb7185', '#be185d'],
    draw: (fill, tier) => (
      <>
        <Circle cx={10} cy={10} r={8.6} fill={fill} />
        <Path
          d="M4.3 12.6c.9 2.2 3 3.7 5.7 3.7s4.8-1.5 5.7-3.7"
          fill="none"
          stroke="#fff"
          strokeOpacity={0.55}
          strokeWidth={1.1}
          strokeLinecap="round"
        />
        <Text x={10} y={12.4} textAnchor="middle" fontFamily="sans-serif" fontSize={8.6} fontWeight="800" fill="#fff">
          {tierIn(tier, 9)}
        </Text>
      </>
    ),
  },
  seller: {
    stops: (tier) => SELLER_STOPS[Math.floor(tierIn(tier, 3)) - 1]!,
    draw: (fill, tier) => (
      <>
        <Circle cx={10} cy={10} r={8.6} fill={fill} />
        <Circle cx={10} cy={10} r={6.4} fill="none" stroke="#fff" strokeOpacity={0.45} strokeWidth={0.9} />
        <Path
          d="M8.6 5.6v8.8c2.6 0 4.2-1.3 4.2-3.6M6.8 9.2l4.6-1.6M6.8 11.4l4.6-1.6"
          fill="none"
          // White is unreadable on silver.
          stroke={tierIn(tier, 3) === 2 ? '#334155' : '#fff'}
          strokeWidth={1.45}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </>
    ),
  },
};

const PIXEL_GRID = 10;

function pixelBadge(rows: readonly string[], colors: ColorMap): FillPath[] {
  const rects: PixelRect[] = [];
  pat(rects, 0, 0, rows, colors);
  return pathsFromRects(rects, PIXEL_GRID);
}

const PIXEL_BADGES: Readonly<Record<string, readonly FillPath[]>> = {
  early: pixelBadge(
    [
      '..........',
      '...gg.....',
      '..gGGg.ll.',
      '..gGG.lLLl',
      '...g..lLl.',
      '....bbl...',
      '....b.....',
      '...ssss...',
      '..sSSSSs..',
      '...ssss...',
    ],
    { g: '#34d399', G: '#a7f3d0', l: '#10b981', L: '#6ee7b7', b: '#065f46', s: '#a16207', S: '#ca8a04' },
  ),
  helper: pixelBadge(
    [
      '..........',
      '.PP...PP..',
      'PpPP.PPPP.',
      'PpPPPPPPP.',
      'PPPPPPPPP.',
      '.PPPPPPP..',
      '..PPPPP...',
      '...PPP....',
      '....P.....',
      '..........',
    ],
    { P: '#f472b6', p: '#fce7f3' },
  ),
  beta: pixelBadge(
    [
      '...wwww...',
      '....gg....',
      '....gg....',
      '...gccg...',
      '..gcCcCg..',
      '.gcccCccg.',
      '.gCcccccg.',
      '.gccCcccg.',
      '..gggggg..',
      '..........',
    ],
    { w: '#e0f2fe', g: '#67e8f9', c: '#06b6d4', C: '#a5f3fc' },
  ),
};

/** Whether the badge has its own artwork. Others are drawn as medallions. */
export function isKnownBadge(key: string): boolean {
  return Object.hasOwn(VECTOR_BADGES, key) || Object.hasOwn(PIXEL_BADGES, key);
}

interface BadgeSvgProps {
  badge: { key: string; tier?: Level };
  size: number;
}

/** The drawing of a built-in badge. */
export function BadgeSvg({ badge: { key, tier }, size }: BadgeSvgProps) {
  const gradient = useId();
  if (!isKnownBadge(key)) return null;
  const pixels = PIXEL_BADGES[key];
  if (pixels) return <PixelPicture paths={pixels} grid={PIXEL_GRID} size={size} />;
  const { stops, draw } = VECTOR_BADGES[key]!;
  return (
    <Svg width={size} height={size} viewBox="0 0 20 20">
      <BadgeGradient id={gradient} stops={stops(tier)} />
      {draw(`url(#${gradient})`, tier)}
    </Svg>
  );
}
