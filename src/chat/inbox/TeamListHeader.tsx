import { router } from 'expo-router';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { ChatFolder, ConversationSummary } from '@/api/records/chat';
import { folderUnread } from '@/chat/engine/conversations/folderRules';
import { sideways } from '@/platform/rowEnds';
import { Archive, ChevronRight, FolderPlus, MessageSquare } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { Chip, ChipRow, IconButton, PlainButton, SearchBox } from '@/ui/uiKit';
import { MessageShortcuts, Shortcut } from './Shortcut';
import { filterChips, type TeamFilter } from './teamListRules';

const SEARCH_FROM = 2;

interface TeamListHeaderProps {
  list: readonly ConversationSummary[];
  archived: readonly ConversationSummary[];
  folders: readonly ChatFolder[];
  /** Largest number of folders; null if the advanced tools are off. */
  foldersMax: number | null;
  requests: number;
  platform: boolean;
  accent: string;
  filter: TeamFilter;
  onFilter(filter: TeamFilter): void;
  search: string;
  onSearch(text: string): void;
}

/** The part above the rows; it scrolls with them. */
export function TeamListHeader(props: TeamListHeaderProps) {
  const { foldersMax, platform, filter, onFilter, search, onSearch } = props;
  const tools = foldersMax !== null;
  const wanted = search.trim();
  const searchMessages =
    tools && wanted.length >= SEARCH_FROM
      ? () => router.push({ pathname: '/mesaj-ara', params: { q: wanted } })
      : undefined;
  return (
    <View style={styles.header}>
      <SearchBox
        placeholder={platform ? 'Kişi ya da işletme ara' : 'Sohbetlerde ara'}
        label="Sohbetlerde ara"
        text={search}
        onChange={onSearch}
        onSubmit={searchMessages}
      />
      {searchMessages && (
        <PlainButton onPress={searchMessages} style={styles.inMessages}>
          <MessageSquare size={17} color={props.accent} />
          <Text numberOfLines={1} style={styles.inMessagesText}>
            {`“${wanted}” için mesajlarda ara`}
          </Text>
          <ChevronRight size={17} color={colors.textSubtle} />
        </PlainButton>
      )}
      <Chips {...props} />
      {tools && filter === 'all' && search === '' && <Shortcuts {...props} />}
      {tools && filter === 'archived' && <ArchiveNote onClose={() => onFilter('all')} />}
    </View>
  );
}

function Chips({ list, folders, foldersMax, requests, platform, filter, onFilter }: TeamListHeaderProps) {
  return (
    <ChipRow
      after={
        foldersMax !== null &&
        folders.length < foldersMax && (
          <IconButton label="Yeni klasör" size={34} onPress={() => router.push('/klasor')} style={styles.newFolder}>
            <FolderPlus size={16} color={colors.textMuted} />
          </IconButton>
        )
      }
    >
      {filterChips(platform).map(({ key, label }) => (
        <Chip
          key={key}
          label={label}
          active={filter === key}
          count={key === 'requests' ? requests : 0}
          onPress={() => onFilter(key)}
        />
      ))}
      {foldersMax !== null && (
        <>
          <Chip label="Okunmamış" active={filter === 'unread'} onPress={() => onFilter('unread')} />
          {folders.map((folder) => (
            <Chip
              key={folder.id}
              label={folder.name}
              active={filter === `folder:${folder.id}`}
              count={folderUnread(folder, list)}
              onPress={() => onFilter(`folder:${folder.id}`)}
              onLongPress={() => editFolder(folder.id)}
            />
          ))}
        </>
      )}
    </ChipRow>
  );
}

export const editFolder = (id: number): void => router.push({ pathname: '/klasor', params: { id: String(id) } });

function Shortcuts({ list, archived, accent, onFilter }: TeamListHeaderProps) {
  return (
    <ScrollView {...sideways} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.strip}>
      <MessageShortcuts list={list} accent={accent} />
      {archived.length > 0 && (
        <Shortcut
          icon={Archive}
          label={`Arşiv · ${archived.length}`}
          count={archived.filter(({ unread }) => unread > 0).length}
          accent={accent}
          onPress={() => onFilter('archived')}
        />
      )}
    </ScrollView>
  );
}

/** Explains the archive, with a button to leave it. */
export function ArchiveNote({ onClose }: { onClose: () => void }) {
  return (
    <View style={styles.note}>
      <Archive size={16} color={colors.textSubtle} />
      <Text style={styles.noteText}>Arşivlenen sohbetler. Sessiz olmayanlar yeni mesajla listeye döner.</Text>
      <PlainButton onPress={onClose} hitSlop={12}>
        <Text style={styles.noteLink}>Kapat</Text>
      </PlainButton>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 10, paddingTop: 4, paddingBottom: 8 },
  inMessages: {
    ...layout.row,
    gap: 10,
    minHeight: 42,
    marginHorizontal: 16,
    paddingHorizontal: 13,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  inMessagesText: { ...type.small, flex: 1, color: colors.text },
  strip: { gap: 8, paddingHorizontal: 16, alignItems: 'center' },
  newFolder: { borderWidth: 1, borderStyle: 'dashed', borderColor: colors.borderStrong },
  note: { ...layout.row, gap: 10, marginHorizontal: 16, paddingVertical: 4 },
  noteText: { ...type.caption, flex: 1 },
  noteLink: { ...type.small, color: colors.link, fontWeight: '700' },
});
