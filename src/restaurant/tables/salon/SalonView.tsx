/*
 * Shows the room of a branch one area at a time, with a panel for the table in hand. A tap on the
 * plan stores the table's code; that code finds the record in the current list and starts the
 * query for the guest. The panel reports its height back, and the scroll view turns it into room
 * at the bottom. The plan lies inside the blur target and the panel beside it, since the panel
 * blurs what the target holds.
 */
import { useQuery } from '@tanstack/react-query';
import { BlurTargetView } from 'expo-blur';
import { type ReactNode, useRef, useState } from 'react';
import {
  RefreshControl,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewInstance,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { firstSign, trUpper } from '@/api/formatters';
import type { DiningTable } from '@/api/records/restaurant';
import { BranchButton, QueryError } from '@/business/core/biz';
import { useBackOverlay } from '@/services/backNavigation';
import { useNow } from '@/services/useNow';
import { LayoutGrid, TriangleAlert } from '@/ui/icons';
import { alpha, colors, layout, space, type } from '@/ui/theme';
import { EmptyState, haptic, ListSkeleton, Segments } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { serviceName } from '../../core/serviceName';
import { useWaiterPlace } from '../../core/useWaiterPlace';
import { waiterTableKey } from '../../core/waiterKeys';
import { areaOf, areasOf, MAIN_AREA } from '../floor/areas';
import { FloorPlan } from '../floor/FloorPlan';
import { hasLayout } from '../floor/floorLayout';
import { isMarking, MARKED, PLAN_LOOKS } from '../floor/planLooks';
import { isBranchNeeded, useTables } from '../useTables';
import { Pill } from './Pill';
import { TablePanel } from './TablePanel';

const SIDE = 12;
/** Below the plan, so that it can be scrolled clear of the panel. */
const PANEL_ROOM = 320;

/** The room as it is now, area by area. */
export function SalonView() {
  const { data: list, error, refetch, alertOf } = useTables();
  // Null until an area is chosen. It may come to name an area that a later list lacks, so drawing
  // goes by shown instead.
  const [area, setArea] = useState<string | null>(null);
  // Holds the code and not the record, so after a refresh the panel shows the table as it is now.
  const [selected, setSelected] = useState<string | null>(null);
  const [panelHeight, setPanelHeight] = useState(0);
  const behind = useRef<ViewInstance>(null);
  const guest = useGuest(selected);
  // Looked up among all tables and not just the shown area, so the panel stays open when the area
  // changes. A table that leaves the list gives undefined, which closes the panel although the
  // code is still stored.
  const inHand = list?.tables.find(({ code }) => code === selected);
  // On a small phone the panel covers the table whose second tap would close it.
  useBackOverlay(inHand !== undefined, () => setSelected(null));
  const pull = usePullToRefresh(() => [refetch()]);
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();

  // All hooks stand above this return, as they must run on each render. With no list and no error
  // the answer is still on its way; a missing branch gets a button to choose one in place of a
  // retry.
  if (!list) {
    return (
      <View style={[layout.fill, { paddingTop: top + space.sm }]}>
        <View style={styles.content}>
          <Head />
        </View>
        {!error && <ListSkeleton rows={5} avatar={0} />}
        {error && isBranchNeeded(error) && <BranchChoice />}
        {error && !isBranchNeeded(error) && <QueryError error={error} onRetry={() => void refetch()} />}
      </View>
    );
  }

  const { tables, branch } = list;
  const areas = areasOf(tables);
  // Falls back to the first area when the chosen one is gone, and to MAIN_AREA when there are no
  // areas. If "Teras" was chosen and the next list has only "Bahçe", "Bahçe" is shown.
  const shown = area !== null && areas.includes(area) ? area : (areas[0] ?? MAIN_AREA);
  // The area is worked out from the table's code by areaOf, the same helper family that names the
  // segments.
  const here = tables.filter(({ code }) => areaOf(code) === shown);
  const initial = firstSign(guest?.name.trim() ?? '');

  // A second tap on the same table lets it go: A1 and A1 again gives null, A1 and then A2 gives
  // A2.
  const select = ({ code }: DiningTable) => {
    haptic.light();
    setSelected(code === selected ? null : code);
  };

  // With a table in hand the bottom padding is at least PANEL_ROOM, which also covers the first
  // moment when no height is known. A panel 400 high asks for 400 plus space.lg, and that wins
  // over 320. With no table in hand it is 24.
  return (
    <View style={layout.fill}>
      <BlurTargetView ref={behind} style={layout.fill}>
        <ScrollView
          contentContainerStyle={[
            styles.content,
            styles.page,
            { paddingTop: top + space.sm, paddingBottom: inHand ? Math.max(PANEL_ROOM, panelHeight + space.lg) : 24 },
          ]}
          refreshControl={<RefreshControl {...pull} />}
        >
          <Head place={`${trUpper(branch.name)} · `}>
            {areas.length > 1 && (
              <Segments<string>
                items={areas.map((name) => [name, name])}
                value={shown}
                onChange={setArea}
                style={styles.areas}
              />
            )}
          </Head>
          <Counts tables={here} waiting={here.filter(({ code }) => isMarking(alertOf.get(code))).length} />
          {hasLayout(here) ? (
            <FloorPlan
              tables={here}
              width={width - 2 * SIDE}
              alerts={alertOf}
              onOpen={select}
              selected={selected}
              guestInitial={initial || null}
            />
          ) : (
            <EmptyState
              icon={<LayoutGrid size={30} color={colors.textMuted} />}
              title="Salon düzeni yok"
              text="Masaların yerleşimini kasada salon düzeninden ayarlayın; o zamana kadar Garson modundaki listeyi kullanın."
            />
          )}
        </ScrollView>
      </BlurTargetView>
      {inHand && <TablePanel table={inHand} guest={guest} behind={behind} onHeight={setPanelHeight} />}
    </View>
  );
}

/** Who sits at the table in hand. */
function useGuest(selected: string | null) {
  const { tenant, branch } = useWaiterPlace();
  // Hooks cannot be skipped, so the query is set up even with nothing selected; enabled keeps it
  // from being sent.
  const code = selected ?? '';
  const detail = useQuery({
    queryKey: waiterTableKey(tenant, branch, code),
    queryFn: () => getApi().waiterTable(code, branch),
    enabled: selected !== null,
  });
  // Null stands for nothing selected, still loading, failed or no guest alike. The panel therefore
  // opens at once and fills in the guest when the answer comes.
  return detail.data?.table.guest ?? null;
}

/**
 * Before there is a list no place is given, and the line holds the service name alone. The
 * children are the area switch, which wraps below the title when the row is too narrow.
 */
const Head = ({ place = '', children }: { place?: string; children?: ReactNode }) => {
  const service = useNow(() => serviceName());
  return (
    <View style={styles.head}>
      <View style={styles.title}>
        <Text style={type.label}>{place + service}</Text>
        <Text role="heading" style={type.display}>
          Salon
        </Text>
      </View>
      {children}
    </View>
  );
};

/**
 * The figures need not add up to the number of tables. A status other than the three counted here
 * appears in none of them, and waiting goes by alerts, so a table can be in it and in another
 * figure too.
 */
function Counts({ tables, waiting }: { tables: readonly DiningTable[]; waiting: number }) {
  const count = (status: string) => tables.filter((table) => table.status === status).length;
  const { occupied, bill } = PLAN_LOOKS;
  return (
    <View style={styles.pills}>
      <Pill text={`${count('occupied')} dolu`} color={occupied.line} bg={alpha(occupied.line, 0.12)} />
      <Pill text={`${count('bill')} hesap`} color={bill.line} bg={alpha(bill.line, 0.12)} />
      <Pill text={`${waiting} bekliyor`} color={MARKED.line} bg={alpha(MARKED.line, 0.12)} />
      <Pill text={`${count('empty')} boş`} />
    </View>
  );
}

/**
 * The choice of all branches is turned off, because the screen draws the room of a single branch.
 */
const BranchChoice = () => (
  <View style={[layout.fill, styles.content, styles.choice]}>
    <BranchButton allowAll={false} style={styles.branch} />
    <EmptyState
      icon={<TriangleAlert size={30} color={colors.warning} />}
      title="Şube seçin"
      text="Salonu görmek için bir şube seçin."
    />
  </View>
);

/**
 * The page grows to the full height even when its content is short, and the title takes the spare
 * width beside the area switch.
 */
const styles = StyleSheet.create({
  content: { gap: space.md, paddingHorizontal: SIDE },
  page: { flexGrow: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: space.md },
  title: { flexGrow: 1, maxWidth: '100%' },
  areas: { maxWidth: '100%' },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  choice: { paddingTop: space.md },
  branch: { alignSelf: 'center' },
});
