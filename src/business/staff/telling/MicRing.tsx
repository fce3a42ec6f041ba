/*
 * Draws a microphone on a glowing disc, with twelve marks and a progress ring around it. Parts are
 * painted from back to front: track, filled arc, marks, glow, disc and microphone, so the disc
 * covers the inner part of the glow. Everything is placed in a square of 180 units, and the
 * microphone's path has its coordinates written out for that size, so a change of SIZE alone would
 * move it off centre.
 */
import Svg, { Circle, Defs, Line, Path, RadialGradient, Stop } from 'react-native-svg';
import { useDrawingId } from '@/ui/atmosphereGlows';

const SIZE = 180;
const MIDDLE = SIZE / 2;
/**
 * With its stroke of 3 the arc reaches 85.5 from the middle, inside the 90 that the square allows.
 */
const TRACK = 84;
/**
 * The circumference, about 528. It turns progress into a dash length: a quarter gives a dash of
 * about 132. The gap after it is a whole circumference long, so no second dash appears.
 */
const ROUND = 2 * Math.PI * TRACK;
const PINK = '#f472b6';
const WINE = '#500724';

/** Lengths of the marks around the microphone, clockwise from the top. They look like the levels of a voice. */
const MARKS = [14, 9, 12, 8, 11, 14, 10, 13, 8, 12, 9, 11];
/**
 * Distance from the centre to the middle of each mark. A mark of 14 runs from y = 12 to y = 26
 * before it is turned. The turn is 30 degrees per entry, so exactly twelve entries close the
 * circle.
 */
const MARKS_MIDDLE = 71;

/** A microphone in a ring that fills while somebody speaks. */
export function MicRing({ progress }: { progress: number }) {
  // Prefixes the gradient ids, and the fills refer to them by the same prefix; the two have to
  // change together.
  const id = useDrawingId();
  // Keeps the dash between nothing and a full turn: 1.2 becomes 1, and -0.1 becomes 0. At 0 the
  // arc is left out altogether, because round caps would still paint a dot.
  const share = Math.min(1, Math.max(0, progress));
  return (
    <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`}>
      <Defs>
        <RadialGradient id={`${id}glow`}>
          <Stop offset="0.6" stopColor={PINK} stopOpacity={0.45} />
          <Stop offset="1" stopColor={PINK} stopOpacity={0} />
        </RadialGradient>
        <RadialGradient id={`${id}disc`} cx="0.35" cy="0.3" r="0.8">
          <Stop offset="0" stopColor="#fbcfe8" />
          <Stop offset="0.5" stopColor={PINK} />
          <Stop offset="1" stopColor="#be185d" />
        </RadialGradient>
      </Defs>
      <Circle cx={MIDDLE} cy={MIDDLE} r={TRACK} fill="none" stroke={PINK} strokeOpacity={0.12} />
      {share > 0 && (
        <Circle
          cx={MIDDLE}
          cy={MIDDLE}
          r={TRACK}
          fill="none"
          stroke={PINK}
          strokeWidth={3}
          strokeLinecap="round"
          strokeDasharray={[share * ROUND, ROUND]}
          // A circle is drawn from its right edge on. The ring fills from the top.
          transform={`rotate(-90 ${MIDDLE} ${MIDDLE})`}
        />
      )}
      {MARKS.map((length, hour) => (
        <Line
          key={hour}
          x1={MIDDLE}
          x2={MIDDLE}
          y1={MIDDLE - MARKS_MIDDLE - length / 2}
          y2={MIDDLE - MARKS_MIDDLE + length / 2}
          stroke={PINK}
          strokeOpacity={0.55}
          strokeWidth={2.5}
          strokeLinecap="round"
          transform={`rotate(${30 * hour} ${MIDDLE} ${MIDDLE})`}
        />
      ))}
      <Circle cx={MIDDLE} cy={MIDDLE + 6} r={72} fill={`url(#${id}glow)`} />
      <Circle cx={MIDDLE} cy={MIDDLE} r={58} fill={`url(#${id}disc)`} stroke="#ffffff" strokeOpacity={0.25} />
      <Path
        d="M90 66a9 9 0 0 1 9 9v14a9 9 0 0 1-18 0V75a9 9 0 0 1 9-9ZM73 87v2a17 17 0 0 0 34 0v-2M90 106v9"
        fill="none"
        stroke={WINE}
        strokeWidth={3}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
