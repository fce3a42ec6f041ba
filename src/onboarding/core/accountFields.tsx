import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { keyPress } from '@/platform/keyPress';
import { useAccent } from '@/ui/accent';
import { Check, Eye, EyeOff } from '@/ui/icons';
import { colors, layout, textOn } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

// Consent ----------------------------------------------------------------------

interface CheckboxProps {
  checked: boolean;
  onChange: (next: boolean) => void;
  children: ReactNode;
  error?: string | null;
  accessibilityLabel?: string;
}

export function Checkbox({ checked, onChange, children, error, accessibilityLabel }: CheckboxProps) {
  const accent = useAccent();
  const toggle = () => {
    haptic.select();
    onChange(!checked);
  };
  return (
    <View>
      <Pressable
        role="checkbox"
        aria-checked={checked}
        aria-label={accessibilityLabel}
        onPress={toggle}
        {...keyPress(' ', toggle)}
        style={styles.checkRow}
      >
        <View
          style={[
            styles.box,
            error && !checked ? { borderColor: colors.danger } : null,
            checked && { backgroundColor: accent, borderColor: accent },
          ]}
        >
          {checked ? <Check size={17} strokeWidth={3} color={textOn(accent)} /> : null}
        </View>
        <View style={layout.fill}>{children}</View>
      </Pressable>
      {error ? <Text style={styles.checkError}>{error}</Text> : null}
    </View>
  );
}

// Passwords --------------------------------------------------------------------

/** At the end of a password field. */
export function ShowPasswordButton({ shown, onToggle }: { shown: boolean; onToggle: () => void }) {
  const Icon = shown ? EyeOff : Eye;
  return (
    <PlainButton
      aria-label={shown ? 'Şifreyi gizle' : 'Şifreyi göster'}
      hitSlop={12}
      onPress={onToggle}
      style={styles.eye}
    >
      <Icon size={20} color={colors.textMuted} />
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  checkRow: { ...layout.row, gap: 12, minHeight: 44 },
  box: {
    ...layout.centred,
    width: 26,
    height: 26,
    borderRadius: 8,
    borderWidth: 1.5,
    borderColor: colors.borderStrong,
  },
  checkError: { marginTop: 4, color: colors.dangerText, fontSize: 13 },
  eye: { ...layout.centred, width: 44, height: 44, marginRight: -10 },
});
