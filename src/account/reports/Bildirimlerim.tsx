import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { List } from '@/platform/list';
import { Flag } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, ListSkeleton, LoadingWheel } from '@/ui/uiKit';
import { useNextPage } from '@/ui/useNextPage';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { MY_REPORTS_KEY, setReportUnseen } from '../core/reportTarget';
import { ReportRow } from './ReportRow';

const NEXT_PAGE_WITHIN = 0.4;

/** What the user has reported, and what came of it. */
export default function Bildirimlerim() {
  const { bottom } = useSafeAreaInsets();
  const query = useInfiniteQuery({
    queryKey: MY_REPORTS_KEY,
    queryFn: ({ pageParam }) => getApi().myReports(pageParam),
    initialPageParam: null as number | null,
    getNextPageParam: (page) => page.next_before,
  });
  const { data, error, isPending, dataUpdatedAt, refetch, isFetchingNextPage, isFetchNextPageError } = query;
  const reachEnd = useNextPage(query);
  const pull = usePullToRefresh(() => [refetch()]);
  useEffect(() => {
    if (dataUpdatedAt) setReportUnseen(0);
  }, [dataUpdatedAt]);

  const banner = (retry: () => void) => error && <ErrorBanner inPage text={errorMessage(error)} onRetry={retry} />;
  const reports = data?.pages.flatMap((page) => page.reports) ?? [];
  return (
    <View style={layout.screen}>
      <Header title="Bildirimlerim" subtitle="Gönderdiğiniz bildirimler ve durumları" />
      {isPending ? (
        <ListSkeleton rows={5} avatar={40} />
      ) : (
        <List
          data={reports}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => <ReportRow report={item} />}
          refreshControl={<RefreshControl {...pull} />}
          contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: bottom }}
          onEndReachedThreshold={NEXT_PAGE_WITHIN}
          onEndReached={reachEnd}
          ListHeaderComponent={
            <>
              {banner(() => void refetch())}
              {reports.length > 0 && (
                <Text style={styles.note}>
                  Bildirimleriniz yalnızca Mirelo ekibine iletilir. Bildirdiğiniz kişi adınızı ya da kanıtlarınızı
                  görmez. Alınan önlemlerin ayrıntısı paylaşılmaz.
                </Text>
              )}
            </>
          }
          ListEmptyComponent={
            error ? null : (
              <EmptyState
                icon={<Flag size={30} color={colors.textSubtle} />}
                title="Henüz bildirim yok"
                text="Bir kişiyi, mesajı ya da grubu bildirdiğinizde durumunu buradan izleyebilirsiniz."
              />
            )
          }
          ListFooterComponent={
            isFetchingNextPage ? (
              <LoadingWheel />
            ) : (
              // Whoever has come this far does not see the banner at the top.
              <View style={styles.end}>{isFetchNextPageError && banner(() => void query.fetchNextPage())}</View>
            )
          }
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  note: { ...type.caption, paddingVertical: space.md },
  end: { minHeight: 24 },
});
