/*
 * Shows the tables of a branch under one header, either as floor plans, one for each area, or as a
 * grid of tiles. Until a list has come it shows a skeleton, an error or a request to choose a
 * branch; once there is a list, a failed refresh is only told in the header and the tables stay.
 * Taps from the plan, the tiles and the header all end in the same open function, which pushes the
 * table's route.
 */
import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { trUpper } from '@/api/formatters';
import type { DiningTable } from '@/api/records/restaurant';
import { QueryError } from '@/business/core/biz';
import { ROUTES } from '@/business/core/bizRoutes';
import { ConciergeBell } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, space, type } from '@/ui/theme';
import { EmptyState, haptic, ListSkeleton, Segments } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { useWaiterPlace } from '../../core/useWaiterPlace';
import { plansOf } from '../floor/areas';
import { FloorPlan } from '../floor/FloorPlan';
import { hasLayout } from '../floor/floorLayout';
import { MARKED, PLAN_LOOKS, READY } from '../floor/planLooks';
import { isBranchNeeded, useTables } from '../useTables';
import { TableGrid } from './TableGrid';
import { TablesHead } from './TablesHead';
import { alertKey, useAlertHaptic } from './useAlertHaptic';

/**
 * Padding at each side of the page. The plan needs its width in numbers, so it is taken off twice:
 * a window of 390 leaves 366.
 */
const SIDE = 12;
/**
 * Limits the header only. The plan and the tiles get the whole alert map.
 */
const LISTED_ALERTS = 4;

type Drawing = 'plan' | 'list';
const DRAWINGS = [
  ['plan', 'Salon planı'],
  ['list', 'Liste'],
] as const;

/**
 * Colours come from planLooks and are not written out again, so a change there reaches the legend
 * too. The names double as keys and must differ.
 */
const LEGEND = [
  [PLAN_LOOKS.occupied.line, 'Dolu'],
  [PLAN_LOOKS.bill.line, 'Hesap'],
  [PLAN_LOOKS.reserved.line, 'Rezerve'],
  [READY, 'Tabak hazır'],
  [MARKED.line, 'Uğranmadı'],
] as const;

const bell = <ConciergeBell size={30} color={colors.textMuted} />;

/** The tables of the branch, as a plan or as tiles. */
export function Tables() {
  const { data: list, error, refetch, alerts, alertOf } = useTables();
  const { branch } = useWaiterPlace();
  // Null until the waiter chooses, which counts as the plan wherever there is one.
  const [chosen, setChosen] = useState<Drawing | null>(null);
  const pull = usePullToRefresh(() => [refetch()]);
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // Gets all alerts and not just the listed ones, so a fifth is felt as well. As a hook it has to
  // stand above the early returns.
  useAlertHaptic(alerts);

  // Takes a code and not a table, because the header also opens tables that are no longer in the
  // list.
  const open = (code: string) => {
    haptic.light();
    router.push(ROUTES.waiterTable(code, branch) as Href);
  };
  const openTable = ({ code }: DiningTable) => open(code);

  if (!list) {
    if (!error) return <ListSkeleton rows={6} avatar={0} />;
    if (!isBranchNeeded(error)) return <QueryError error={error} onRetry={() => void refetch()} />;
    return <EmptyState icon={bell} title="Şube seçin" text="Sağ üstten sipariş alacağınız şubeyi seçin." />;
  }

  const { tables, shift_open } = list;
  const planned = hasLayout(tables);
  // Without a layout the list is drawn whatever was chosen, and the switch is hidden. With one,
  // only an explicit choice of the list leaves the plan.
  const drawing = planned && chosen !== 'list' ? 'plan' : 'list';
  // Spread into both the grid and the scroll view, so pulling to refresh and the padding stay the
  // same when the drawing changes.
  const page = {
    refreshControl: <RefreshControl {...pull} />,
    contentContainerStyle: { paddingHorizontal: SIDE, paddingTop: space.xs, paddingBottom: bottom + space.xxl },
  };
  // Keeps the first four as they come, so the order of alerts decides which are listed.
  const listed = alerts.slice(0, LISTED_ALERTS);
  const head = (
    <>
      <TablesHead list={list} alerts={listed} error={error} onOpen={open} />
      {planned && (
        <Segments items={DRAWINGS} value={drawing} onChange={(next) => setChosen(next)} style={styles.drawings} />
      )}
    </>
  );

  // What comes and goes above a table or on a tile, and moves the others.
  const ready = drawing === 'list' ? tables.filter((table) => table.ready).map(({ code }) => code) : [];
  // Serves as the key of the TapShield, so a change in it mounts a new shield. With shift_open
  // true and no error or alerts, the list gives "list,true,false"; once table A1 has orders ready
  // it becomes "list,true,false,A1". Anything new that can push tables up or down belongs in here.
  const moving = [drawing, shift_open, error !== null, ...listed.map(alertKey), ...ready].join();
  return (
    <View style={layout.fill}>
      {drawing === 'list' ? (
        <TableGrid tables={tables} alertOf={alertOf} onOpen={openTable} head={head} page={page} />
      ) : (
        <ScrollView {...page}>
          {head}
          {plansOf(tables).map((plan) => (
            <View key={plan.area} style={styles.plan}>
              {plan.area && (
                <Text role="heading" style={type.label}>
                  {trUpper(plan.area)}
                </Text>
              )}
              <FloorPlan tables={plan.tables} width={width - 2 * SIDE} alerts={alertOf} onOpen={openTable} />
            </View>
          ))}
          <View style={styles.legend}>
            {LEGEND.map(([color, name]) => (
              <View key={name} style={styles.sign}>
                <View style={[styles.swatch, { backgroundColor: color }]} />
                <Text style={type.small}>{name}</Text>
              </View>
            ))}
          </View>
        </ScrollView>
      )}
      {/* Another table comes beneath the finger just before it taps. */}
      <TapShield key={moving} />
    </View>
  );
}

const styles = StyleSheet.create({
  drawings: { marginBottom: space.md },
  plan: { gap: space.sm, marginBottom: space.md },
  legend: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: space.lg,
  },
  sign: { ...layout.row, gap: 6, paddingVertical: 2 },
  swatch: { width: 12, height: 12, borderRadius: 4 },
});
