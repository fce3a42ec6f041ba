import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage, getApi } from '@/api/apiFactory';
import { formatListTime } from '@/api/formatters';
import type { MentionItem } from '@/api/records/chat';
import { chatKeys } from '@/chat/engine/chatKeys';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { RichText } from '@/chat/engine/messages/RichText';
import { openMessage } from '@/chat/shared/openMessage';
import { useBackwardPages } from '@/chat/shared/useBackwardPages';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { AtSign } from '@/ui/icons';
import { alpha, colors, layout, type } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, ListSkeleton, LoadingWheel } from '@/ui/uiKit';

/** The messages that mention the user, from all conversations. */
export default function Bahsetmeler() {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const { pages, error, isPending, isFetchingNextPage, retry, fetchMore } = useBackwardPages({
    queryKey: chatKeys.mentions,
    fetchPage: (before) => getApi().mentions(before),
  });
  return (
    <View style={layout.screen}>
      <Header title="Bahsetmeler" subtitle="Senden @ile söz edilen mesajlar" />
      {isPending ? (
        <ListSkeleton rows={5} />
      ) : (
        <List
          data={pages.flatMap(({ items }) => items)}
          keyExtractor={keyOf}
          renderItem={({ item }) => <MentionRow item={item} accent={accent} />}
          onEndReachedThreshold={0.5}
          onEndReached={fetchMore}
          contentContainerStyle={{ paddingBottom: bottom + 16 }}
          ListHeaderComponent={error && <ErrorBanner text={errorMessage(error)} onRetry={retry} />}
          ListEmptyComponent={
            error ? null : (
              <EmptyState
                icon={<AtSign size={30} color={colors.textSubtle} />}
                title="Bahsetme yok"
                text="Biri sana @kullanıcıadı ile yazdığında burada görünür."
              />
            )
          }
          ListFooterComponent={isFetchingNextPage ? <LoadingWheel /> : null}
        />
      )}
    </View>
  );
}

const keyOf = ({ conversation, message }: MentionItem): string => `${conversation.id}-${message.id}`;

function MentionRow({ item, accent }: { item: MentionItem; accent: string }) {
  const { conversation, message } = item;
  const { user_id, user_name, user_avatar, body, mentions, created_at } = message;
  return (
    <Pressable
      // Not a button: a hidden text in it is one, and a browser allows no button inside another.
      onPress={() => openMessage(conversation.id, message.id)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Avatar uri={user_avatar} name={user_name} size={42} seed={user_id} />
      <View style={styles.texts}>
        <View style={styles.top}>
          <View style={styles.names}>
            <Text numberOfLines={1} style={styles.name}>
              {user_name}
            </Text>
            <Text numberOfLines={1} style={styles.place}>
              {`· ${conversationTitle(conversation)}`}
            </Text>
          </View>
          <Text style={type.caption}>{formatListTime(created_at)}</Text>
        </View>
        {/* The key hides spoilers again when the list reuses the row for another message. */}
        <RichText
          key={message.id}
          text={body}
          accent={accent}
          mentions={mentions}
          numberOfLines={3}
          style={styles.body}
        />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  pressed: { backgroundColor: alpha(colors.white, 0.04) },
  texts: { flex: 1, minWidth: 0, gap: 3 },
  top: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  names: { flex: 1, flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  name: { ...type.bodyStrong, flexShrink: 1 },
  place: { ...type.small, flexShrink: 1, color: colors.textSubtle },
  body: { ...type.body, fontSize: 14.5, lineHeight: 20, color: colors.textMuted },
});
