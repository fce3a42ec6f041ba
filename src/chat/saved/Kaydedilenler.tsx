import { useQuery } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import { RefreshControl, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { SavedItem, SavedPage } from '@/api/records/chat';
import { putAnswer, queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { newestChoice } from '@/chat/engine/threads/messageChanges';
import { openMessage } from '@/chat/shared/openMessage';
import { List } from '@/platform/list';
import { orToast } from '@/services/orToast';
import { repeated } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { BookmarkMinus } from '@/ui/icons';
import { layout, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, haptic, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { SavedRow } from './SavedRow';
import { SelfCard } from './SelfCard';

/** The saved messages of all conversations. */
export default function Kaydedilenler() {
  const navigation = useNavigation();
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const { data, error, isPending, refetch } = useQuery({ queryKey: chatKeys.saved, queryFn: () => getApi().saved() });
  const pull = usePullToRefresh(() => [refetch()]);
  const items = data?.items ?? [];
  const card = <SelfCard accent={accent} isInFront={() => navigation.isFocused()} />;

  return (
    <View style={layout.screen}>
      <Header title="Kaydedilenler" />
      {isPending ? (
        <>
          {card}
          <ListSkeleton rows={5} />
        </>
      ) : (
        <List
          data={items}
          keyExtractor={keyOf}
          renderItem={({ item }) => (
            <SavedRow
              item={item}
              accent={accent}
              onPress={() => open(item)}
              onLongPress={() => askToRemove(() => remove(item.message_id))}
            />
          )}
          refreshControl={<RefreshControl {...pull} />}
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
          ListHeaderComponent={
            <>
              {card}
              {error && <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />}
              {items.length > 0 && (
                <Text role="heading" style={styles.label}>
                  KAYDEDİLEN MESAJLAR
                </Text>
              )}
            </>
          }
          ListEmptyComponent={
            error ? null : (
              <EmptyState
                pemmo
                title="Henüz kaydedilen yok"
                text="Bir mesaja basılı tutup “Kaydet”e dokunun; burada toplanır."
              />
            )
          }
        />
      )}
    </View>
  );
}

const keyOf = ({ message_id }: SavedItem): string => String(message_id);

function open({ conversation, message_id }: SavedItem): void {
  if (!conversation) {
    toast.info('Sohbet artık yok');
    return;
  }
  haptic.select();
  openMessage(conversation.id, message_id);
}

const askToRemove = (onRemove: () => void): void =>
  actionSheet.show({
    title: 'Kaydedilenlerden çıkarılsın mı?',
    options: [
      {
        label: 'Çıkar',
        icon: BookmarkMinus,
        destructive: true,
        onPress: onRemove,
      },
    ],
  });

async function remove(messageId: number): Promise<void> {
  // In its conversation the message may be saved again meanwhile.
  const isWanted = newestChoice(messageId, { saved: false });
  hideSaved(messageId);
  const done = await orToast(
    'Yapılamadı',
    repeated(() => getApi().unsave(messageId), isWanted),
  );
  // Hidden again, since a failure beside it may have fetched the whole list anew.
  if (done) hideSaved(messageId);
  else void queryClient.invalidateQueries({ queryKey: chatKeys.saved });
}

const hideSaved = (messageId: number): void =>
  putAnswer<SavedPage>(
    chatKeys.saved,
    (page) => page && { ...page, items: page.items.filter(({ message_id }) => message_id !== messageId) },
  );

const styles = StyleSheet.create({
  label: { ...type.label, marginHorizontal: 20, marginTop: 14, marginBottom: 10 },
});
