import { Pressable, StyleSheet, Text, View } from 'react-native';
import { colors, radius } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

interface QuickReactionsProps {
  emojis: readonly string[];
  onReact: (emoji: string) => void;
}

/** One tap sends an emoji over everybody's film. */
export const QuickReactions = ({ emojis, onReact }: QuickReactionsProps) => (
  <View style={styles.row}>
    {emojis.map((emoji) => (
      <Pressable
        key={emoji}
        onPress={() => {
          haptic.light();
          onReact(emoji);
        }}
        role="button"
        aria-label={`${emoji} tepkisi gönder`}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text allowFontScaling={false} style={styles.emoji}>
          {emoji}
        </Text>
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  button: {
    flex: 1,
    height: 48,
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface2,
  },
  pressed: { backgroundColor: colors.surface, transform: [{ scale: 0.88 }] },
  emoji: { fontSize: 24, lineHeight: 30 },
});
