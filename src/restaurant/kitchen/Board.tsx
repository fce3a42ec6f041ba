/*
 * Draws the kitchen's open tickets: all columns side by side in a wide window, or one column
 * chosen by tabs in a narrow one. One query feeds everything. Its tickets are split by column
 * once, and that split gives the tab counts, the cards, the total for the bar and the key of the
 * tap shield. Without a board there is a skeleton or an error with a retry; once there is one, a
 * later error joins the tickets instead of replacing them.
 */
import { useState } from 'react';
import { Pressable, RefreshControl, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import { formatQty } from '@/api/formatters';
import type { KitchenBoard, KitchenTicket } from '@/api/records/restaurant';
import { QueryError } from '@/business/core/biz';
import { FitText } from '@/platform/fitText';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { ChefHat } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { TapShield } from '@/ui/TapShield';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { EmptyState, haptic, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { TicketCard } from './TicketCard';
import { LARGEST } from './TicketTimes';
import { TopBar } from './TopBar';
import { type ColumnKey, inColumns, KITCHEN_COLUMNS, type KitchenColumn } from './ticketRules';
import { useArrivals, useTickets } from './useBoard';

/** From this width of the window on, the columns stand side by side. */
const WIDE = 900;

/**
 * The hooks stand before the early return for a missing board, because React needs the same hooks
 * in the same order on each render. So useArrivals also gets undefined until there is a board.
 */
export function Board() {
  const { data: board, error, refetch } = useTickets();
  const [tab, setTab] = useState<ColumnKey>('new');
  const wide = useWindowDimensions().width >= WIDE;
  const large = useLargeLetters() && !wide;
  const { bottom } = useSafeAreaInsets();
  const pull = usePullToRefresh(() => [refetch()]);
  useArrivals(board);
  useKeepAwakeWhen(true, 'kitchen-board');

  // The board is tested before the error: a failed refresh leaves the tickets on screen with a
  // notice beneath them, and the error takes the whole place only when there is no board.
  if (!board) {
    return error ? <QueryError error={error} onRetry={() => void refetch()} /> : <ListSkeleton rows={4} avatar={0} />;
  }

  const columns = inColumns(board.tickets);
  // Counts the columns behind other tabs too: 3 new, 2 cooking and 1 ready give 6. The notice for
  // an empty kitchen therefore waits until no column has a ticket, while one empty tab shows just
  // its column's own text.
  const open = KITCHEN_COLUMNS.reduce((sum, { key }) => sum + columns[key].length, 0);
  // Also decides the shield's key, which is made of the ids in view. Tickets 4 and 7 in one
  // column, 9 in the next and none in the last give "4,7|9|". When a ticket comes, goes or changes
  // place, the key differs and React mounts a fresh shield. In a narrow window, a ticket that
  // arrives behind another tab leaves it alone.
  const shown = KITCHEN_COLUMNS.filter(({ key }) => wide || key === tab);
  // In large letters it scrolls away: nothing would be left for the tickets.
  const top = (
    <>
      <TopBar wide={wide} tickets={board.tickets} open={open} />
      {!wide && <Tabs columns={columns} value={tab} onChange={setTab} />}
    </>
  );
  return (
    <View style={layout.fill}>
      {!large && top}
      <View style={layout.fill}>
        <ScrollView
          refreshControl={<RefreshControl {...pull} />}
          contentContainerStyle={{ paddingBottom: bottom + space.xl }}
        >
          {large && top}
          {!wide && open === 0 && (
            <EmptyState
              icon={<ChefHat size={30} color={colors.textMuted} />}
              title="Açık sipariş yok"
              text="Kasadan ya da garsondan gelen siparişler burada belirir."
            />
          )}
          <View style={styles.columns}>
            {shown.map((column) => (
              <Column
                key={column.key}
                column={column}
                tickets={columns[column.key]}
                titled={wide}
                today={board.today}
              />
            ))}
          </View>
        </ScrollView>
        {/* Another ticket comes beneath a wet finger that taps twice, or just before it taps. */}
        <TapShield key={shown.map(({ key }) => columns[key].map(({ id }) => id).join()).join('|')} />
      </View>
      {/* New orders are missing then. At the bottom it moves no ticket under a finger. */}
      {error && (
        <Text
          role="alert"
          accessibilityLiveRegion="assertive"
          maxFontSizeMultiplier={LARGEST}
          style={[styles.error, { paddingBottom: bottom + space.sm }]}
        >
          {errorMessage(error)}
        </Text>
      )}
    </View>
  );
}

interface TabsProps {
  columns: Record<ColumnKey, KitchenTicket[]>;
  value: ColumnKey;
  onChange(key: ColumnKey): void;
}

/**
 * Stands in for the column headings in a narrow window, so each tab carries the number of its
 * tickets, in its spoken label as well.
 */
const Tabs = ({ columns, value, onChange }: TabsProps) => (
  <View role="tablist" style={styles.tabs}>
    {KITCHEN_COLUMNS.map(({ key, tab, dot }) => (
      <Pressable
        key={key}
        role="tab"
        aria-selected={key === value}
        aria-label={`${tab}, ${columns[key].length}`}
        onPress={() => {
          haptic.select();
          onChange(key);
        }}
        style={[styles.tab, key === value && { borderColor: dot, backgroundColor: alpha(dot, 0.16) }]}
      >
        <View style={styles.tabHead}>
          <View style={[styles.dot, { backgroundColor: dot }]} />
          <Text maxFontSizeMultiplier={LARGEST} style={styles.count}>
            {columns[key].length}
          </Text>
        </View>
        <FitText maxFontSizeMultiplier={LARGEST} style={styles.tabText}>
          {tab}
        </FitText>
      </Pressable>
    ))}
  </View>
);

interface ColumnProps {
  column: KitchenColumn;
  tickets: KitchenTicket[];
  titled: boolean;
  today: KitchenBoard['today'];
}

/**
 * The heading appears only where no tabs name the column. The ticket at index 0 is marked as
 * first, so the order of the list decides which new ticket is highlighted. The day's figures hang
 * beneath the ready column, in a narrow window only while its tab is chosen.
 */
const Column = ({ column: { key, label, dot, empty }, tickets, titled, today }: ColumnProps) => (
  <View style={styles.column}>
    {titled && (
      <View style={styles.head}>
        <View style={[styles.dot, { backgroundColor: dot }]} />
        <Text role="heading" maxFontSizeMultiplier={LARGEST} style={styles.label}>
          {label}
        </Text>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.count}>
          {tickets.length}
        </Text>
      </View>
    )}
    {tickets.map((ticket, index) => (
      <TicketCard key={ticket.id} ticket={ticket} column={key} first={index === 0} />
    ))}
    {tickets.length === 0 && <Text style={styles.empty}>{empty}</Text>}
    {key === 'ready' && <Today today={today} />}
  </View>
);

function Today({ today: { avg_prep_min, on_time_pct } }: { today: KitchenBoard['today'] }) {
  // Compared with null, since an average of 0 is still a value to show. The share on target can be
  // missing by itself; then the average stands alone.
  if (avg_prep_min === null) return null;
  return (
    <View style={styles.today}>
      <Text style={[type.small, styles.todayText]}>Bugün ortalama hazırlık</Text>
      <Text style={type.number}>
        {`${formatQty(avg_prep_min)} dk `}
        {on_time_pct !== null && <Text style={styles.onTime}>{`%${formatQty(on_time_pct)} hedefte`}</Text>}
      </Text>
    </View>
  );
}

/**
 * A tab's border is 2 wide whether it is chosen or not, so choosing changes colours and no sizes.
 * The tabs have a minimum height, not a fixed one, so larger letters can stretch them.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', gap: space.sm, paddingHorizontal: space.md, paddingBottom: space.sm },
  tab: {
    ...layout.centred,
    flex: 1,
    minHeight: 64,
    paddingHorizontal: 4,
    borderWidth: 2,
    borderRadius: radius.md,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  tabHead: { ...layout.row, gap: 7 },
  tabText: { ...type.small, maxWidth: '100%', fontWeight: '700', color: colors.text },
  dot: { width: 12, height: 12, borderRadius: 6 },
  count: { ...type.number, fontSize: 22, lineHeight: 27, fontWeight: '800' },
  error: {
    ...type.bodyStrong,
    paddingTop: space.sm,
    paddingHorizontal: space.md,
    textAlign: 'center',
    color: colors.dangerText,
    backgroundColor: colors.dangerSoft,
  },
  columns: { flexDirection: 'row', gap: space.md, paddingHorizontal: space.md, paddingTop: space.xs },
  column: { flex: 1, gap: space.md },
  head: { ...layout.row, gap: space.sm },
  label: { ...type.title, flex: 1 },
  empty: { ...type.body, paddingVertical: space.xl, textAlign: 'center', color: colors.textSubtle },
  today: { ...layout.row, flexWrap: 'wrap', gap: space.sm, paddingVertical: space.sm },
  todayText: { flexGrow: 1 },
  onTime: { color: colors.success },
});
