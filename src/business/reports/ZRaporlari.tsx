import { useInfiniteQuery } from '@tanstack/react-query';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { ZReport } from '@/api/records/business';
import { useSession } from '@/api/sessionStore';
import { List } from '@/platform/list';
import { FileText } from '@/ui/icons';
import { colors, space } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, ListSkeleton, LoadingWheel } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, ModuleGate, QueryError } from '../core/biz';
import { useBizBranch } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { keepWithinTenant } from '../core/keepWithinTenant';
import { ZRow } from './z/ZRow';

const PAGE = 20;

/** The end-of-day closings of the tills, newest first. */
export default function ZRaporlari() {
  return (
    <View style={styles.screen}>
      <Header title="Z raporları" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.reports}>
        <ZList />
      </ModuleGate>
    </View>
  );
}

function ZList() {
  const { bottom } = useSafeAreaInsets();
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const { data, error, refetch, isPlaceholderData, isFetchingNextPage, isFetchNextPageError, ...query } =
    useInfiniteQuery({
      queryKey: bizKeys.zReports(branch, tenant),
      queryFn: ({ pageParam }) => getApi().zReports({ branch, cursor: pageParam, limit: PAGE }),
      initialPageParam: null as string | null,
      getNextPageParam: (page) => page.next_cursor,
      placeholderData: keepWithinTenant(tenant),
    });
  const pull = usePullToRefresh(() => [refetch()]);

  const reports = once(data?.pages.flatMap((page) => page.z_reports) ?? []);
  // An empty answer for the branch before says nothing about this one.
  if (!data || (isPlaceholderData && !reports.length)) {
    if (error) return <QueryError error={error} onRetry={() => void refetch()} />;
    return <ListSkeleton rows={7} avatar={40} />;
  }

  const loadNext = () => {
    if (query.hasNextPage && !query.isFetching && !isPlaceholderData) void query.fetchNextPage();
  };
  const reason = error ? errorMessage(error) : null;

  return (
    <View style={[styles.list, isPlaceholderData && styles.previous]}>
      <List
        data={reports}
        keyExtractor={keyOf}
        renderItem={({ item }) => <ZRow report={item} />}
        onEndReached={() => {
          // Who comes to the end again after a failure is told, and asks by hand.
          if (!isFetchNextPageError) loadNext();
        }}
        onEndReachedThreshold={0.5}
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: bottom + space.xxl }}
        ListHeaderComponent={
          reason === null ? null : <ErrorBanner inPage text={reason} onRetry={() => void refetch()} />
        }
        ListFooterComponent={
          isFetchingNextPage ? (
            <LoadingWheel />
          ) : isFetchNextPageError && reason !== null ? (
            <ErrorBanner inPage text={reason} onRetry={loadNext} />
          ) : null
        }
        ListEmptyComponent={
          <EmptyState
            icon={<FileText size={30} color={colors.textMuted} />}
            title="Henüz Z raporu yok"
            text="Kasada gün sonu (Z) alındığında kapanışlar burada görünür."
          />
        }
      />
    </View>
  );
}

const keyOf = ({ id }: ZReport): string => String(id);

/** A closing that arrives while one reads on moves the others to the next page, which then repeats the last. */
const once = (reports: ZReport[]): ZReport[] => [...new Map(reports.map((report) => [report.id, report])).values()];

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg },
  list: { flex: 1 },
  previous: { opacity: 0.6 },
});
