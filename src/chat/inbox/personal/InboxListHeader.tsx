import { router } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import type { WatchLiveItem } from '@/api/records/watch';
import { sideways } from '@/platform/rowEnds';
import { Archive, MessageSquare, Search, X } from '@/ui/icons';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { IconButton, PlainInput } from '@/ui/uiKit';
import { openConversation } from '../rowActions';
import { MessageShortcuts, Shortcut } from '../Shortcut';
import { ArchiveNote } from '../TeamListHeader';
import { InboxChip, LiveCard, PeopleStrip } from './inboxParts';
import { type InboxFilter, liveCard, peopleStrip, unreadChats } from './inboxRules';

const SEARCH_FROM = 2;

interface InboxListHeaderProps {
  active: readonly ConversationSummary[];
  archivedCount: number;
  live: readonly WatchLiveItem[] | undefined;
  requests: number;
  /** Whether the advanced chat tools are on. */
  pro: boolean;
  accent: string;
  filter: InboxFilter;
  onFilter(filter: InboxFilter): void;
  searching: boolean;
  search: string;
  onSearch(text: string): void;
  /** Also gives touch feedback. */
  onToggleSearch: () => void;
  onCloseSearch: () => void;
}

/** The part above the rows; it scrolls with them. */
export function InboxListHeader(props: InboxListHeaderProps) {
  const { active, requests, filter, onFilter, searching } = props;
  const chip = (key: InboxFilter, label: string, count?: number) => (
    <InboxChip key={key} label={label} active={filter === key} count={count} onPress={() => onFilter(key)} />
  );
  return (
    <View style={styles.header}>
      {searching ? <SearchTools {...props} /> : <PeopleAndLive {...props} />}
      <View role="tablist" style={styles.chips}>
        {chip('all', 'Tümü')}
        {chip('unread', 'Okunmamış', unreadChats(active))}
        {chip('groups', 'Gruplar')}
        {requests > 0 && chip('requests', 'İstekler', requests)}
      </View>
      {filter === 'archived' && <ArchiveNote onClose={() => onFilter('all')} />}
    </View>
  );
}

const openNewChat = () => router.push('/yeni-sohbet');

function PeopleAndLive({ active, live, filter }: InboxListHeaderProps) {
  const people = filter === 'all' ? peopleStrip(active) : [];
  const now = liveCard(live, active);
  return (
    <>
      {people.length > 0 && <PeopleStrip people={people} onOpen={openConversation} onAdd={openNewChat} />}
      {now && (
        <LiveCard
          {...now}
          onPress={() => router.push({ pathname: '/izle/[id]', params: { id: String(now.conv.id) } })}
        />
      )}
    </>
  );
}

function SearchTools(props: InboxListHeaderProps) {
  const { active, archivedCount, pro, accent, onFilter, search, onSearch, onToggleSearch, onCloseSearch } = props;
  const wanted = search.trim();
  const searchMessages =
    pro && wanted.length >= SEARCH_FROM
      ? () => router.push({ pathname: '/mesaj-ara', params: { q: wanted } })
      : undefined;
  return (
    <>
      <View style={styles.box}>
        <Search size={18} color={colors.textSubtle} />
        <PlainInput
          autoFocus
          value={search}
          onChangeText={onSearch}
          onSubmitEditing={searchMessages}
          returnKeyType="search"
          placeholder="Sohbetlerde ara"
          placeholderTextColor={colors.textSubtle}
          aria-label="Sohbetlerde ara"
          style={styles.input}
        />
        <IconButton label="Aramayı kapat" size={36} onPress={onToggleSearch}>
          <X size={18} color={colors.textMuted} />
        </IconButton>
      </View>
      {pro && (
        <ScrollView {...sideways} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.strip}>
          {searchMessages && (
            <Shortcut icon={MessageSquare} label="Mesajlarda ara" accent={accent} onPress={searchMessages} />
          )}
          <MessageShortcuts list={active} accent={accent} />
          {archivedCount > 0 && (
            <Shortcut
              icon={Archive}
              label={`Arşiv · ${archivedCount}`}
              accent={accent}
              onPress={() => {
                onFilter('archived');
                onCloseSearch();
              }}
            />
          )}
        </ScrollView>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  header: { gap: 14, paddingTop: 4, paddingBottom: 8 },
  // In rows, whatever the letters: at the end of one that scrolls, nobody would find who wants to write to them.
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 20 },
  strip: { gap: 8, paddingHorizontal: 20, alignItems: 'center' },
  box: {
    ...layout.row,
    gap: 10,
    minHeight: 46,
    marginHorizontal: 20,
    paddingLeft: 15,
    paddingRight: 5,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.08),
  },
  input: { paddingVertical: 10, fontSize: 15.5 },
});
