/*
 * Shows the search screen: a text box and filter chips above either a hint or the found messages.
 * The controls read the live filters and change them at once, while the search uses the applied
 * ones, which follow after a pause in typing. buildSearchQuery decides whether the applied filters
 * are enough for a search; only then is Hits mounted, which loads the pages and asks for more as
 * the list nears its end.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { MessageHit, MessageSearchPage } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { activeFilterCount, buildSearchQuery, EMPTY_FILTERS } from '@/chat/engine/messages/messageSearch';
import { useBackwardPages } from '@/chat/shared/useBackwardPages';
import { useRouteTexts } from '@/chat/shared/useRouteTexts';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Search, SearchX } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, LoadingWheel } from '@/ui/uiKit';
import { FilterRow } from './FilterRow';
import { HitRow } from './HitRow';
import { SearchBar } from './SearchBar';
import { type Filters, useFilters } from './useFilters';

/**
 * A conv of '5' limits the search to conversation 5. A missing or empty conv means all
 * conversations, and a missing or empty title shows as 'Bu sohbet'.
 */
const firstFilters = ({ q, conv, title }: Partial<Record<'q' | 'conv' | 'title', string>>): Filters => ({
  ...EMPTY_FILTERS,
  q: q ?? '',
  conversation: conv ? { id: Number(conv), title: title || 'Bu sohbet' } : null,
});

/** Finds messages in every conversation of the user. */
export default function MesajAra() {
  const params = useRouteTexts<'q' | 'conv' | 'title'>();
  // The parameters only seed the state on the first render; later changes to them leave the
  // filters alone.
  const { live, applied, change } = useFilters(() => firstFilters(params));
  const accent = useAccent();
  const isAsking = buildSearchQuery(applied) !== null;
  // Counted from the live filters, so the hint answers a tapped chip at once.
  const active = activeFilterCount(live);
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <SearchBar text={live.q} onChange={(q) => change({ q })} />
        <FilterRow filters={live} change={change} accent={accent} />
        {isAsking ? (
          <Hits filters={applied} accent={accent} />
        ) : (
          <EmptyState
            icon={<Search size={30} color={colors.textSubtle} />}
            title="Tüm sohbetlerde ara"
            text={`En az 2 harf yazın ya da tür / kişi süzgeci seçin.${active ? ` (${active} süzgeç etkin)` : ''}`}
          />
        )}
      </KeyboardRoom>
    </View>
  );
}

function Hits({ filters, accent }: { filters: Filters; accent: string }) {
  // The key and the request get their query from the same function, so new filters lead to their
  // own set of pages instead of adding to the old one.
  const { pages, error, isPending, isFetchingNextPage, retry, fetchMore } = useBackwardPages<MessageSearchPage>({
    queryKey: chatKeys.search(buildSearchQuery(filters)),
    // Built anew for each page: the day may have changed.
    fetchPage: (before) => getApi().searchMessages(buildSearchQuery(filters, Date.now(), before) ?? {}),
  });
  const { bottom } = useSafeAreaInsets();
  // Pages are kept from new to old, so joining them in order needs no sorting.
  const hits = pages.flatMap(({ messages }) => messages);
  // Only until the first page arrives or fails. After a failure the banner shows above an empty
  // list, which then leaves out 'Sonuç yok', as nothing is known about the results.
  if (isPending) return <LoadingWheel />;
  return (
    <>
      {error && <ErrorBanner text={errorMessage(error)} onRetry={retry} />}
      <View style={layout.fill}>
        <List
          data={hits}
          keyExtractor={keyOf}
          renderItem={({ item }) => <HitRow hit={item} q={filters.q} accent={accent} />}
          onEndReached={fetchMore}
          onEndReachedThreshold={0.5}
          {...searchedList}
          contentContainerStyle={{ paddingBottom: bottom + 16 }}
          ListEmptyComponent={
            error ? null : (
              <EmptyState
                icon={<SearchX size={30} color={colors.textSubtle} />}
                title="Sonuç yok"
                text="Farklı bir sözcük deneyin ya da süzgeçleri kaldırın."
              />
            )
          }
          ListFooterComponent={isFetchingNextPage ? <LoadingWheel /> : null}
        />
      </View>
    </>
  );
}

/**
 * Both ids together, as the list mixes conversations: message 7 of conversation 5 gives '5-7'.
 */
const keyOf = ({ conversation_id, id }: MessageHit): string => `${conversation_id}-${id}`;
