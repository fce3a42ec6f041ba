import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { MediaType, Message } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { useBackwardPages } from '@/chat/shared/useBackwardPages';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { FileText, Images, Link, type LucideIcon, Mic } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Chip, ChipRow, EmptyState, ErrorBanner, Header, LoadingWheel } from '@/ui/uiKit';
import { MediaRow } from './MediaRow';
import { photoOf } from './mediaRules';
import { PhotoCell } from './PhotoCell';

interface MediaTab {
  key: MediaType;
  label: string;
  icon: LucideIcon;
  emptyTitle: string;
  emptyText: string;
}

const MEDIA_TABS: readonly MediaTab[] = [
  {
    key: 'photo',
    label: 'Fotoğraflar',
    icon: Images,
    emptyTitle: 'Fotoğraf yok',
    emptyText: 'Bu sohbette paylaşılan fotoğraflar burada görünür.',
  },
  {
    key: 'file',
    label: 'Belgeler',
    icon: FileText,
    emptyTitle: 'Belge yok',
    emptyText: 'Paylaşılan PDF ve belgeler burada toplanır.',
  },
  {
    key: 'link',
    label: 'Bağlantılar',
    icon: Link,
    emptyTitle: 'Bağlantı yok',
    emptyText: 'Mesajlardaki bağlantılar önizlemeleriyle burada.',
  },
  {
    key: 'voice',
    label: 'Sesler',
    icon: Mic,
    emptyTitle: 'Sesli mesaj yok',
    emptyText: 'Sesli mesajlar burada listelenir.',
  },
];

/** The photos, files, links and voice messages of one conversation. */
export default function SohbetMedya() {
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const [tab, setTab] = useState(MEDIA_TABS[0]!);
  const row = useConversations().data?.list.find((one) => one.id === id);
  return (
    <View style={styles.screen}>
      <Header title="Medya ve dosyalar" subtitle={row && conversationTitle(row)} />
      <ChipRow style={styles.chips}>
        {MEDIA_TABS.map((one) => (
          <Chip key={one.key} label={one.label} active={one === tab} onPress={() => setTab(one)} />
        ))}
      </ChipRow>
      <MediaList key={tab.key} id={id} tab={tab} />
    </View>
  );
}

const COLUMNS = 3;
const GAP = 4;

function MediaList({ id, tab }: { id: number; tab: MediaTab }) {
  const { key, icon: Icon, emptyTitle, emptyText } = tab;
  const { pages, error, isPending, isFetchingNextPage, retry, fetchMore } = useBackwardPages({
    queryKey: chatKeys.media(id, key),
    fetchPage: (before) => getApi().media(id, key, before),
  });
  const accent = useAccent();
  const { width } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const items = pages.flatMap((page) => page.items);
  const isGrid = key === 'photo';
  const size = Math.floor((width - (COLUMNS - 1) * GAP) / COLUMNS);

  if (isPending) return <LoadingWheel />;
  return (
    <>
      {error && <ErrorBanner text={errorMessage(error)} onRetry={retry} />}
      {/* The last column's space stands outside the window. */}
      <View style={[layout.fill, isGrid && styles.grid]}>
        <List
          data={items}
          numColumns={isGrid ? COLUMNS : 1}
          keyExtractor={keyOf}
          getItemType={(item) => (isGrid && photoOf(item) ? 'cell' : 'row')}
          overrideItemLayout={(layout, item) => {
            if (isGrid && !photoOf(item)) layout.span = COLUMNS;
          }}
          renderItem={({ item }) => {
            const photo = isGrid ? photoOf(item) : null;
            if (!photo) return <MediaRow conversationId={id} tab={key} message={item} accent={accent} />;
            return (
              <View style={styles.cell}>
                <PhotoCell conversationId={id} message={item} photo={photo} size={size} />
              </View>
            );
          }}
          onEndReached={fetchMore}
          onEndReachedThreshold={0.5}
          contentContainerStyle={{ paddingBottom: bottom + 16 }}
          ListEmptyComponent={
            error ? null : (
              <EmptyState icon={<Icon size={30} color={colors.textSubtle} />} title={emptyTitle} text={emptyText} />
            )
          }
          ListFooterComponent={isFetchingNextPage ? <LoadingWheel /> : null}
        />
      </View>
    </>
  );
}

const keyOf = ({ id }: Message): string => String(id);

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg, overflow: 'hidden' },
  chips: { paddingTop: 4, paddingBottom: 12 },
  grid: { marginRight: -GAP },
  cell: { paddingRight: GAP, paddingBottom: GAP },
});
