import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { alpha, colors } from '../theme';

export interface PlainButtonProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  /** The opacity while it is pressed. */
  fade?: number;
  /** Lights up while it is pressed, as rows do. */
  lit?: boolean;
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
        pressed && lit && { backgroundColor: alpha(colors.white, 0.04) },
      ]}
    />
  );
}
