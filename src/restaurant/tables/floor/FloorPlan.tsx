import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Stop } from 'react-native-svg';
import type { DiningTable } from '@/api/records/restaurant';
import { useDrawingId } from '@/ui/atmosphereGlows';
import { alpha, colors } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { cartCount } from '../../core/cartRules';
import type { TableAlert } from '../../core/tableAlerts';
import { useWaiterPlace } from '../../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../../core/waiterCarts';
import { layoutTables } from './floorLayout';
import { PlanTable } from './PlanTable';
import { MARKED, PLAN_LOOKS, tableLabel } from './planLooks';
import { Room, RoomPaints } from './Room';

/** Room for the bar along the top wall and the entrance in the bottom one. */
const MARGINS = { top: 74, bottom: 46, side: 10 };
/** How much further than its table a touch may be. */
const TOUCH = { side: 6, above: 10 };

const FILLS: [name: string, fill: readonly [string, string]][] = [
  ...Object.entries(PLAN_LOOKS).map(([status, { fill }]): [string, readonly [string, string]] => [status, fill]),
  ['marked', MARKED.fill],
  ['chair', ['#52525b', '#3f3f46']],
];

interface FloorPlanProps {
  tables: readonly DiningTable[];
  width: number;
  /** By table code. */
  alerts: ReadonlyMap<string, TableAlert>;
  onOpen(table: DiningTable): void;
  /** Code of the table in hand. */
  selected?: string | null;
  /** Marks the guest of that table. */
  guestInitial?: string | null;
}

/** The room from above, as it was arranged at the till. */
export function FloorPlan({ tables, width, alerts, onOpen, selected = null, guestInitial = null }: FloorPlanProps) {
  const id = useDrawingId();
  const name = (paint: string) => `plan-${id}-${paint}`;
  const paint = (which: string) => `url(#${name(which)})`;
  const { placed, height, unit } = layoutTables(tables, width, MARGINS);
  const fontSize = Math.min(14, Math.max(11, 0.42 * unit));
  const { tenant, branch } = useWaiterPlace();
  const carts = useWaiterCarts((state) => state.carts);
  const unsent = (code: string) => cartCount(carts[cartKey(tenant, branch, code)] ?? []);
  return (
    <View style={{ width, height }}>
      <View aria-hidden importantForAccessibility="no-hide-descendants">
        <Svg width={width} height={height}>
          <RoomPaints name={name} />
          <Defs>
            {FILLS.map(([which, [top, bottom]]) => (
              <LinearGradient key={which} id={name(which)} x1="0" y1="0" x2="0" y2="1">
                <Stop offset="0" stopColor={top} />
                <Stop offset="1" stopColor={bottom} />
              </LinearGradient>
            ))}
          </Defs>
          <Room width={width} height={height} paint={paint} />
          {placed.map((place) => (
            <PlanTable
              key={place.t.code}
              place={place}
              alert={alerts.get(place.t.code)}
              unsent={unsent(place.t.code)}
              selected={place.t.code === selected}
              guestInitial={guestInitial}
              fontSize={fontSize}
              width={width}
              paint={paint}
            />
          ))}
        </Svg>
      </View>
      {placed.map(({ t, cx, cy, w, h }) => (
        <PlainButton
          key={t.code}
          onPress={() => onOpen(t)}
          accessibilityLabel={tableLabel(t, alerts.get(t.code), unsent(t.code))}
          accessibilityState={{ selected: t.code === selected }}
          style={[
            styles.touch,
            {
              left: cx - w / 2 - TOUCH.side,
              top: cy - h / 2 - TOUCH.above,
              width: w + 2 * TOUCH.side,
              height: h + 2 * TOUCH.above,
            },
          ]}
          lit={alpha(colors.white, 0.08)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  touch: { position: 'absolute', borderRadius: 14 },
});
