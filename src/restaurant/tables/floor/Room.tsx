import { Circle, Defs, Ellipse, G, Line, Path, Pattern, RadialGradient, Rect, Stop, Text } from 'react-native-svg';

const CORNER = 18;
const WALL = 5;
const BAR = { longest: 150, share: 0.38, top: 12, depth: 20 };
const STOOLS = [0.14, 0.38, 0.62, 0.86];
const PLANK = 26;
const DOOR = 44;
const ENTRANCE = 64;
const LEAVES = [0, 60, 120];
const LABEL = {
  fontFamily: 'monospace',
  fontSize: 8,
  letterSpacing: 2,
  fill: '#c9b8a0',
  fillOpacity: 0.75,
  textAnchor: 'middle',
} as const;

interface RoomProps {
  width: number;
  height: number;
  /** The address of a gradient of this drawing. */
  paint(name: string): string;
}

/** The floor and what stands along the walls. Tables keep clear of it. */
export function Room({ width, height, paint }: RoomProps) {
  const room = { width, height, rx: CORNER };
  return (
    <G>
      <Rect {...room} fill={paint('planks')} />
      <Rect {...room} fill={paint('light')} />
      <Rect
        x={0.75}
        y={0.75}
        width={width - 1.5}
        height={height - 1.5}
        rx={CORNER}
        fill="none"
        stroke="#3b322a"
        strokeWidth={1.5}
      />
      <Ellipse cx={0} cy={0.27 * height} rx={64} ry={0.2 * height} fill={paint('daylight')} />
      <Rect x={1} y={0.14 * height} width={WALL} height={0.26 * height} rx={2} fill="#bfdbfe" fillOpacity={0.5} />
      <Plant x={17} y={34} />
      <Plant x={17} y={height - 24} />
      <Bar width={width} />
      <KitchenDoor x={width} y={0.3 * height} />
      <Entrance x={width / 2} y={height} />
    </G>
  );
}

const Plant = ({ x, y }: { x: number; y: number }) => (
  <G>
    <Circle cx={x} cy={y + 2} r={9} fill="#000000" fillOpacity={0.4} />
    <Circle cx={x} cy={y} r={6} fill="#6b4a32" />
    {LEAVES.map((turn) => (
      <Ellipse
        key={turn}
        cx={x}
        cy={y}
        rx={11}
        ry={3.6}
        fill="#3f7a4f"
        fillOpacity={0.85}
        transform={`rotate(${turn + 15} ${x} ${y})`}
      />
    ))}
    <Circle cx={x} cy={y} r={2.5} fill="#65a36f" />
  </G>
);

function Bar({ width }: { width: number }) {
  const { longest, share, top, depth } = BAR;
  const length = Math.min(longest, share * width);
  const left = width - 16 - length;
  return (
    <G>
      <Rect x={left} y={top + 3} width={length} height={depth} rx={6} fill="#000000" fillOpacity={0.5} />
      <Rect x={left} y={top} width={length} height={depth} rx={6} fill="#4a3526" stroke="#7c5a3c" strokeWidth={1} />
      <Line
        x1={left + 6}
        x2={left + length - 6}
        y1={top + 2.5}
        y2={top + 2.5}
        stroke="#ffffff"
        strokeOpacity={0.12}
        strokeWidth={1.5}
      />
      {STOOLS.map((place) => (
        <Circle
          key={place}
          cx={left + place * length}
          cy={top + depth + 10}
          r={5}
          fill="#2b2320"
          stroke="#7c5a3c"
          strokeWidth={1}
        />
      ))}
      <Text {...LABEL} x={left + length / 2} y={top + 13}>
        BAR
      </Text>
    </G>
  );
}

const KitchenDoor = ({ x, y }: { x: number; y: number }) => (
  <G>
    <Rect x={x - WALL} y={y} width={WALL} height={DOOR} fill="#fbbf24" fillOpacity={0.35} />
    <Text {...LABEL} x={x - 11} y={y + DOOR / 2} transform={`rotate(-90 ${x - 11} ${y + DOOR / 2})`}>
      MUTFAK
    </Text>
  </G>
);

/** The open door shows which way guests come in. */
const Entrance = ({ x, y }: { x: number; y: number }) => {
  const [left, floor, leaf] = [x - ENTRANCE / 2, y - WALL, ENTRANCE / 2 - 4];
  return (
    <G>
      <Rect x={left} y={floor} width={ENTRANCE} height={WALL} fill="#d6c3a5" fillOpacity={0.4} />
      <Line x1={left} x2={left} y1={floor} y2={floor - leaf} stroke="#d6c3a5" strokeOpacity={0.6} strokeWidth={1.5} />
      <Path
        d={`M${left} ${floor - leaf}A${leaf} ${leaf} 0 0 1 ${left + leaf} ${floor}`}
        fill="none"
        stroke="#d6c3a5"
        strokeOpacity={0.45}
        strokeDasharray="3 3"
      />
      <Text {...LABEL} x={x} y={floor - leaf - 4}>
        GİRİŞ
      </Text>
    </G>
  );
};

/** What the room is painted with; `name` makes the ids this drawing's own. */
export const RoomPaints = ({ name }: { name(paint: string): string }) => (
  <Defs>
    <Pattern id={name('planks')} patternUnits="userSpaceOnUse" width={150} height={2 * PLANK}>
      <Rect width={150} height={2 * PLANK} fill="#211a15" />
      <Rect width={150} height={PLANK} fill="#241d17" />
      <Path
        d={`M0 0H150M0 ${PLANK}H150M48 0V${PLANK}M118 ${PLANK}V${2 * PLANK}`}
        stroke="#15100c"
        strokeWidth={1.2}
        fill="none"
      />
    </Pattern>
    <RadialGradient id={name('light')} cx="50%" cy="42%" r="75%">
      <Stop offset="0" stopColor="#f59e0b" stopOpacity={0.14} />
      <Stop offset="0.5" stopColor="#3b2412" stopOpacity={0.12} />
      <Stop offset="1" stopColor="#000000" stopOpacity={0.55} />
    </RadialGradient>
    <RadialGradient id={name('daylight')}>
      <Stop offset="0" stopColor="#bfdbfe" stopOpacity={0.22} />
      <Stop offset="1" stopColor="#bfdbfe" stopOpacity={0} />
    </RadialGradient>
  </Defs>
);
