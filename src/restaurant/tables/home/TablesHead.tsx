/*
 * Draws what stands above the tables: a failed refresh, a closed shift, carts left without a
 * table, the listed alerts, and last a line with counts and a button for the shift note. Carts are
 * read from the store and compared with the table list, while the rest comes in through props.
 * Carts and alerts open a table through onOpen; the note button pushes its own route.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { errorMessage } from '@/api/errors';
import type { DiningTable, TableList } from '@/api/records/restaurant';
import { ROUTES } from '@/business/core/bizRoutes';
import { useAccent } from '@/ui/accent';
import { Mic, ShoppingCart, TriangleAlert } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { TableAlert } from '../../core/tableAlerts';
import { isBusy } from '../../core/tableStatus';
import { useWaiterPlace } from '../../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../../core/waiterCarts';
import { AlertRow } from './AlertRow';
import { alertKey } from './useAlertHaptic';

interface TablesHeadProps {
  list: TableList;
  /** The most urgent ones: the room itself shows the others. */
  alerts: readonly TableAlert[];
  /** Why the last refresh failed. */
  error: unknown;
  /**
   * Takes a code, since a cart whose table is gone has no record to hand over.
   */
  onOpen(code: string): void;
}

/** What a waiter should know before looking at the tables. */
export function TablesHead({ list: { branch, shift_open, tables }, alerts, error, onOpen }: TablesHeadProps) {
  // Renamed because the list brings a branch of its own: the selected one finds the carts, the
  // listed one gives the name and the route of the note.
  const { tenant, branch: selected } = useWaiterPlace();
  const carts = useWaiterCarts((state) => state.carts);
  // A key made without a table code serves as the prefix of the keys in this place. That holds
  // only while cartKey puts the code last.
  const here = cartKey(tenant, selected, '');
  // Keeps the carts of this place whose code no listed table has, then cuts off the prefix to get
  // the code back. With tables A1 and A2 and carts for A1 and B7, only B7 is left. Carts of
  // another tenant or branch fail the prefix test.
  const stranded = Object.keys(carts)
    .filter((key) => key.startsWith(here) && !tables.some(({ code }) => key === here + code))
    .map((key) => key.slice(here.length));
  // Blocks with nothing to say are left out, so on a quiet day only the line of counts remains.
  // The closed shift is a polite live region, so a screen reader tells of it without breaking off
  // what it is saying.
  return (
    <View style={styles.head}>
      {error ? <Text style={styles.error}>{errorMessage(error)}</Text> : null}
      {!shift_open && (
        <View role="status" accessibilityLiveRegion="polite" style={styles.closed}>
          <TriangleAlert size={20} color={colors.warning} />
          <Text style={styles.closedText}>Kasa kapalı. Sipariş göndermek için önce kasada vardiyayı açın.</Text>
        </View>
      )}
      {stranded.map((code) => (
        <PlainButton key={code} onPress={() => onOpen(code)} style={styles.closed} fade={0.7}>
          <ShoppingCart size={20} color={colors.warning} />
          <Text style={styles.closedText}>Masa {code} artık yok. Gönderilmemiş ürünlerini başka masaya taşıyın.</Text>
        </PlainButton>
      ))}
      {alerts.length > 0 && (
        <View style={styles.alerts}>
          <Text style={styles.caption}>GÖZDEN KAÇMASIN</Text>
          {alerts.map((alert) => (
            <AlertRow key={alertKey(alert)} a={alert} onPress={() => onOpen(alert.code)} />
          ))}
        </View>
      )}
      <View style={styles.line}>
        <Counts branch={branch.name} tables={tables} />
        <NoteButton onPress={() => router.push(ROUTES.shiftNote(branch.id, branch.name) as Href)} />
      </View>
    </View>
  );
}

/**
 * Counts tables for the first figure but orders for the second: two tables with 2 and 1 ready give
 * 3.
 */
function Counts({ branch, tables }: { branch: string; tables: readonly DiningTable[] }) {
  const busy = tables.filter(({ status }) => isBusy(status)).length;
  // Without the fallback one record lacking ready would turn the sum into NaN, and the ready part
  // would vanish for all tables.
  const ready = tables.reduce((sum, table) => sum + (table.ready ?? 0), 0);
  return (
    <Text style={styles.counts}>
      {`${branch} · ${busy}/${tables.length} masa dolu`}
      {ready > 0 && <Text style={styles.ready}>{` · ${ready} sipariş hazır`}</Text>}
    </Text>
  );
}

function NoteButton({ onPress }: { onPress(): void }) {
  const accent = useAccent();
  return (
    <PlainButton
      onPress={onPress}
      accessibilityHint="Vardiyada olanları sesli anlatın, yöneticiye maddeler hâlinde gider"
      hitSlop={4}
      style={[styles.note, { borderColor: alpha(accent, 0.5) }]}
      fade={0.7}
    >
      <Mic size={16} color={accent} />
      <Text style={[styles.noteText, { color: accent }]}>Vardiya notu</Text>
    </PlainButton>
  );
}

/**
 * The counts grow from a basis of 160 and so push the note button to the far side, or onto a line
 * of its own when there is too little room. The button's 40 in height and the hitSlop of 4 above
 * and below give 48 to touch.
 */
const styles = StyleSheet.create({
  head: { gap: space.md, paddingBottom: space.md },
  error: { ...type.small, color: colors.dangerText },
  closed: {
    ...layout.row,
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.warningSoft,
  },
  closedText: { ...type.body, flex: 1, fontSize: 14.5, color: colors.warningText },
  alerts: { gap: space.sm },
  caption: { ...type.label, color: colors.warning },
  line: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  counts: { ...type.small, flexGrow: 1, flexBasis: 160 },
  ready: { fontWeight: '700', color: colors.success },
  note: { ...layout.row, minHeight: 40, gap: 6, paddingHorizontal: 14, borderWidth: 1, borderRadius: radius.pill },
  noteText: { ...type.small, flexShrink: 1, fontWeight: '700' },
});
