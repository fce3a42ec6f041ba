import { StyleSheet } from 'react-native';
import { ArrowUp } from '@/ui/icons';
import { GrowingInput } from '@/ui/kit/GrowingInput';
import { colors, layout } from '@/ui/theme';
import { FootBar, PlainButton } from '@/ui/uiKit';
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
      <PlainButton
        onPress={onSend}
        disabled={!ready}
        aria-label="Gönder"
        aria-busy={sending}
        style={[styles.send, ready && styles.ready]}
        fade={0.8}
      >
        {sending ? (
          <Wheel color={colors.textMuted} />
        ) : (
          <ArrowUp size={21} color={ready ? colors.white : colors.textFaint} />
        )}
      </PlainButton>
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
  send: { ...layout.centred, width: 46, height: 46, borderRadius: 23, backgroundColor: colors.surface3 },
  ready: { backgroundColor: KIO_COLOR },
});
