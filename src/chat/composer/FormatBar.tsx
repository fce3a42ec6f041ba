import { StyleSheet } from 'react-native';
import Animated, { FadeInDown, FadeOutDown, ReduceMotion } from 'react-native-reanimated';
import type { FormatKey } from '@/chat/engine/messages/richText';
import { keepFocus } from '@/platform/keepFocus';
import { Bold, Code, EyeOff, Italic, type LucideIcon, Strikethrough } from '@/ui/icons';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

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
        <PlainButton
          key={key}
          onPress={() => {
            haptic.select();
            onFormat(key);
          }}
          aria-label={label}
          android_ripple={{ color: alpha(colors.white, 0.12), borderless: true, radius: 22 }}
          style={styles.button}
          lit={colors.surface3}
        >
          <Icon size={19} color={colors.text} />
        </PlainButton>
      ))}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...layout.card,
    flexDirection: 'row',
    alignSelf: 'center',
    marginTop: 6,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
  },
  button: { ...layout.centred, width: 48, height: 44, borderRadius: radius.pill },
});
