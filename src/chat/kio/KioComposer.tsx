import { Pressable, StyleSheet } from 'react-native';
import { ArrowUp } from '@/ui/icons';
import { GrowingInput } from '@/ui/kit/GrowingInput';
import { colors } from '@/ui/theme';
import { FootBar } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { KIO_COLOR, QUESTION_LENGTH } from './kioChat';

interface KioComposerProps {
  text: string;
  onChange(text: string): void;
  onSend(): void;
  sending: boolean;
}

export function KioComposer({ text, onChange, onSend, sending }: KioComposerProps) {
  const ready = !sending && text.trim() !== '';
  return (
    <FootBar room={10} style={styles.bar}>
      <GrowingInput
        value={text}
        onChangeText={onChange}
        editable={!sending}
        maxLength={QUESTION_LENGTH}
        placeholder="Kio'ya yazın…"
        placeholderTextColor={colors.textSubtle}
        selectionColor={KIO_COLOR}
        aria-label="Kio'ya mesaj"
        style={styles.input}
      />
      <Pressable
        onPress={onSend}
        disabled={!ready}
        role="button"
        aria-label="Gönder"
        aria-disabled={!ready}
        aria-busy={sending}
        style={({ pressed }) => [styles.send, ready && styles.ready, pressed && styles.pressed]}
      >
        {sending ? (
          <Wheel color={colors.textMuted} />
        ) : (
          <ArrowUp size={21} color={ready ? colors.white : colors.textFaint} />
        )}
      </Pressable>
    </FootBar>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, paddingHorizontal: 12, paddingTop: 8 },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 46,
    maxHeight: 140,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 23,
    backgroundColor: colors.surface2,
    color: colors.text,
    fontSize: 16,
    lineHeight: 22,
    // No focus ring in browsers.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  send: {
    width: 46,
    height: 46,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface3,
  },
  ready: { backgroundColor: KIO_COLOR },
  pressed: { opacity: 0.8 },
});
