import { useQuery } from '@tanstack/react-query';
import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useProConfig } from '@/chat/engine/config/proChatSettings';
import { toggleArchive, togglePin, toggleRead } from '@/chat/engine/conversations/chatListActions';
import { useChatCounts, useConversations } from '@/chat/engine/conversations/conversationList';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { searchedList } from '@/ui/searchedList';
import { Button, EmptyState, ErrorBanner, haptic, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { useArchivedConversations } from '../archivedConversations';
import { DRAW_DISTANCE } from '../ConversationRow';
import { RequestsList } from '../RequestsList';
import { chooseMute, openConversation, openConversationMenu } from '../rowActions';
import { SwipeRow } from '../SwipeRow';
import { InboxListHeader } from './InboxListHeader';
import { InboxRow } from './InboxRow';
import { InboxGlow, InboxHeader } from './inboxParts';
import { INBOX_BG, type InboxFilter, inboxRows } from './inboxRules';
import { PersonalEmpty } from './PersonalEmpty';

const LIVE_FRESH_MS = 15_000;
const LIVE_EVERY_MS = 30_000;
const GLOW_BELOW_INSET = 300;

const NOTHING: never[] = [];

const useWatchLive = () =>
  useQuery({
    queryKey: chatKeys.watchLive,
    queryFn: async () => (await getApi().watchLive()).live,
    staleTime: LIVE_FRESH_MS,
    refetchInterval: LIVE_EVERY_MS,
    retry: false,
  });

/** The messages tab of personal accounts. */
export function PersonalMessages() {
  const { top } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const accent = useAccent();
  const pro = useProConfig() !== null;
  const conversations = useConversations();
  const archive = useArchivedConversations(pro);
  const live = useWatchLive();
  const requests = useChatCounts((counts) => counts.requests);
  const [filter, setFilter] = useState<InboxFilter>('all');
  const [searching, setSearching] = useState(false);
  const [search, setSearch] = useState('');
  const pull = usePullToRefresh(() => [conversations.refetch(), live.refetch()]);

  const list = conversations.data?.list ?? NOTHING;
  const active = list.filter(({ user_archived }) => !user_archived);
  const archived = archive.data ?? NOTHING;
  const { error } = conversations;

  const closeSearch = () => {
    setSearching(false);
    setSearch('');
  };
  const toggleSearch = () => {
    haptic.select();
    if (searching) closeSearch();
    else setSearching(true);
  };

  const instead = () => {
    if (filter === 'requests') {
      return (
        <View style={styles.requests}>
          <RequestsList />
        </View>
      );
    }
    if (error) return null;
    if (!conversations.data) return <ListSkeleton rows={8} />;
    return <NoRows filter={filter} search={search} accent={accent} />;
  };

  return (
    <View style={styles.screen}>
      <InboxGlow height={top + GLOW_BELOW_INSET} />
      <InboxHeader top={top} onSearch={toggleSearch} onNew={() => router.push('/yeni-sohbet')} />
      <KeyboardRoom enabled={isFocused}>
        <List
          data={inboxRows(filter, active, archived, search)}
          renderItem={({ item }) => <PersonalRow c={item} swipes={pro} />}
          keyExtractor={keyOf}
          drawDistance={DRAW_DISTANCE}
          {...searchedList}
          refreshControl={<RefreshControl {...pull} />}
          ListHeaderComponent={
            <>
              <InboxListHeader
                active={active}
                archivedCount={archived.length}
                live={live.data}
                requests={requests}
                pro={pro}
                accent={accent}
                filter={filter}
                onFilter={setFilter}
                searching={searching}
                search={search}
                onSearch={setSearch}
                onToggleSearch={toggleSearch}
                onCloseSearch={closeSearch}
              />
              {error && <ErrorBanner text={errorMessage(error)} onRetry={() => void conversations.refetch()} />}
            </>
          }
          ListEmptyComponent={instead()}
        />
      </KeyboardRoom>
    </View>
  );
}

const keyOf = ({ id }: ConversationSummary): string => String(id);

const PersonalRow = ({ c, swipes }: { c: ConversationSummary; swipes: boolean }) => (
  <SwipeRow
    c={c}
    enabled={swipes}
    bg={INBOX_BG}
    onRead={toggleRead}
    onPin={togglePin}
    onMute={chooseMute}
    onArchive={toggleArchive}
  >
    <InboxRow c={c} onPress={openConversation} onLongPress={openConversationMenu} />
  </SwipeRow>
);

interface NoRowsProps {
  filter: InboxFilter;
  search: string;
  accent: string;
}

function NoRows({ filter, search, accent }: NoRowsProps) {
  if (search !== '') return <EmptyState title="Sonuç yok" text={`"${search}" ile eşleşen sohbet bulunamadı.`} />;
  switch (filter) {
    case 'groups':
      return (
        <EmptyState
          title="Henüz grubun yok"
          text="Sohbet ettiğin kişilerle bir grup kur; adını sen koy, istediğin zaman kişi ekle."
          action={<Button title="Grup kur" size="md" onPress={() => router.push('/yeni-grup')} />}
        />
      );
    case 'archived':
      return <EmptyState title="Arşiv boş" text="Bir sohbeti sola kaydırıp “Arşivle”ye dokunun." />;
    case 'unread':
      return <EmptyState title="Okunmamış mesaj yok" text="Hepsini okudun." />;
    default:
      return <PersonalEmpty accent={accent} />;
  }
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: INBOX_BG },
  // The margins here are wider than those of the cards.
  requests: { flexGrow: 1, paddingHorizontal: 4 },
});
