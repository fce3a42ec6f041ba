/*
 * Draws a pill-shaped button in the top right corner and passes its press to the caller, which
 * decides what skipping does.
 */
import { StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

interface SkipButtonProps {
  onPress: () => void;
  label?: string;
}

/**
 * `label` changes the visible word only; the spoken name stays the fixed aria-label.
 */
export function SkipButton({ onPress, label = 'Atla' }: SkipButtonProps) {
  // Adding the top inset keeps the pill clear of the status bar or notch, with a gap of 8.
  const { top } = useSafeAreaInsets();
  return (
    <PlainButton
      onPress={onPress}
      hitSlop={8}
      aria-label="Tanıtım filmini atla"
      style={[styles.pill, { top: top + 8 }]}
      lit="rgba(255,255,255,0.16)"
    >
      <Text maxFontSizeMultiplier={1.5} style={styles.label}>
        {label}
      </Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  pill: {
    ...layout.centred,
    position: 'absolute',
    right: 12,
    minWidth: 64,
    minHeight: 40,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: 'rgba(255,255,255,0.14)',
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  label: { ...type.bodyStrong, fontSize: 14.5, lineHeight: 19, fontWeight: '700', color: colors.text },
});
