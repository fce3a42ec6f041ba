import { router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, View } from 'react-native';
import { useMyProfile } from '@/account/core/ownProfile';
import { usePersonal } from '@/api/accountHooks';
import { errorMessage } from '@/api/errors';
import type { ConversationSummary } from '@/api/records/chat';
import { isPlatformOwner, useSession } from '@/api/sessionStore';
import { useProConfig } from '@/chat/engine/config/proChatSettings';
import { useFolders } from '@/chat/engine/conversations/chatFolders';
import { toggleArchive, togglePin, toggleRead } from '@/chat/engine/conversations/chatListActions';
import { useChatCounts, useConversations } from '@/chat/engine/conversations/conversationList';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { Archive, FolderPlus, Search, SquarePen, UserSearch } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner, Header, IconButton, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { useArchivedConversations } from './archivedConversations';
import { ConversationRow, DRAW_DISTANCE } from './ConversationRow';
import { CommunityTeaserStrip } from './communityTeaser';
import { PersonalEmpty } from './personal/PersonalEmpty';
import { RequestsList } from './RequestsList';
import { chooseMute, openConversation, openConversationMenu } from './rowActions';
import { SwipeRow } from './SwipeRow';
import { editFolder, TeamListHeader } from './TeamListHeader';
import { folderOf, type TeamFilter, teamRows } from './teamListRules';

const NOTHING: never[] = [];

/** The messages tab of business and platform accounts. */
export function TeamMessages() {
  const personal = usePersonal();
  const platform = useSession(({ me }) => isPlatformOwner(me));
  const isFocused = useIsFocused();
  const accent = useAccent();
  const pro = useProConfig();
  const tools = pro !== null && !platform;
  const conversations = useConversations();
  const folders = useFolders(tools);
  const archive = useArchivedConversations(tools);
  const requests = useChatCounts((counts) => counts.requests);
  const [filter, setFilter] = useState<TeamFilter>('all');
  const [search, setSearch] = useState('');
  const pull = usePullToRefresh(() =>
    (tools ? [conversations, folders, archive] : [conversations]).map(({ refetch }) => refetch()),
  );

  const list = conversations.data?.list ?? NOTHING;
  const lists = { list, archived: archive.data ?? NOTHING, folders: folders.data ?? NOTHING };
  const rows = teamRows({ ...lists, filter, search, platform });
  const isPlain = filter === 'all' && search === '';
  const { error } = conversations;

  const instead = () => {
    if (filter === 'requests') return <RequestsList />;
    if (error) return null;
    if (!conversations.data) return <ListSkeleton rows={8} />;
    if (personal && isPlain) return <PersonalEmpty accent={accent} />;
    return <NoRows filter={filter} search={search} platform={platform} />;
  };

  return (
    <View style={layout.screen}>
      <TopBar platform={platform} tools={tools} />
      <KeyboardRoom enabled={isFocused}>
        <List
          data={rows}
          renderItem={({ item }) => <TeamRow c={item} accent={accent} tools={tools} />}
          keyExtractor={keyOf}
          drawDistance={DRAW_DISTANCE}
          {...searchedList}
          refreshControl={<RefreshControl {...pull} />}
          ListHeaderComponent={
            <>
              <TeamListHeader
                {...lists}
                foldersMax={tools ? pro.folders_max : null}
                requests={requests}
                platform={platform}
                accent={accent}
                filter={filter}
                onFilter={setFilter}
                search={search}
                onSearch={setSearch}
              />
              {error && filter !== 'requests' && (
                <ErrorBanner text={errorMessage(error)} onRetry={() => void conversations.refetch()} />
              )}
            </>
          }
          ListEmptyComponent={instead()}
          ListFooterComponent={personal && isPlain && rows.length > 0 ? <CommunityTeaserStrip /> : null}
        />
      </KeyboardRoom>
    </View>
  );
}

const keyOf = ({ id }: ConversationSummary): string => String(id);

interface TeamRowProps {
  c: ConversationSummary;
  accent: string;
  tools: boolean;
}

const TeamRow = ({ c, accent, tools }: TeamRowProps) => (
  <SwipeRow c={c} enabled={tools} onRead={toggleRead} onPin={togglePin} onMute={chooseMute} onArchive={toggleArchive}>
    <ConversationRow c={c} accent={accent} onPress={openConversation} onLongPress={openConversationMenu} />
  </SwipeRow>
);

function TopBar({ platform, tools }: { platform: boolean; tools: boolean }) {
  const user = useSession(({ me }) => me?.user);
  const { data: profile } = useMyProfile();
  return (
    <Header
      title={platform ? 'Destek' : 'Mesajlar'}
      large
      back={false}
      right={
        <>
          {tools && (
            <IconButton label="Mesajlarda ara" onPress={() => router.push('/mesaj-ara')}>
              <Search size={22} color={colors.text} />
            </IconButton>
          )}
          {platform ? (
            <IconButton label="Kullanıcı ara" onPress={() => router.push('/destek')}>
              <UserSearch size={22} color={colors.text} />
            </IconButton>
          ) : (
            <IconButton label="Yeni sohbet" onPress={() => router.push('/yeni-sohbet')}>
              <SquarePen size={22} color={colors.text} />
            </IconButton>
          )}
          <IconButton label="Profilim" onPress={() => router.push('/profil')}>
            <Avatar
              uri={profile?.avatar}
              name={profile?.chat_name || profile?.name || user?.name}
              seed={user?.id}
              size={32}
            />
          </IconButton>
        </>
      }
    />
  );
}

interface NoRowsProps {
  filter: TeamFilter;
  search: string;
  platform: boolean;
}

function NoRows({ filter, search, platform }: NoRowsProps) {
  const folderId = folderOf(filter);
  if (filter === 'archived') {
    return (
      <EmptyState
        icon={<Archive size={30} color={colors.textSubtle} />}
        title="Arşiv boş"
        text={
          platform
            ? 'Bir sohbetin bilgi sayfasında “Arşivle”ye dokunun.'
            : 'Bir sohbeti sola kaydırıp “Arşivle”ye dokunun.'
        }
      />
    );
  }
  if (folderId !== null) {
    return (
      <EmptyState
        icon={<FolderPlus size={30} color={colors.textSubtle} />}
        title="Klasör boş"
        text="Klasöre sohbet ya da tür eklemek için klasör çipine basılı tutun."
        action={<Button title="Klasörü düzenle" variant="secondary" size="md" onPress={() => editFolder(folderId)} />}
      />
    );
  }
  if (search !== '') return <EmptyState title="Sonuç yok" text={`"${search}" ile eşleşen sohbet bulunamadı.`} />;
  return (
    <EmptyState
      title="Burada henüz sohbet yok"
      text={
        platform
          ? 'İşletmelerden destek mesajı geldiğinde burada görünür.'
          : 'Sağ üstteki düğmeyle ekibinizden birine yazın ya da grup kurun.'
      }
    />
  );
}
