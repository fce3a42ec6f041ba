/*
 * Searches the platform's tenants and switches the session from one to another or back to none.
 * Typed text passes through a debounce and tenantTerm to become the term, the term keys an
 * infinite query, and the query's pages are joined into one list of rows without repeats. A picked
 * row and the exit row go through the same enter action, the one with a tenant's card, the other
 * with null. That action's busy state and input decide which row shows a wheel and that the others
 * can't be pressed meanwhile.
 */
import { keepPreviousData, useInfiniteQuery } from '@tanstack/react-query';
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { formatNumber } from '@/api/formatters';
import type { PlatformTenant } from '@/api/records/business';
import { useSession } from '@/api/sessionStore';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Building2, LogOut, Search } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout, radius, space, type } from '@/ui/theme';
import {
  EmptyState,
  Header,
  haptic,
  ListSkeleton,
  LoadFailure,
  LoadingWheel,
  PlainButton,
  SearchBox,
} from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { useNextPage } from '@/ui/useNextPage';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { Wheel } from '@/ui/Wheel';
import { isEndpointMissing } from '../core/bizAccessRules';
import { bizKeys } from '../core/bizKeys';
import { once } from '../core/kit/PagedList';
import { tenantCard, useEnterTenant } from '../core/tenantSwitch';
import { TenantRow } from './TenantRow';
import { listEnd, tenantTerm } from './tenantPages';

/**
 * For a minute an answer counts as fresh, so typing back to an earlier term shows its cached pages
 * without a new request.
 */
const STALE_MS = 60_000;
/**
 * Milliseconds of quiet before the typed text reaches the query, so that not every letter makes a
 * new query key.
 */
const SEARCH_PAUSE_MS = 300;
const LONGEST_SEARCH = 80;
/** The next page is fetched once the end is nearer than this part of what one sees of the list. */
const AHEAD = 0.6;

/**
 * Goes back where there is a screen to go back to. When there is none, the root replaces this
 * screen, so the picker doesn't stay behind in the history.
 */
function close(): void {
  if (router.canGoBack()) router.back();
  else router.replace('/');
}

/** Where a platform owner steps into a business, and out again. */
export default function IsletmeSec() {
  // Only the value 'ozet' adds the hint above the search box; any other value, or none, changes
  // nothing.
  const { neden } = useLocalSearchParams<{ neden?: string }>();
  const navigation = useNavigation();
  const accent = useAccent();
  // Null means that no tenant is entered: the exit row is then left out and no row is marked, as
  // no id equals null.
  const open = useSession((session) => session.tenantOverride);
  const [input, setInput] = useState('');
  // The box shows the input at once, while the query sees only the debounced term: ' #23 ' is
  // searched as '23'.
  const term = tenantTerm(useDebounced(input, SEARCH_PAUSE_MS));
  const tenants = useTenants(term);
  const pull = usePullToRefresh(() => [tenants.refetch()]);

  // Closes only while this screen has the focus. Should the switch end after the user has moved
  // on, going back would otherwise take away some other screen.
  const enter = useEnterTenant(() => navigation.isFocused() && close());
  const pick = (tenant: PlatformTenant) => {
    // Picking the tenant that is already open just closes the screen; no switch is run.
    if (tenant.id === open) {
      close();
      return;
    }
    haptic.select();
    enter.run(tenantCard(tenant));
  };

  // The first page speaks for the whole result. Until there is one, total is undefined and the
  // subtitle falls back to a fixed text.
  const total = tenants.data?.pages[0]?.total;
  // Covers the fetches that have no sign of their own elsewhere: a next page has the footer, the
  // first load the skeleton and a pull the refresh control. What remains is mainly a new term
  // whose answer is awaited over the rows of the last one.
  const searches = tenants.isFetching && !tenants.isFetchingNextPage && !tenants.isPending && !pull.refreshing;
  // The exit row runs the action with null, so busy with a null input puts the wheel there. With a
  // card as input the wheel goes to the row of that id, and the exit row is merely disabled.
  return (
    <View style={layout.screen}>
      <Header
        title="İşletme seç"
        subtitle={
          total === undefined ? 'Platform sahibi' : `${formatNumber(total)} işletme${term === '' ? '' : ' eşleşti'}`
        }
      />
      {neden === 'ozet' && (
        <View style={styles.hint}>
          <Building2 size={20} color={accent} />
          <Text style={[type.small, styles.fill]}>
            Günün özetini görmek için bir işletme seçin. İstediğiniz an değiştirebilirsiniz.
          </Text>
        </View>
      )}
      <SearchBox
        text={input}
        onChange={setInput}
        placeholder="İşletme adı, kısa ad ya da numara"
        label="İşletme ara"
        maxLength={LONGEST_SEARCH}
        busy={searches}
        style={styles.search}
      />
      {open !== null && (
        <ExitRow busy={enter.busy && enter.input === null} disabled={enter.busy} onPress={() => enter.run(null)} />
      )}
      <KeyboardRoom>
        <TenantList
          tenants={tenants}
          term={term}
          pull={pull}
          accent={accent}
          open={open}
          entering={enter.busy ? (enter.input?.id ?? null) : undefined}
          onPick={pick}
        />
      </KeyboardRoom>
    </View>
  );
}

/** The same list whichever tenant is open. The last search stays on screen until the next one has its answer. */
const useTenants = (term: string) =>
  useInfiniteQuery({
    queryKey: bizKeys.platformTenants(term),
    // pageParam is null for the first page and after that the cursor which the page before it
    // gave.
    queryFn: ({ pageParam }) => getApi().platformTenants(term, pageParam),
    initialPageParam: null as string | null,
    // Null tells the query that no page follows, which turns hasNextPage false; a missing cursor
    // is treated the same.
    getNextPageParam: (page) => page.next_cursor ?? null,
    staleTime: STALE_MS,
    placeholderData: keepPreviousData,
  });

/**
 * Leads back to the platform view. busy holds only while a tenant is being left, disabled also
 * while another is being entered.
 */
function ExitRow({ busy, disabled, onPress }: { busy: boolean; disabled: boolean; onPress: () => void }) {
  // The profile's name is used once its tenant is the open one; until then the card in the session
  // fills in. With no name from either, the row shows the id, such as #12.
  const name = useSession(({ me, tenantCard, tenantOverride }) =>
    me?.tenant?.id === tenantOverride ? me.tenant.name : tenantCard?.name,
  );
  const id = useSession(({ tenantOverride }) => tenantOverride);
  return (
    <PlainButton disabled={disabled} onPress={onPress} style={styles.exit} fade={0.8}>
      <LogOut size={20} color={colors.textMuted} />
      <View style={styles.fill}>
        <Text style={type.bodyStrong}>Platform görünümüne dön</Text>
        <Text style={type.caption} numberOfLines={2}>
          Şu an: {name || `#${id}`}
        </Text>
      </View>
      {busy && <Wheel color={colors.textMuted} />}
    </PlainButton>
  );
}

interface TenantListProps {
  tenants: ReturnType<typeof useTenants>;
  term: string;
  pull: ReturnType<typeof usePullToRefresh>;
  accent: string;
  open: number | null;
  /** The tenant that is being entered; null while one is being left, undefined while nothing happens. */
  entering: number | null | undefined;
  onPick: (tenant: PlatformTenant) => void;
}

/**
 * Chooses between skeleton, failure and list. A failure takes the whole space only when there are
 * no rows; otherwise it is left to the footer, so that a failed next page doesn't hide what is
 * already loaded.
 */
function TenantList({ tenants, term, pull, accent, open, entering, onPick }: TenantListProps) {
  const { bottom } = useSafeAreaInsets();
  const { data, error, isPending, isPlaceholderData, isError, isFetching, hasNextPage } = tenants;
  const reachEnd = useNextPage(tenants, term);
  // The same tenant may come on two pages. The first one is kept, which matters because the id is
  // also the row's key: 3, 1, 1, 2, 3 becomes 3, 1, 2.
  const rows = once(data?.pages.flatMap((page) => page.tenants) ?? []);
  // The rows are still those of the search before. That it found none says nothing about this one.
  if (isPending || (isPlaceholderData && !rows.length)) return <ListSkeleton rows={7} avatar={48} />;
  if (isError && !rows.length) return <ListFailure error={error} onRetry={() => void tenants.refetch()} />;

  // With a further page, the retry asks for that one. Without one, the failure came from fetching
  // the loaded pages again, so that is what is repeated.
  const loadMore = () => void (hasNextPage ? tenants.fetchNextPage() : tenants.refetch());
  // With 11 of 11 rows loaded the footer says that this is all; with 10 of 10 it stays empty.
  const end = listEnd({
    rows: rows.length,
    total: data?.pages[0]?.total ?? 0,
    loadsMore: isFetching && hasNextPage,
    failed: isError,
    hasMore: hasNextPage,
  });
  // While a tenant is being left, entering is null: it matches no id, so no row shows a wheel, yet
  // it isn't undefined, so all rows are disabled.
  return (
    <List
      {...searchedList}
      data={rows}
      keyExtractor={({ id }: PlatformTenant) => String(id)}
      renderItem={({ item }) => (
        <TenantRow
          t={item}
          current={item.id === open}
          busy={item.id === entering}
          disabled={entering !== undefined}
          accent={accent}
          onPress={onPick}
        />
      )}
      onEndReachedThreshold={AHEAD}
      onEndReached={reachEnd}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingTop: space.sm, paddingBottom: bottom + space.xl }}
      ListEmptyComponent={
        <EmptyState
          icon={<Search size={30} color={colors.textMuted} />}
          title={term ? 'Eşleşen işletme yok' : 'Henüz işletme yok'}
          text={term && `“${term}” için sonuç bulunamadı. Ad, kısa ad ya da işletme numarasıyla arayın.`}
        />
      }
      ListFooterComponent={<ListEnd end={end} onRetry={loadMore} />}
    />
  );
}

/**
 * An error that isEndpointMissing recognises is shown as a list closed to this user, with no
 * retry. Other errors get their message and a retry button.
 */
function ListFailure({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  if (isEndpointMissing(error)) {
    return (
      <EmptyState
        icon={<Building2 size={30} color={colors.textMuted} />}
        title="Bu liste size kapalı"
        text="İşletme seçici yalnızca platform sahibine açıktır."
      />
    );
  }
  return <LoadFailure title="İşletmeler yüklenemedi" text={errorMessage(error)} onRetry={onRetry} />;
}

/**
 * Whatever is not 'loading', 'end' or null is drawn as a failure, so a new value from listEnd
 * needs its own branch before the last return.
 */
function ListEnd({ end, onRetry }: { end: ReturnType<typeof listEnd>; onRetry: () => void }) {
  if (end === 'loading') return <LoadingWheel />;
  if (end === 'end') return <Text style={[type.caption, styles.end]}>Hepsi bu kadar</Text>;
  if (end === null) return null;
  return (
    <PlainButton onPress={onRetry}>
      <Text style={[type.small, styles.end, styles.failed]}>Devamı yüklenemedi · yeniden dene</Text>
    </PlainButton>
  );
}

/**
 * On the web, minWidth 0 lets a text column become narrower than its content, so a long name wraps
 * instead of pushing its neighbours out of the row.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  hint: {
    ...layout.row,
    gap: space.md,
    marginHorizontal: space.lg,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  search: { marginBottom: space.sm },
  exit: {
    ...layout.row,
    gap: space.md,
    marginHorizontal: space.lg,
    marginBottom: space.sm,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
  },
  end: { textAlign: 'center', paddingVertical: space.lg },
  failed: { color: colors.warning },
});
