/*
 * Shows one stock item with its latest movements, and opens the sheets for counting it or moving
 * stock. The route gives the item id and perhaps a branch; both go into a cached query whose
 * result feeds the header, the list and the sheets. Tapping an action stores the loaded record
 * together with the action, and that copy, not the live query, is what the sheet works on. An
 * invalid id never reaches the list, and the query waits for stock access.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { StockItemDetail, StockMovement, StockMoveType } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { List } from '@/platform/list';
import { History } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { Divider, EmptyState, ErrorBanner, Header, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, Card, ModuleGate, QueryError } from '../core/biz';
import { useBizAccess, useMarkPushNotificationRead } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { CountSheet } from './CountSheet';
import { Hero } from './Hero';
import { MovementRow } from './MovementRow';
import { MovementSheet } from './MovementSheet';
import { readItem } from './stockWrites';
import { useStockBranch } from './useStockBranch';

/**
 * In milliseconds, so 15 seconds: coming back to the item within that time shows the cached record
 * without fetching again.
 */
const STALE_MS = 15_000;

/** One product's stock in one branch, with what happened to it last. */
export default function StockDetail() {
  const { id = '', sube } = useLocalSearchParams<{ id: string; sube?: string }>();
  useMarkPushNotificationRead();
  const branch = useStockBranch(sube);
  // Only digits above zero pass: "100" does, while "0", "-5", "1.5" and the empty default for an
  // absent id do not.
  const isValid = /^\d+$/.test(id) && Number(id) > 0;
  const query = useStockItem(id, branch, isValid);
  const { data } = query;
  // Keeps the record as it was when the action was tapped. If another branch loads beneath the
  // open sheet, the entry still belongs to the branch the user saw. Reading the live data here
  // would move it to the other one.
  const [sheet, setSheet] = useState<{ type: 'count' | StockMoveType; of: StockItemDetail } | null>(null);
  // Does nothing until a record has loaded, since a sheet needs its branch and item.
  const open = (type: 'count' | StockMoveType) => data && setSheet({ type, of: data });
  const close = () => setSheet(null);

  // Both sheets stay mounted, and at most one gets a record: CountSheet for "count", MovementSheet
  // for the other types. The movement sheet's record is spread together with its type into the
  // shape it expects.
  return (
    <View style={layout.screen}>
      <Header
        title={data?.item.name ?? 'Stok'}
        subtitle={data?.item.category}
        action={<BranchButton allowAll={false} shown={data?.branch} />}
      />
      <ModuleGate allowed={(access) => access.stock}>
        {isValid ? (
          <DetailBody query={query} onCount={() => open('count')} onMove={open} />
        ) : (
          <EmptyState
            icon={<History size={30} color={colors.textMuted} />}
            title="Kayıt bulunamadı"
            text="Ürün adresi geçersiz."
          />
        )}
      </ModuleGate>
      <CountSheet of={sheet?.type === 'count' ? sheet.of : null} onClose={close} />
      <MovementSheet of={sheet && sheet.type !== 'count' ? { ...sheet.of, type: sheet.type } : null} onClose={close} />
    </View>
  );
}

function useStockItem(id: string, branch: number | null, isValid: boolean) {
  const tenant = useSession((session) => session.tenantOverride);
  const { stock } = useBizAccess();
  // The tenant is part of the key though readItem is not given it, so that records cached under
  // one tenant are not shown under another. Branch and id separate the entries in the same way.
  return useQuery({
    queryKey: bizKeys.stockItem(id, branch, tenant),
    queryFn: () => readItem(Number(id), branch),
    staleTime: STALE_MS,
    enabled: isValid && stock,
  });
}

interface DetailBodyProps {
  query: ReturnType<typeof useStockItem>;
  onCount: () => void;
  onMove: (type: StockMoveType) => void;
}

function DetailBody({ query: { data, error, refetch }, onCount, onMove }: DetailBodyProps) {
  const { bottom } = useSafeAreaInsets();
  const pull = usePullToRefresh(() => [refetch()]);
  // Data wins over an error. When a refresh fails with a record at hand, the list stays and the
  // head shows a banner; the full error view appears only with nothing to show, and the skeleton
  // while neither has come.
  if (!data) return error ? <QueryError record error={error} onRetry={() => void refetch()} /> : <DetailSkeleton />;
  return (
    <List
      data={data.movements}
      keyExtractor={keyOf}
      renderItem={({ item }) => <MovementRow m={item} unit={data.item.unit} />}
      ItemSeparatorComponent={Line}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: bottom + space.xxl }}
      ListHeaderComponent={
        <Head data={data} error={error} onRetry={() => void refetch()} onCount={onCount} onMove={onMove} />
      }
      ListEmptyComponent={
        <EmptyState icon={<History size={30} color={colors.textMuted} />} title="Henüz hareket yok" />
      }
    />
  );
}

interface HeadProps {
  data: StockItemDetail;
  error: unknown;
  onRetry: () => void;
  onCount: () => void;
  onMove: (type: StockMoveType) => void;
}

/**
 * The banner stands above the hero and scrolls with the list, as the whole head is the list's
 * header.
 */
const Head = ({ data, error, onRetry, onCount, onMove }: HeadProps) => (
  <View style={styles.head}>
    {error ? <ErrorBanner inPage text={errorMessage(error)} onRetry={onRetry} /> : null}
    <Hero data={data} onCount={onCount} onMove={onMove} />
    <Text role="heading" style={styles.title}>
      SON HAREKETLER
    </Text>
  </View>
);

const Line = () => <Divider />;
/**
 * List keys are strings, while a movement's id need not be one.
 */
const keyOf = ({ id }: StockMovement): string => String(id);

/**
 * Widths come from the row number, not from chance, so they look uneven but stay the same on each
 * render. The upper bars are 40, 53, 41, 54 and 42 percent wide, the lower ones 30, 49, 38, 57 and
 * 46.
 */
const DetailSkeleton = () => (
  <View style={styles.skeleton}>
    <Card>
      <Skeleton width="55%" height={18} />
      <Skeleton width={120} height={40} />
      <Skeleton width="100%" height={6} />
      <Skeleton width="100%" height={120} radius={14} />
      <Skeleton width="100%" height={52} radius={14} />
    </Card>
    {[0, 1, 2, 3, 4].map((row) => (
      <View key={row} style={styles.skeletonRow}>
        <Skeleton width={36} height={36} radius={10} />
        <View style={styles.skeletonTexts}>
          <Skeleton width={`${40 + ((row * 13) % 25)}%`} height={14} />
          <Skeleton width={`${30 + ((row * 19) % 30)}%`} height={11} />
        </View>
      </View>
    ))}
  </View>
);

/**
 * The skeleton fills the screen and clips what does not fit, so its rows cannot push past a short
 * display.
 */
const styles = StyleSheet.create({
  head: { gap: space.xl, paddingBottom: space.xs },
  title: type.label,
  skeleton: { flex: 1, overflow: 'hidden', paddingHorizontal: space.lg, gap: space.md },
  skeletonRow: { ...layout.row, gap: space.md, paddingVertical: space.sm },
  skeletonTexts: { flex: 1, gap: 8 },
});
