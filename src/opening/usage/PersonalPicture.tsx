import { useId } from 'react';
import { Circle, Defs, Ellipse, G, LinearGradient, Path, RadialGradient, Rect, Stop } from 'react-native-svg';
import { Frame, Skyline, Spots } from './sceneFrame';

/** From the lower left corner of each building up, across its roof and down again. */
const BUILDINGS = [
  'M0 300V194H20V184H50',
  'M50 300V232H96',
  'M96 300V168H110V158H120V134H122V158H134V168H148',
  'M148 300V218L176 202L204 218',
  'M204 300V182H240V194H260',
  'M260 300V224H306V214H340',
];

/** What lies behind the window. */
export function PersonalCity() {
  const sky = useId();
  return (
    <Frame>
      <Defs>
        <LinearGradient id={sky} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#0d0b2a" />
          <Stop offset="0.6" stopColor="#22145a" />
          <Stop offset="1" stopColor="#3a1458" />
        </LinearGradient>
      </Defs>
      <Rect width={340} height={300} fill={`url(#${sky})`} />
      <Skyline outlines={BUILDINGS} ground={300} color="#0a0820" />
      <Spots
        color="#fb923c"
        opacity={0.9}
        width={5}
        height={6}
        at={[
          [30, 200],
          [128, 190],
          [172, 234],
          [286, 240],
        ]}
      />
    </Frame>
  );
}

/** The window's frame, and the desk beside it. */
export function PersonalRoom() {
  const id = useId();
  const fill = (name: string) => `url(#${id}${name})`;
  return (
    <Frame>
      <Defs>
        <LinearGradient id={`${id}screen`} x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor="#1e1b5e" />
          <Stop offset="0.5" stopColor="#4c38c9" />
          <Stop offset="1" stopColor="#22d3ee" />
        </LinearGradient>
        <LinearGradient id={`${id}tube`} x1="0" y1="0" x2="1" y2="0">
          <Stop offset="0" stopColor="#d946ef" stopOpacity={0} />
          <Stop offset="0.5" stopColor="#d946ef" stopOpacity={0.34} />
          <Stop offset="1" stopColor="#d946ef" stopOpacity={0} />
        </LinearGradient>
        <RadialGradient id={`${id}shine`} cx="50%" cy="50%" r="50%">
          <Stop offset="0.3" stopColor="#4c38c9" stopOpacity={0.45} />
          <Stop offset="1" stopColor="#4c38c9" stopOpacity={0} />
        </RadialGradient>
        <RadialGradient id={`${id}lamp`} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor="#fb7185" stopOpacity={0.6} />
          <Stop offset="0.5" stopColor="#fb7185" stopOpacity={0.18} />
          <Stop offset="1" stopColor="#fb7185" stopOpacity={0} />
        </RadialGradient>
      </Defs>

      <Rect x={340} width={260} height={380} fill="#08071a" />
      <Rect y={300} width={340} height={80} fill="#08071a" />
      {[116, 226].map((x) => (
        <Rect key={x} x={x} width={8} height={300} fill="#07061a" />
      ))}
      <Rect x={338} width={3} height={300} fill="#241c4d" />

      <Rect x={342} width={36} height={300} fill={fill('tube')} />
      <Path d="M360 0V300" stroke="#d946ef" strokeOpacity={0.45} strokeWidth={3} />

      <Rect x={300} y={300} width={300} height={14} fill="#1d1638" />

      <Ellipse cx={487} cy={229} rx={150} ry={130} fill={fill('shine')} />
      <Path d="M476 286H498L502 300H472Z" fill="#05040f" />
      <Rect x={392} y={170} width={190} height={118} rx={10} fill="#05040f" stroke="#4a3f86" strokeWidth={1.2} />
      <Rect x={399} y={177} width={176} height={104} rx={5} fill={fill('screen')} />
      <Path
        d="M399 246C432 222 458 258 496 240S552 228 575 242V276Q575 281 570 281H404Q399 281 399 276Z"
        fill="#14114a"
        fillOpacity={0.45}
      />

      <Circle cx={600} cy={350} r={120} fill={fill('lamp')} />

      <Path d="M0 276Q96 250 186 300T330 380H0Z" fill="#0f0c28" />
      <Path d="M0 310Q110 284 226 380H0Z" fill="#06050f" />
    </Frame>
  );
}

const LILAC = { color: '#c4b5fd', width: 4.5, height: 5.5 };

const Stars = ({ at }: { at: readonly (readonly [x: number, y: number, r: number])[] }) => (
  <G fill="#ffffff">
    {at.map(([x, y, r]) => (
      <Circle key={x} cx={x} cy={y} r={r} />
    ))}
  </G>
);

export const PersonalLightsA = () => (
  <Frame>
    <Spots
      {...LILAC}
      at={[
        [10, 210],
        [64, 246],
        [106, 182],
        [216, 198],
        [316, 230],
      ]}
    />
    <Stars
      at={[
        [34, 84, 1.6],
        [172, 66, 1.8],
        [306, 116, 1.4],
      ]}
    />
  </Frame>
);

export const PersonalLightsB = () => (
  <Frame>
    <Spots
      {...LILAC}
      at={[
        [28, 230],
        [82, 252],
        [132, 218],
        [184, 246],
        [240, 222],
      ]}
    />
    <Stars
      at={[
        [84, 112, 1.8],
        [262, 72, 1.6],
      ]}
    />
  </Frame>
);

const M_MARK = 'M470 126V78L497 108L524 78V126';

export function NeonSign() {
  const id = useId();
  return (
    <Frame>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor="#d946ef" stopOpacity={0.5} />
          <Stop offset="0.5" stopColor="#d946ef" stopOpacity={0.16} />
          <Stop offset="1" stopColor="#d946ef" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={497} cy={102} r={90} fill={`url(#${id})`} />
      <G fill="none" strokeLinecap="round" strokeLinejoin="round">
        <Path d={M_MARK} stroke="#d946ef" strokeOpacity={0.12} strokeWidth={24} />
        <Path d={M_MARK} stroke="#d946ef" strokeOpacity={0.2} strokeWidth={17} />
        <Path d={M_MARK} stroke="#d946ef" strokeOpacity={0.3} strokeWidth={12} />
        <Path d={M_MARK} stroke="#f0abfc" strokeWidth={8} />
        <Path d={M_MARK} stroke="#ffffff" strokeOpacity={0.8} strokeWidth={2.5} />
      </G>
    </Frame>
  );
}
