/*
 * Draws an evening scene at a counter in four separate layers: the city, the room before it and
 * two sets of lit windows. Each layer has its own `Frame` but uses the same coordinates, 600 wide
 * and 380 high, so they fit when laid over each other. The room paints nothing between its window
 * bars, which lets the city show through. Buildings, bars and lights are placed by hand against
 * one another, so moving one means checking the others.
 */
import { useId } from 'react';
import { Circle, Defs, Ellipse, G, LinearGradient, Path, RadialGradient, Rect, Stop, Text } from 'react-native-svg';
import { Frame, Skyline, Spots } from './sceneFrame';

/**
 * Where the city ends and the floor begins. The outlines below and several paths have 250 written
 * into them, so changing this value alone would pull the picture apart.
 */
const HORIZON = 250;

/** From the lower left corner of each building up, across its roof and down again. */
const BUILDINGS = [
  'M0 250V150H22V138H50',
  'M56 250V104H66V96H74V74H76V96H86V104H96',
  'M102 250V166H140',
  'M164 250V128H180V116H206',
  'M216 250V118H213V110H218L230 76L242 110H247V118H244',
  'M252 250V158H292',
  'M314 250V98H324V88H334V62H336V88H350V98H360',
  'M366 250V146L388 134L410 146',
  'M416 250V118H438',
  'M462 250V160H492V148H528',
];

/**
 * Left edges of the bars, each 10 wide. They stand in the gaps between buildings: the bar from 145
 * to 155 lies between the walls at 140 and 164.
 */
const MULLIONS = [145, 295, 445];

/** What lies behind the windows. */
export function BusinessCity() {
  // Gradients are found by id, and on the web ids belong to the whole page. A generated one keeps
  // two pictures from taking each other's colours.
  const sky = useId();
  // Painted from back to front: sky, skyline, then a low rise that covers the buildings' feet,
  // from 28 units at the sides to 39 in the middle.
  return (
    <Frame>
      <Defs>
        <LinearGradient id={sky} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#1b1236" />
          <Stop offset="0.55" stopColor="#3a2150" />
          <Stop offset="0.85" stopColor="#7a3a5c" />
          <Stop offset="1" stopColor="#1a1220" />
        </LinearGradient>
      </Defs>
      <Rect width={600} height={HORIZON} fill={`url(#${sky})`} />
      <Skyline outlines={BUILDINGS} ground={HORIZON} color="#140f22" />
      <Path d="M0 222Q300 200 600 222V250H0Z" fill="#1d1630" fillOpacity={0.9} />
    </Frame>
  );
}

/** The windows' frames, and the counter before them. */
export function BusinessRoom() {
  // Four gradients share this one prefix and differ in the name after it.
  const id = useId();
  // The name has to match the end of an id in `Defs`: `fill('wood')` points to the gradient whose
  // id ends in `wood`.
  const fill = (name: string) => `url(#${id}${name})`;
  // Order decides what covers what. The glow comes before the counter, which hides its lower part,
  // and cups and screen come last. The pale patches on the floor are window light: they break off
  // at 143 and resume at 157, leaving the bar's shadow between. The screen turns by 4 degrees
  // about 453, 241, the centre of its case and the middle of its lettering, so new parts of it
  // belong inside that group.
  return (
    <Frame>
      <Defs>
        <LinearGradient id={`${id}floor`} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#2a1a1c" />
          <Stop offset="1" stopColor="#0b080c" />
        </LinearGradient>
        <RadialGradient id={`${id}glow`} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor="#7c4dff" stopOpacity={0.35} />
          <Stop offset="1" stopColor="#7c4dff" stopOpacity={0} />
        </RadialGradient>
        <LinearGradient id={`${id}wood`} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#5a3524" />
          <Stop offset="1" stopColor="#1d100e" />
        </LinearGradient>
        <LinearGradient id={`${id}screen`} x1="0" y1="0" x2="1" y2="1">
          <Stop offset="0" stopColor="#2b1a66" />
          <Stop offset="1" stopColor="#7c4dff" />
        </LinearGradient>
      </Defs>

      {MULLIONS.map((x) => (
        <G key={x}>
          <Rect x={x} width={10} height={HORIZON} fill="#0d0a16" />
          <Rect x={x + 9} width={1} height={HORIZON} fill="#5b3a66" fillOpacity={0.6} />
        </G>
      ))}

      <Rect y={HORIZON} width={600} height={130} fill={fill('floor')} />
      <G fill="#7a3a5c" fillOpacity={0.13}>
        <Path d="M0 252H143L112 300H0Z" />
        <Path d="M157 252H293L280 300H128Z" />
        <Path d="M307 252H443L448 300H296Z" />
      </G>

      <Path d="M563 256H601L597 292H568Z" fill="#6d3b3f" />
      <Path d="M560 250H604V259H560Z" fill="#85494a" />
      <G fill="#2d6b3a" fillOpacity={0.85}>
        <Ellipse cx={566} cy={212} rx={12} ry={42} transform="rotate(-22 566 212)" />
        <Ellipse cx={591} cy={202} rx={14} ry={50} transform="rotate(10 591 202)" />
      </G>
      <G fill="none" stroke="#6fae74" strokeOpacity={0.5} strokeWidth={1.2}>
        <Path d="M581 249Q568 214 552 178" />
        <Path d="M583 249Q592 204 599 158" />
      </G>

      <Circle cx={450} cy={260} r={130} fill={fill('glow')} />

      <Path d="M190 330L600 288V380H206Z" fill={fill('wood')} />
      <Path d="M184 326L600 284V297L184 341Z" fill="#9a6242" />
      <Path d="M186 343L600 299" stroke="#ffcf8a" strokeOpacity={0.55} strokeWidth={3} />
      <Cups />

      <G transform="rotate(-4 453 241)">
        <Path d="M442 288H464L467 303H439Z" fill="#0d0a16" />
        <Path d="M426 303H480V307H426Z" fill="#0d0a16" />
        <Rect x={378} y={191} width={150} height={100} rx={10} fill="#0d0a16" stroke="#5a4891" strokeWidth={1.2} />
        <Rect x={384} y={197} width={138} height={88} rx={6} fill={fill('screen')} />
        <Text
          x={453}
          y={251}
          textAnchor="middle"
          fontFamily="sans-serif"
          fontSize={31}
          fontWeight="bold"
          fill="#ffffff"
        >
          Mirelo
        </Text>
      </G>
    </Frame>
  );
}

/** Two cups that wait on the counter, and a third that steams. */
const Cups = () => (
  <G>
    <Path d="M296 290H322L319 303H299Z" fill="#d9c7cf" />
    <Path d="M296 303H322L319 317H299Z" fill="#bfa9b6" />
    <Path d="M346 294H372Q372 312 359 312T346 294Z" fill="#e8d8dc" />
    <Path d="M372 297Q381 297 379 303T369 307" fill="none" stroke="#e8d8dc" strokeWidth={2.2} />
    <Path
      d="M354 288Q349 280 355 273T354 258M364 288Q369 279 363 271T365 260"
      fill="none"
      stroke="#ffffff"
      strokeOpacity={0.22}
      strokeWidth={2}
      strokeLinecap="round"
    />
  </G>
);

/**
 * Shared by both sets, so that their windows look alike whichever set is showing.
 */
const WARM = { color: '#ffd79a', width: 5, height: 6 };

/**
 * Each point lies inside a building's outline: 10, 164 falls in the first one, which spans 0 to 50
 * and starts at 150 on that side. A light outside them would hang in the sky.
 */
export const BusinessLightsA = () => (
  <Frame>
    <Spots
      {...WARM}
      at={[
        [10, 164],
        [66, 120],
        [82, 148],
        [172, 142],
        [227, 134],
        [324, 112],
        [342, 142],
        [424, 134],
      ]}
    />
  </Frame>
);

/**
 * No point appears in the other set as well, so either layer can change without touching the
 * other's windows. These too keep to the buildings and clear of the bars: 278, 190 is in the one
 * that ends at 292, just before the bar at 295.
 */
export const BusinessLightsB = () => (
  <Frame>
    <Spots
      {...WARM}
      at={[
        [34, 178],
        [110, 182],
        [126, 196],
        [192, 166],
        [262, 174],
        [278, 190],
        [384, 164],
        [474, 176],
      ]}
    />
  </Frame>
);
