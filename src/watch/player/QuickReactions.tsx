import { Pressable, StyleSheet, Text, View } from 'react-native';
import { keepFocus } from '@/platform/keepFocus';
import { colors, layout, radius } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

interface QuickReactionsProps {
  emojis: readonly string[];
  onReact: (emoji: string) => void;
  /** Above a text field. */
  compact?: boolean;
}

/** One tap sends an emoji over everybody's film. */
export const QuickReactions = ({ emojis, onReact, compact = false }: QuickReactionsProps) => (
  <View role="toolbar" aria-label="Videoya tepki gönder" style={[styles.row, compact && styles.compactRow]}>
    {emojis.map((emoji) => (
      <Pressable
        key={emoji}
        {...keepFocus}
        onPress={() => {
          haptic.light();
          onReact(emoji);
        }}
        role="button"
        aria-label={`${emoji} tepkisi gönder`}
        style={({ pressed }) => [styles.button, compact && styles.compact, pressed && styles.pressed]}
      >
        <Text allowFontScaling={false} style={[styles.emoji, compact && styles.compactEmoji]}>
          {emoji}
        </Text>
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  button: { ...layout.centred, flex: 1, height: 48, borderRadius: radius.md, backgroundColor: colors.surface2 },
  pressed: { backgroundColor: colors.surface, transform: [{ scale: 0.88 }] },
  emoji: { fontSize: 24, lineHeight: 30 },
  compactRow: { gap: 0, paddingHorizontal: 8 },
  compact: { height: 40, backgroundColor: 'transparent' },
  compactEmoji: { fontSize: 20, lineHeight: 26 },
});
