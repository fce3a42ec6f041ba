import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { alpha, colors, layout } from '../theme';

export interface IconButtonProps {
  children: ReactNode;
  onPress?: () => void;
  /** Read aloud, since the button has no text. */
  label: string;
  size?: number;
  style?: StyleProp<ViewStyle>;
  tint?: string;
  disabled?: boolean;
}

export function IconButton({ children, onPress, label, size = 40, style, tint, disabled = false }: IconButtonProps) {
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      hitSlop={6}
      role="button"
      aria-label={label}
      android_ripple={{ color: alpha(colors.white, 0.12), borderless: true, radius: size / 2 }}
      style={({ pressed }) => [
        layout.centred,
        { width: size, height: size, borderRadius: size / 2, opacity: disabled ? 0.4 : 1 },
        { backgroundColor: tint ?? (pressed ? alpha(colors.white, 0.08) : undefined) },
        style,
      ]}
    >
      {children}
    </Pressable>
  );
}
