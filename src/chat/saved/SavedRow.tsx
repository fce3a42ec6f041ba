import { StyleSheet, Text, View } from 'react-native';
import { formatListTime } from '@/api/formatters';
import type { SavedItem } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { previewText } from '@/chat/engine/messages/messageDelivery';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

const LONG_PRESS_MS = 320;

interface SavedRowProps {
  item: SavedItem;
  accent: string;
  onPress: () => void;
  onLongPress: () => void;
}

export function SavedRow({ item, accent, onPress, onLongPress }: SavedRowProps) {
  const { conversation, message, saved_at } = item;
  return (
    <PlainButton
      {...menuWithoutTouch(onLongPress)}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
      lit={colors.surface2}
    >
      <View style={styles.head}>
        <Text numberOfLines={1} style={[styles.place, { color: accent }]}>
          {conversation ? conversationTitle(conversation) : 'Silinmiş sohbet'}
        </Text>
        <Text style={type.caption}>{formatListTime(saved_at)}</Text>
      </View>
      {message ? (
        <>
          <Text numberOfLines={1} style={type.small}>
            {message.user_name}
          </Text>
          <Text numberOfLines={3} style={type.body}>
            {previewText(message)}
          </Text>
        </>
      ) : (
        <Text style={styles.lost}>Bu mesaj artık görünmüyor</Text>
      )}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.card,
    gap: 3,
    marginHorizontal: 16,
    marginBottom: 10,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: radius.lg,
    userSelect: 'none',
  },
  head: { ...layout.row, gap: 10 },
  place: { flex: 1, fontSize: 13.5, lineHeight: 18, fontWeight: '700' },
  lost: { ...type.body, color: colors.textSubtle, fontStyle: 'italic' },
});
