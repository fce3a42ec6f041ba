import type { ReactNode } from 'react';
import Svg, { Circle, Ellipse, G, Path, Rect } from 'react-native-svg';
import type { ArtKind } from './artKind';

interface Drawing {
  width: number;
  height: number;
  shapes: ReactNode;
}

const GLASS = 'rgba(255,255,255,0.55)';

const DRAWINGS: Record<ArtKind, Drawing> = {
  turk: {
    width: 56,
    height: 48,
    shapes: (
      <>
        <Ellipse cx={26} cy={40} rx={24} ry={6} fill="#d4d4d8" />
        <Ellipse cx={26} cy={38.6} rx={17} ry={3.8} fill="#a1a1aa" />
        <Path d="M38 18 C48 15 49 28 37 28" fill="none" stroke="#f4f4f5" strokeWidth={3.4} strokeLinecap="round" />
        <Path d="M11 13 C11 28 16 37 26 37 C36 37 41 28 41 13 Z" fill="#fafafa" />
        <Ellipse cx={26} cy={13} rx={15} ry={5} fill="#e4e4e7" />
        <Ellipse cx={26} cy={13.4} rx={12.6} ry={3.8} fill="#3b1d0c" />
        <Path d="M16 12.6 C20 10.4 27 10.6 31 12 C27 12.4 21 13 18 14.6 Z" fill="#d9a441" />
      </>
    ),
  },
  latte: {
    width: 40,
    height: 54,
    shapes: (
      <>
        <Path d="M10.6 36 L29.4 36 L28 50 L12 50 Z" fill="#92510f" />
        <Path d="M8.6 16 L31.4 16 L29.4 36 L10.6 36 Z" fill="#f3d9b1" />
        <Path d="M7.8 8 C13 4.6 27 4.6 32.2 8 L31.4 16 L8.6 16 Z" fill="#fffaf0" />
        <Path d="M7 4 L33 4 L28.4 51 L11.6 51 Z" fill="none" stroke={GLASS} strokeWidth={2} strokeLinejoin="round" />
      </>
    ),
  },
  flat: {
    width: 54,
    height: 54,
    shapes: (
      <>
        <Circle cx={26} cy={27} r={25} fill="#a1a1aa" />
        <Circle cx={26} cy={27} r={21.5} fill="#c4c4cc" />
        <Path d="M42 27 L50.5 27" stroke="#fafafa" strokeWidth={5} strokeLinecap="round" />
        <Circle cx={26} cy={27} r={17.5} fill="#fafafa" />
        <Circle cx={26} cy={27} r={14.4} fill="#a8641d" />
        <Path d="M26 16 C34 20 34 31 26 38 C18 31 18 20 26 16 Z" fill="#fbe7c6" />
        <Path
          d="M26 18 L26 37 M26 24 L21.4 21.6 M26 24 L30.6 21.6 M26 30 L21 27 M26 30 L31 27"
          stroke="#a8641d"
          strokeWidth={1.5}
          strokeLinecap="round"
        />
      </>
    ),
  },
  cortado: {
    width: 34,
    height: 44,
    shapes: (
      <>
        <Path d="M6.2 22 L27.8 22 L26.6 40 L7.4 40 Z" fill="#5b2c0e" />
        <Path d="M5.6 12 L28.4 12 L27.8 22 L6.2 22 Z" fill="#f5dfbd" />
        <Path d="M4.6 4 L29.4 4 L27.2 41 L6.8 41 Z" fill="none" stroke={GLASS} strokeWidth={2} strokeLinejoin="round" />
      </>
    ),
  },
  americano: {
    width: 54,
    height: 48,
    shapes: (
      <>
        {[17, 24, 31].map((x) => (
          <Path
            key={x}
            d={`M${x} 14 C${x - 4} 10.5 ${x + 4} 7 ${x} 2.5`}
            fill="none"
            stroke="rgba(255,255,255,0.35)"
            strokeWidth={1.8}
            strokeLinecap="round"
          />
        ))}
        <Path d="M39 25 C50 23 50 38 38.4 37" fill="none" stroke="#71717a" strokeWidth={3} strokeLinecap="round" />
        <Path
          d="M9 19 L39 19 L37.4 41 C37 44 35 46 32 46 L16 46 C13 46 11 44 10.6 41 Z"
          fill="#27272a"
          stroke="#71717a"
          strokeWidth={1.6}
          strokeLinejoin="round"
        />
        <Ellipse cx={24} cy={19.4} rx={14.6} ry={4} fill="#71717a" />
        <Ellipse cx={24} cy={19.6} rx={12.8} ry={3} fill="#160b05" />
      </>
    ),
  },
  filtre: {
    width: 44,
    height: 54,
    shapes: (
      <>
        <Path d="M13 27 L31 27 L37 47 C37.6 50 36 52 33 52 L11 52 C8 52 6.4 50 7 47 Z" fill="rgba(255,255,255,0.2)" />
        <Path d="M9.6 38 L34.4 38 L37 47 C37.6 50 36 52 33 52 L11 52 C8 52 6.4 50 7 47 Z" fill="#7a3d10" />
        <Path
          d="M13 27 L31 27 L37 47 C37.6 50 36 52 33 52 L11 52 C8 52 6.4 50 7 47 Z"
          fill="none"
          stroke={GLASS}
          strokeWidth={1.4}
        />
        <Path d="M7 6 L37 6 L27 24 L17 24 Z" fill="#3f3f46" />
        <Rect x={13} y={23} width={18} height={3.6} rx={1.8} fill="#52525b" />
        <Rect x={4} y={3} width={36} height={4.4} rx={2.2} fill="#a1a1aa" />
      </>
    ),
  },
  tatli: {
    width: 56,
    height: 44,
    shapes: (
      <>
        <Ellipse cx={28} cy={35.5} rx={26} ry={7} fill="#d4d4d8" />
        <Ellipse cx={28} cy={34.4} rx={20} ry={4.8} fill="#e9e9ec" />
        <Path d="M9 17 L46 12 L46 29 L9 34 Z" fill="#fdf0c4" />
        <Path d="M9 30 L46 25 L46 30 L9 35 Z" fill="#b9792b" />
        <Path d="M9 17 L30 6.4 L46 12 Z" fill="#fde047" />
        <Path d="M9 17 L46 12 L46 15.4 L9 20.4 Z" fill="#facc15" />
      </>
    ),
  },
  kahvalti: {
    width: 56,
    height: 44,
    shapes: (
      <>
        <Ellipse cx={28} cy={22} rx={27} ry={20.5} fill="#a1a1aa" />
        <Ellipse cx={28} cy={22} rx={23.5} ry={17.4} fill="#fafafa" />
        <Path
          d="M12 21 C11 12 21 9 27 12.4 C33 11 36 17 33.4 21.6 C35 28 27 32.6 21.6 29.6 C15.6 31 11.6 26.6 12 21 Z"
          fill="#fff3d6"
          stroke="#ecd9ae"
          strokeWidth={0.8}
        />
        <Circle cx={22.6} cy={20.6} r={5.2} fill="#f59e0b" />
        <Circle cx={40} cy={17} r={5.6} fill="#dc2626" />
        <Circle cx={40} cy={17} r={3.6} fill="#f87171" />
        <Path d="M33 31 C35 25.6 42 24.6 45.6 26.6 C43.6 31 38 33.6 33 31 Z" fill="#22a350" />
        <Path d="M34.6 30.6 L43.6 27.2" stroke="#14733a" strokeWidth={0.9} strokeLinecap="round" />
      </>
    ),
  },
  soguk: {
    width: 40,
    height: 54,
    shapes: (
      <>
        <Path d="M25 18 L31 1.6" stroke="#ef4444" strokeWidth={2.8} strokeLinecap="round" />
        <Path d="M8.2 18 L31.8 18 L29.6 50 L10.4 50 Z" fill="#fde047" opacity={0.85} />
        <G fill="rgba(255,255,255,0.6)">
          <Rect x={12} y={20.6} width={8.6} height={8.6} rx={1.8} transform="rotate(-12 16 25)" />
          <Rect x={20} y={28} width={8.2} height={8.2} rx={1.8} transform="rotate(14 24 32)" />
        </G>
        <Path
          d="M7 10 L33 10 L30 51 L10 51 Z"
          fill="rgba(255,255,255,0.12)"
          stroke={GLASS}
          strokeWidth={1.8}
          strokeLinejoin="round"
        />
      </>
    ),
  },
  tabak: {
    width: 56,
    height: 44,
    shapes: (
      <>
        <Ellipse cx={28} cy={22} rx={27} ry={20.5} fill="#a1a1aa" />
        <Ellipse cx={28} cy={22} rx={23.5} ry={17.4} fill="#f4f4f5" />
        <Ellipse cx={28} cy={22} rx={15} ry={10.6} fill="none" stroke="#d4d4d8" strokeWidth={1.4} />
      </>
    ),
  },
};

/** The drawing of a kind of dish, at its own size. */
export function Art({ kind }: { kind: ArtKind }) {
  const { width, height, shapes } = DRAWINGS[kind];
  return (
    <Svg width={width} height={height} viewBox={`0 0 ${width} ${height}`}>
      {shapes}
    </Svg>
  );
}
