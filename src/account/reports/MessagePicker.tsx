import { useQuery } from '@tanstack/react-query';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatListTime } from '@/api/formatters';
import type { Message } from '@/api/records/chat';
import { previewText } from '@/chat/engine/messages/messageDelivery';
import { useThreads } from '@/chat/engine/threads/threads';
import { List } from '@/platform/list';
import { toast } from '@/services/toastStore';
import { useAccent } from '@/ui/accent';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, LoadingWheel } from '@/ui/uiKit';
import type { ReportTarget } from '../core/reportTarget';
import { CheckMark, type StepProps } from './parts';

const SHOWN = 150;
const FRESH_MS = 30_000;

const isSelectable = ({ id, deleted, pending, type: kind }: Message) =>
  id > 0 && !deleted && !pending && kind !== 'system';

/** The conversation's messages, newest first: those at hand, else what the server tells. */
function useMessages(conversationId: number) {
  const thread = useThreads(({ threads }) => threads[conversationId]);
  const opened = thread?.status === 'ready' ? thread.messages.filter(isSelectable) : [];
  const asked = useQuery({
    queryKey: ['report-messages', conversationId],
    queryFn: () => getApi().messages(conversationId),
    staleTime: FRESH_MS,
    enabled: opened.length === 0,
  });
  const messages = opened.length ? opened : (asked.data?.messages.filter(isSelectable) ?? []);
  return { messages: messages.slice(-SHOWN).reverse(), isLoading: asked.isLoading, isFailed: asked.isError };
}

/** Chooses messages as evidence. The reported one goes along in any case. */
export function MessagePicker({ state, dispatch, target }: StepProps & { target: ReportTarget }) {
  const accent = useAccent();
  const { messages, isLoading, isFailed } = useMessages(target.conversationId ?? 0);
  const { messageIds, limits } = state;
  const isFull = messageIds.length >= limits.maxMessages;

  const toggle = (id: number) => {
    if (isFull && !messageIds.includes(id)) {
      toast.info(`En fazla ${limits.maxMessages} mesaj`, 'Önce bir mesajın seçimini kaldırın.');
      return;
    }
    haptic.select();
    dispatch({ type: 'toggleMessage', id });
  };

  if (isLoading) return <LoadingWheel />;
  if (!messages.length) {
    return <Text style={styles.none}>{isFailed ? 'Mesajlar yüklenemedi.' : 'Seçilebilecek mesaj yok.'}</Text>;
  }
  return (
    <>
      <Text accessibilityLiveRegion="polite" style={styles.count}>
        {messageIds.length}/{limits.maxMessages} seçildi{isFull ? ' · sınıra ulaşıldı' : ''}
      </Text>
      <List
        data={messages}
        keyExtractor={({ id }) => String(id)}
        contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: space.sm }}
        renderItem={({ item }) => {
          const isReported = item.id === target.messageId;
          const isPicked = messageIds.includes(item.id);
          const preview = previewText(item);
          const isOff = isReported || (isFull && !isPicked);
          return (
            <Pressable
              role="checkbox"
              aria-checked={isReported || isPicked}
              aria-disabled={isOff}
              aria-label={`${item.user_name}: ${preview}`}
              onPress={() => !isReported && toggle(item.id)}
              style={[styles.row, (isReported || isPicked) && { backgroundColor: alpha(accent, 0.12) }]}
            >
              <CheckMark on={isReported || isPicked} color={isReported ? colors.textFaint : accent} />
              <View style={layout.fill}>
                <View style={styles.head}>
                  <Text numberOfLines={1} style={[type.caption, layout.fill]}>
                    {item.user_name}
                    {isReported ? ' · bildirilen mesaj' : ''}
                  </Text>
                  <Text style={type.caption}>{formatListTime(item.created_at)}</Text>
                </View>
                <Text numberOfLines={2} style={type.small}>
                  {preview}
                </Text>
              </View>
            </Pressable>
          );
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  none: { ...type.small, textAlign: 'center', marginVertical: 40 },
  count: { ...type.small, paddingHorizontal: space.lg, paddingVertical: space.sm },
  row: {
    ...layout.row,
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: 10,
    marginBottom: 4,
    borderRadius: radius.md,
  },
  head: { flexDirection: 'row', gap: space.sm },
});
