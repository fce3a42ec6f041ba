import { Pressable, StyleSheet } from 'react-native';
import Animated, { FadeInDown, FadeOutDown, ReduceMotion } from 'react-native-reanimated';
import type { FormatKey } from '@/chat/engine/messages/richText';
import { keepFocus } from '@/platform/keepFocus';
import { Bold, Code, EyeOff, Italic, type LucideIcon, Strikethrough } from '@/ui/icons';
import { alpha, colors, radius } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

const FORMATS: readonly { key: FormatKey; label: string; icon: LucideIcon }[] = [
  { key: 'b', label: 'Kalın', icon: Bold },
  { key: 'i', label: 'İtalik', icon: Italic },
  { key: 's', label: 'Üstü çizili', icon: Strikethrough },
  { key: 'code', label: 'Kod', icon: Code },
  { key: 'spoiler', label: 'Gizli (spoiler)', icon: EyeOff },
];

const barIn = FadeInDown.duration(130).reduceMotion(ReduceMotion.System);
const barOut = FadeOutDown.duration(100).reduceMotion(ReduceMotion.System);

/** Formats the selected text. */
export function FormatBar({ onFormat }: { onFormat: (key: FormatKey) => void }) {
  return (
    <Animated.View entering={barIn} exiting={barOut} style={styles.bar} {...keepFocus}>
      {FORMATS.map(({ key, label, icon: Icon }) => (
        <Pressable
          key={key}
          onPress={() => {
            haptic.select();
            onFormat(key);
          }}
          role="button"
          aria-label={label}
          android_ripple={{ color: alpha(colors.white, 0.12), borderless: true, radius: 22 }}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Icon size={19} color={colors.text} />
        </Pressable>
      ))}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignSelf: 'center',
    marginTop: 6,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  button: { width: 48, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  pressed: { backgroundColor: colors.surface3 },
});
