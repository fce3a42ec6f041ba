import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

export interface PlainButtonProps extends Omit<PressableProps, 'style' | 'accessibilityRole'> {
  style?: StyleProp<ViewStyle>;
  /** Its opacity while it is pressed. */
  fade?: number;
  /** Its ground while it is pressed. */
  lit?: string;
}

/** A button without a look of its own, such as a whole card or row. */
export function PlainButton({ style, fade, lit, ...button }: PlainButtonProps) {
  return (
    <Pressable
      role="button"
      {...button}
      style={({ pressed }) => [
        style,
        pressed && fade !== undefined && { opacity: fade },
        pressed && lit !== undefined && { backgroundColor: lit },
      ]}
    />
  );
}
