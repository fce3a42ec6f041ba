/*
 * Lists the Z reports of the chosen branch, loading further pages by cursor. The screen puts the
 * branch button in the header and the list behind the access gate. A new branch or tenant changes
 * the query key, which starts the paging again from the first page.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { FileText } from '@/ui/icons';
import { colors, layout, space } from '@/ui/theme';
import { EmptyState, Header, ListSkeleton } from '@/ui/uiKit';
import { BranchButton, ModuleGate } from '../core/biz';
import { useBizBranch } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { keepWithinTenant } from '../core/keepWithinTenant';
import { PagedList } from '../core/kit/PagedList';
import { ZRow } from './z/ZRow';

/**
 * Rows asked for per request.
 */
const PAGE = 20;

/** The end-of-day closings of the tills, newest first. */
export default function ZRaporlari() {
  return (
    <View style={layout.screen}>
      <Header title="Z raporları" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.reports}>
        <ZList />
      </ModuleGate>
    </View>
  );
}

/**
 * Kept apart from the screen so that the query starts when the gate renders it. The pages are
 * joined into one array for the list: pages of 20, 20 and 5 reports make 45 rows.
 */
function ZList() {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const query = useInfiniteQuery({
    queryKey: bizKeys.zReports(branch, tenant),
    // The first request sends a null cursor, each later one the cursor that the page before it
    // returned.
    queryFn: ({ pageParam }) => getApi().zReports({ branch, cursor: pageParam, limit: PAGE }),
    initialPageParam: null as string | null,
    // A null or undefined cursor tells the query that there is no further page.
    getNextPageParam: (page) => page.next_cursor,
    placeholderData: keepWithinTenant(tenant),
  });
  return (
    <PagedList
      query={query}
      rows={query.data?.pages.flatMap((page) => page.z_reports) ?? []}
      question={String(branch)}
      skeleton={<ListSkeleton rows={7} avatar={40} />}
      renderItem={({ item }) => <ZRow report={item} />}
      onEndReachedThreshold={0.5}
      sides={space.lg}
      ListEmptyComponent={
        <EmptyState
          icon={<FileText size={30} color={colors.textMuted} />}
          title="Henüz Z raporu yok"
          text="Kasada gün sonu (Z) alındığında kapanışlar burada görünür."
        />
      }
    />
  );
}
