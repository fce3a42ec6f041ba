import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, SwitchMark } from '@/ui/uiKit';

export interface ToggleProps {
  label: string;
  hint?: string;
  value: boolean;
  onChange: (next: boolean) => void;
}

export function Toggle({ label, hint, value, onChange }: ToggleProps) {
  return (
    <Pressable
      onPress={() => onChange(!value)}
      role="switch"
      aria-label={label}
      aria-checked={value}
      style={styles.toggle}
    >
      <View style={layout.fill}>
        <Text style={type.bodyStrong}>{label}</Text>
        {hint ? <Text style={type.caption}>{hint}</Text> : null}
      </View>
      <SwitchMark on={value} />
    </Pressable>
  );
}

export interface ChoiceProps {
  label: string;
  active: boolean;
  onPress: () => void;
  accent: string;
}

/** One of several chips of which one holds. */
export function Choice({ label, active, onPress, accent }: ChoiceProps) {
  return (
    <Pressable
      onPress={() => {
        haptic.select();
        onPress();
      }}
      role="radio"
      aria-label={label}
      aria-checked={active}
      style={[styles.choice, active && { backgroundColor: alpha(accent, 0.22), borderColor: accent }]}
    >
      <Text style={[styles.choiceLabel, active && styles.activeLabel]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  toggle: { ...layout.row, gap: 12, minHeight: 52, paddingVertical: 6 },
  choice: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 15,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  choiceLabel: { ...type.small, fontWeight: '600' },
  activeLabel: { color: colors.text },
});
