import { StyleSheet, Text, View } from 'react-native';
import Animated, { FadeIn, FadeOut, ReduceMotion } from 'react-native-reanimated';
import type { Message } from '@/api/records/chat';
import { previewText } from '@/chat/engine/messages/messageDelivery';
import { shortName } from '@/chat/engine/messages/shortName';
import { findConfirmed } from '@/chat/engine/threads/mergeMessages';
import { useThreads } from '@/chat/engine/threads/threads';
import { Pencil, X } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';

const barIn = FadeIn.duration(120).reduceMotion(ReduceMotion.System);
const barOut = FadeOut.duration(100).reduceMotion(ReduceMotion.System);

interface ContextBarProps {
  /** The message being edited, or answered. */
  message: Message;
  editing: boolean;
  onCancel: () => void;
  accent: string;
}

export function ContextBar({ message, editing, onCancel, accent }: ContextBarProps) {
  // Somebody may have changed or deleted it since it was chosen.
  const now = useThreads(({ threads }) => {
    const messages = threads[message.conversation_id]?.messages ?? [];
    return messages[findConfirmed(messages, message.id)];
  });
  return (
    <Animated.View entering={barIn} exiting={barOut} style={styles.bar}>
      {editing ? <Pencil size={18} color={accent} /> : null}
      <View style={[styles.stripe, { backgroundColor: accent }]} />
      <View style={layout.fill}>
        <Text numberOfLines={1} style={[styles.title, { color: accent }]}>
          {editing ? 'Mesajı düzenle' : `${shortName(message.user_name)} kişisine yanıt`}
        </Text>
        <Text numberOfLines={1} style={type.small}>
          {previewText(now ?? message)}
        </Text>
      </View>
      <IconButton label="Vazgeç" size={44} onPress={onCancel}>
        <X size={20} color={colors.textMuted} />
      </IconButton>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: { ...layout.row, gap: 10, minHeight: 48, paddingLeft: 14, paddingRight: 8 },
  stripe: { width: 3, height: 34, borderRadius: 2 },
  title: { ...type.small, fontWeight: '700' },
});
