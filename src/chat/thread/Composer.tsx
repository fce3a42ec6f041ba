/*
 * Holds the draft of a message in local state and hands it to the thread store on send. The parent
 * owns the reply and learns through callbacks when to drop it and that something was sent.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SendHorizontal } from '@/ui/icons';
import { colors, radius } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { useThreads } from '../engine/threads';
import type { ComposerProps } from './threadTypes';

/** The writing bar at the foot of a conversation. */
export function Composer({ conversationId, replyTo, onClearReply, onSent, accent }: ComposerProps) {
  const [text, setText] = useState('');
  const { bottom } = useSafeAreaInsets();
  const send = () => {
    // A draft of spaces or line breaks only is ignored and stays in the field. Other text goes out
    // untrimmed.
    if (!text.trim()) return;
    // The reply is passed on before `onClearReply` drops it. `getState` reads the store without
    // subscribing, so store changes do not redraw the bar.
    useThreads.getState().sendText(conversationId, text, replyTo);
    setText('');
    onClearReply();
    onSent();
  };
  return (
    <View style={[styles.bar, { paddingBottom: bottom + 8 }]}>
      <TextInput
        value={text}
        onChangeText={setText}
        placeholder="Mesaj yaz"
        placeholderTextColor={colors.textFaint}
        multiline
        style={styles.field}
      />
      <IconButton label="Gönder" size={44} tint={accent} onPress={send}>
        <SendHorizontal size={20} color={colors.white} />
      </IconButton>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, paddingHorizontal: 10, paddingTop: 8 },
  field: {
    flex: 1,
    minHeight: 44,
    borderRadius: radius.lg,
    backgroundColor: colors.surface2,
    color: colors.text,
    padding: 12,
  },
});
