/*
 * Lists the stock of one branch with search, filter chips and a count button at each row. The
 * typed text is debounced, trimmed and cut before it joins branch and filter in the list query,
 * whose pages are flattened into rows. Header, row links and counts all use the branch of the page
 * on screen rather than the selected one, because the two differ while another branch loads.
 * Tapping count stores that branch with the item, and the count sheet works on this pair.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cut } from '@/api/cut';
import type { StockCounts, StockFilter, StockItem } from '@/api/records/operations';
import { KeyboardRoom } from '@/platform/keyboard';
import { useAccent } from '@/ui/accent';
import { PackageSearch } from '@/ui/icons';
import { colors, layout, space } from '@/ui/theme';
import { Chip, Divider, EmptyState, Header, Skeleton } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { Wheel } from '@/ui/Wheel';
import { BranchButton, ChipRow, ModuleGate, SearchField } from '../core/biz';
import { useBizAccess, useMarkPushNotificationRead } from '../core/bizHooks';
import { ROUTES } from '../core/bizRoutes';
import { PagedList } from '../core/kit/PagedList';
import { CountSheet, type Shelf } from './CountSheet';
import { StockRow } from './StockRow';
import { isStockBusy, useStockBusyKeys } from './stockBusy';
import { shortenLists } from './stockCache';
import { unsavedText, useUnsaved } from './unsaved';
import { useStockBranch } from './useStockBranch';
import { type StockListQuery, useStockList } from './useStockList';

const SEARCH_PAUSE_MS = 300;
const LONGEST_SEARCH = 60;

/**
 * The order is that of the chips on screen. The same table decides which `filtre` values from a
 * link are accepted.
 */
const STOCK_FILTERS: readonly { key: StockFilter; label: string }[] = [
  { key: 'all', label: 'Tümü' },
  { key: 'alert', label: 'Kritik' },
  { key: 'out', label: 'Tükendi' },
  { key: 'low', label: 'Uyarı' },
];

/** The stock of one branch, to look through and to count at the shelf. */
export default function StockList() {
  const { sube, filtre } = useLocalSearchParams<{ sube?: string; filtre?: string }>();
  useMarkPushNotificationRead();
  const { stock, stockWrite } = useBizAccess();
  const selected = useStockBranch(sube);
  // Read once, when the screen mounts: an unknown or absent value gives "all", and a later change
  // of the parameter does not override what the user picked.
  const [filter, setFilter] = useState(() => STOCK_FILTERS.find(({ key }) => key === filtre)?.key ?? 'all');
  const [typed, setTyped] = useState('');
  // Trimmed before it is cut, so leading spaces do not use up the 60 characters. Typing restarts
  // the pause, and the query sees only the settled text.
  const q = cut(useDebounced(typed, SEARCH_PAUSE_MS).trim(), LONGEST_SEARCH);
  // Branch and item are stored together at the tap, so a branch that arrives while the sheet is
  // open cannot take over the count.
  const [counted, setCounted] = useState<Shelf | null>(null);
  const list = useStockList({ branch: selected, q, filter }, stock);
  const first = list.data?.pages[0];
  // The loaded page names the branch its rows belong to, which may lag behind the selection.
  // Before any page has come the selected id serves with an empty name, and without a selection
  // there is no branch at all.
  const branch = first?.branch ?? (selected === null ? null : { id: selected, name: '' });

  // Without write access no count handler is passed down, and the rows then leave out their
  // button.
  return (
    <View style={layout.screen}>
      <Header title="Stok" action={<BranchButton allowAll={false} shown={branch} />} />
      <ModuleGate allowed={(access) => access.stock}>
        <View style={styles.search}>
          <SearchField value={typed} onChangeText={setTyped} placeholder="Ürün adı ya da barkod" />
        </View>
        <Filters filter={filter} counts={first?.counts} onPick={setFilter} />
        <KeyboardRoom>
          <StockBody
            list={list}
            branch={branch?.id ?? null}
            q={q}
            filter={filter}
            onCount={stockWrite ? (item) => setCounted({ branch, item }) : undefined}
          />
        </KeyboardRoom>
      </ModuleGate>
      <CountSheet of={counted} onClose={() => setCounted(null)} />
    </View>
  );
}

interface FiltersProps {
  filter: StockFilter;
  counts: StockCounts | undefined;
  onPick: (filter: StockFilter) => void;
}

/**
 * The counts come from the first page; until it has loaded the chips show without numbers.
 */
const Filters = ({ filter, counts, onPick }: FiltersProps) => (
  <ChipRow style={styles.filters}>
    {STOCK_FILTERS.map(({ key, label }) => (
      <Chip key={key} label={label} count={counts?.[key]} active={key === filter} onPress={() => onPick(key)} />
    ))}
  </ChipRow>
);

interface StockBodyProps {
  list: StockListQuery;
  branch: number | null;
  q: string;
  filter: StockFilter;
  onCount: ((item: StockItem) => void) | undefined;
}

function StockBody({ list, branch, q, filter, onCount }: StockBodyProps) {
  const accent = useAccent();
  // Busy keys and unsaved writes are read once for the whole list, and each row is handed only its
  // own result, instead of every row subscribing to both stores.
  const busy = useStockBusyKeys();
  const unsaved = useUnsaved();
  const rows = list.data?.pages.flatMap(({ items }) => items) ?? [];
  // The link carries the branch of the rows, for example "?sube=2", so the item screen opens on
  // the shelf that was tapped even if another branch is selected by then.
  const open = ({ id }: StockItem) =>
    router.push(branch === null ? ROUTES.stockItem(id) : `${ROUTES.stockItem(id)}?sube=${branch}`);
  // The small wheel appears only while rows of an earlier query stand in for the new ones. With no
  // rows there is nothing stale to mark.
  return (
    <View style={layout.fill}>
      <PagedList
        query={list}
        rows={rows}
        question={`${branch} ${filter} ${q}`}
        skeleton={<StockSkeleton />}
        onPull={shortenLists}
        renderItem={({ item }) => (
          <StockRow
            item={item}
            busy={isStockBusy(busy, branch, item.id)}
            unsaved={unsavedText(unsaved, branch, item)}
            onOpen={open}
            onCount={onCount}
          />
        )}
        ItemSeparatorComponent={Line}
        // Early, so that a fling does not stop at every page.
        onEndReachedThreshold={2}
        ListEmptyComponent={<Empty q={q} filter={filter} />}
      />
      {list.isPlaceholderData && rows.length > 0 && <Wheel size="small" color={accent} style={styles.loading} />}
    </View>
  );
}

const Line = () => <Divider />;

/**
 * Each filter needs a title and a text of its own, since an empty "out" list is good news and an
 * empty "all" list is not.
 */
const EMPTY: Record<StockFilter, [title: string, text: string]> = {
  alert: ['Kritik ürün yok', 'Kritik seviyenin altına inen ya da tükenen ürün yok.'],
  out: ['Tükenen ürün yok', 'Stoğu biten ürün yok.'],
  low: ['Uyarıda ürün yok', 'Kritik seviyeye inen ürün yok.'],
  all: ['Ürün yok', 'Bu şubede listelenecek ürün yok.'],
};

function Empty({ q, filter }: { q: string; filter: StockFilter }) {
  // A search takes precedence over the filter: with "un" typed under "out", the text speaks of the
  // search and not of sold-out products.
  const [title, text] = q
    ? ['Sonuç yok', `“${q}” ile eşleşen ürün bulunamadı. Barkodla ararken tam barkodu yazın.`]
    : EMPTY[filter];
  return <EmptyState icon={<PackageSearch size={30} color={colors.textMuted} />} title={title} text={text} />;
}

/**
 * Widths follow from the row number, so they vary without changing between renders: the name bars
 * of the first three rows are 38, 55 and 42 percent wide.
 */
const StockSkeleton = () => (
  <View style={styles.skeleton}>
    {Array.from({ length: 9 }, (_, row) => (
      <View key={row} style={styles.skeletonRow}>
        <View style={styles.skeletonLine}>
          <Skeleton width={`${38 + ((row * 17) % 30)}%`} height={15} />
          <Skeleton width={52 + ((row * 11) % 24)} height={15} />
        </View>
        <Skeleton width={`${28 + ((row * 23) % 34)}%`} height={11} />
      </View>
    ))}
  </View>
);

/**
 * The wheel is positioned absolutely, so it lies over the list and the rows do not shift when it
 * comes or goes.
 */
const styles = StyleSheet.create({
  search: { paddingHorizontal: space.lg },
  filters: { paddingVertical: space.md },
  loading: { position: 'absolute', top: 4, right: space.lg },
  skeleton: { flex: 1, overflow: 'hidden', paddingHorizontal: space.lg },
  skeletonRow: { gap: 10, paddingVertical: 18 },
  skeletonLine: { flexDirection: 'row', justifyContent: 'space-between' },
});
