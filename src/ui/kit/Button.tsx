/*
 * Draws a push button in several looks and two sizes, with a light haptic on each press. The
 * variant picks the background through the style list, or a gradient layer for 'brand', while one
 * content colour serves both the title and the wheel. Loading and disabled block presses and dim
 * the button alike; loading also shows the wheel and marks the button as busy for screen readers.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useAccent } from '../accent';
import { colors, gradients, layout, radius, textOn } from '../theme';
import { Wheel } from '../Wheel';
import { haptic } from './haptic';

export type ButtonVariant = 'primary' | 'secondary' | 'ghost' | 'danger' | 'brand';

export interface ButtonProps {
  title: string;
  /** What screen readers say after the title. */
  hint?: string;
  onPress?: () => void;
  variant?: ButtonVariant;
  loading?: boolean;
  disabled?: boolean;
  /**
   * Drawn as given, without the content colour, so the caller must choose a colour that suits the
   * variant, such as white on 'brand'.
   */
  icon?: ReactNode;
  /**
   * Comes last in the style list, so it overrides the variant's background, the least height and
   * even the dimming.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * Sets the letter size and the least height, 52 or 44; a title that wraps makes the button
   * higher.
   */
  size?: 'lg' | 'md';
}

/**
 * The accent matters for 'primary' alone, the one variant filled with it. 'danger' and 'brand'
 * have fixed backgrounds and take white.
 */
function contentColor(variant: ButtonVariant, accent: string): string {
  if (variant === 'secondary' || variant === 'ghost') return colors.text;
  // White may be unreadable on the business's own colour.
  return variant === 'primary' ? textOn(accent) : colors.white;
}

export function Button({
  title,
  hint,
  onPress,
  variant = 'primary',
  loading = false,
  disabled = false,
  icon,
  style,
  size = 'lg',
}: ButtonProps) {
  const accent = useAccent();
  const unusable = disabled || loading;
  const color = contentColor(variant, accent);
  const large = size === 'lg';
  return (
    <Pressable
      disabled={unusable}
      onPress={() => {
        // Comes before the handler, so the touch is felt first, and also when no handler is given.
        haptic.light();
        onPress?.();
      }}
      role="button"
      aria-label={title}
      accessibilityHint={hint}
      aria-busy={loading}
      style={({ pressed }) => [
        styles.shape,
        { minHeight: large ? 52 : 44 },
        variant === 'primary' && { backgroundColor: accent },
        variant === 'secondary' && styles.secondary,
        variant === 'danger' && styles.danger,
        { opacity: unusable ? 0.55 : pressed ? 0.85 : 1, transform: [{ scale: pressed ? 0.985 : 1 }] },
        style,
      ]}
    >
      {variant === 'brand' && (
        <LinearGradient
          colors={gradients.brand}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={styles.content}>
        {loading ? <Wheel color={color} /> : icon}
        {!(loading && icon) && (
          <Text style={[styles.title, { color, fontSize: large ? 16 : 14.5 }]}>
            {/* A sum goes to the next line whole, not its sign alone. */}
            {title.replace(' ₺', '\u00a0₺')}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/**
 * The hidden overflow clips the gradient, which fills the whole button, to the rounded corners.
 * flexShrink lets a long title wrap beside the icon instead of pushing past the edge.
 */
const styles = StyleSheet.create({
  shape: { borderRadius: radius.md, overflow: 'hidden', justifyContent: 'center' },
  secondary: { backgroundColor: colors.surface2, borderWidth: 1, borderColor: colors.border },
  danger: { backgroundColor: colors.danger },
  content: { ...layout.row, justifyContent: 'center', gap: 8, paddingHorizontal: 18, paddingVertical: 4 },
  title: { fontWeight: '700', textAlign: 'center', flexShrink: 1 },
});
