import { Pressable, StyleSheet, Text, View } from 'react-native';
import { colors, type } from '@/ui/theme';
import { RichText } from '../engine/components/RichText';
import { previewText } from '../engine/messageDelivery';
import type { MessageItemProps } from './threadTypes';

/** One message as a row of the thread's list. */
export function MessageItem({ m, mine, accent, actions }: MessageItemProps) {
  return (
    <View style={[styles.row, mine && styles.own]}>
      <Pressable onLongPress={() => actions.onLongPress(m)} style={styles.bubble}>
        <RichText text={m.type === 'text' ? m.body : previewText(m)} style={styles.text} mine={mine} accent={accent} />
        <Text style={type.caption}>{m.user_name}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: 10, paddingTop: 4, alignItems: 'flex-start' },
  own: { alignItems: 'flex-end' },
  bubble: { maxWidth: '76%', padding: 10, borderRadius: 18, backgroundColor: colors.bubbleIn },
  text: { fontSize: 15, lineHeight: 21, color: colors.text },
});
