import { Circle, G, Rect, Text } from 'react-native-svg';
import { qtyText } from '../../core/amounts';
import type { TableAlert } from '../../core/tableAlerts';
import { chairsOf, type PlacedTable } from './floorLayout';
import { isMarking, MARKED, PLAN_LOOKS, planStatus, READY, SELECTED, shortCode, subLabel, UNSENT } from './planLooks';

const CHAIR_GAP = 4;
/** Width of a letter, as a part of its size. */
const LETTER = 0.58;
/** How far a name may reach over its table. */
const OVERHANG = 12;
const TAG_HEIGHT = 18;
const READY_WIDTH = 48;
const UNSENT_WIDTH = 64;
const CORNER = 12;
const CODE_COLOR = '#f4f4f5';

interface PlanTableProps {
  place: PlacedTable;
  alert: TableAlert | undefined;
  /** How much is in the table's cart and not sent. */
  unsent: number;
  selected: boolean;
  guestInitial: string | null;
  fontSize: number;
  /** Width of the whole drawing. */
  width: number;
  /** The address of a gradient of this drawing. */
  paint(name: string): string;
}

/** One table with its chairs, from the floor upwards. */
export function PlanTable(props: PlanTableProps) {
  const { place, alert, unsent, selected, guestInitial, fontSize, width, paint } = props;
  const { t, cx, cy, w, h, round } = place;
  const status = planStatus(t.status);
  const look = PLAN_LOOKS[status];
  const marked = isMarking(alert);
  const sub = subLabel(t, alert);
  const size = Math.max(w, h);
  const room = Math.max(3, Math.floor((w + 2 * OVERHANG) / (LETTER * fontSize)));
  return (
    <G>
      {selected && <Circle cx={cx} cy={cy} r={0.85 * size} fill={SELECTED} fillOpacity={0.18} />}
      {marked && (
        <>
          <Circle cx={cx} cy={cy} r={size / 2 + 8} fill={MARKED.line} fillOpacity={0.16} />
          <Circle cx={cx} cy={cy} r={size / 2 + 14} fill="none" stroke={MARKED.line} strokeWidth={2} />
        </>
      )}
      <Chairs
        place={place}
        fill={marked ? MARKED.chair : status === 'empty' ? paint('chair') : look.line}
        opacity={status === 'empty' && !marked ? 0.9 : 0.55}
      />
      <TableShape place={place} dy={5} fill="#000000" />
      <TableShape
        place={place}
        fill={paint(marked ? 'marked' : status)}
        stroke={marked ? MARKED.line : selected ? SELECTED : look.line}
        strokeWidth={marked || selected ? 2 : 1.5}
        dashes={status === 'reserved' && !selected ? '3 3' : undefined}
      />
      {!round && (
        <Rect x={cx - w / 2 + 6} y={cy - h / 2 + 1} width={w - 12} height={2} fill="#ffffff" fillOpacity={0.08} />
      )}
      <Text
        x={cx}
        y={sub ? cy - 1 : cy + fontSize / 3}
        textAnchor="middle"
        fontFamily="sans-serif"
        fontSize={fontSize}
        fontWeight="600"
        fill={status === 'empty' ? look.sub : CODE_COLOR}
      >
        {shortCode(t.code, room)}
      </Text>
      {sub && (
        <Text
          x={cx}
          y={cy + fontSize}
          textAnchor="middle"
          fontFamily="monospace"
          fontSize={0.7 * fontSize}
          fill={marked ? MARKED.sub : look.sub}
        >
          {sub}
        </Text>
      )}
      {selected && guestInitial && <GuestInitial x={cx + w / 2} y={cy - h / 2} letter={guestInitial} />}
      {(t.ready ?? 0) > 0 && (
        <Tag
          text={`${t.ready} hazır`}
          left={Math.min(cx + w / 2 - 14, width - READY_WIDTH)}
          top={cy - h / 2 - 4 - TAG_HEIGHT}
          width={READY_WIDTH}
          fill={READY}
          ink="#451a03"
        />
      )}
      {unsent > 0 && (
        <Tag
          text={`${qtyText(unsent)} sepette`}
          left={Math.min(Math.max(0, cx - UNSENT_WIDTH / 2), width - UNSENT_WIDTH)}
          top={cy + h / 2}
          width={UNSENT_WIDTH}
          fill={UNSENT}
          ink="#18181b"
        />
      )}
    </G>
  );
}

interface TableShapeProps {
  place: PlacedTable;
  fill: string;
  dy?: number;
  stroke?: string;
  strokeWidth?: number;
  dashes?: string;
}

function TableShape({ place: { cx, cy, w, h, round }, dy = 0, dashes, ...paint }: TableShapeProps) {
  const drawing = { ...paint, strokeDasharray: dashes };
  if (round) return <Circle cx={cx} cy={cy + dy} r={w / 2} {...drawing} />;
  return <Rect x={cx - w / 2} y={cy - h / 2 + dy} width={w} height={h} rx={CORNER} {...drawing} />;
}

function Chairs({ place, fill, opacity }: { place: PlacedTable; fill: string; opacity: number }) {
  const size = Math.max(7, 0.2 * place.h);
  const depth = 0.75 * size;
  return chairsOf(place, CHAIR_GAP + depth / 2).map(({ x, y, upright }, index) => {
    const [width, height] = upright ? [depth, 2 * size] : [2 * size, depth];
    const box = { x: x - width / 2, width, height, rx: 4 };
    return (
      <G key={index}>
        <Rect {...box} y={y - height / 2 + 2} fill="#000000" fillOpacity={0.45} />
        <Rect {...box} y={y - height / 2} fill={fill} fillOpacity={opacity} />
      </G>
    );
  });
}

const GuestInitial = ({ x, y, letter }: { x: number; y: number; letter: string }) => (
  <G>
    <Circle cx={x} cy={y} r={10} fill={SELECTED} stroke="#12121a" strokeWidth={2} />
    <Text x={x} y={y + 4} textAnchor="middle" fontFamily="sans-serif" fontSize={10} fontWeight="700" fill="#1e1b4b">
      {letter}
    </Text>
  </G>
);

interface TagProps {
  text: string;
  left: number;
  top: number;
  width: number;
  fill: string;
  ink: string;
}

const Tag = ({ text, left, top, width, fill, ink }: TagProps) => (
  <G>
    <Rect x={left} y={top} width={width} height={TAG_HEIGHT} rx={TAG_HEIGHT / 2} fill={fill} />
    <Text
      x={left + width / 2}
      y={top + TAG_HEIGHT - 5.5}
      textAnchor="middle"
      fontFamily="monospace"
      fontSize={9.5}
      fontWeight="700"
      fill={ink}
    >
      {text}
    </Text>
  </G>
);
