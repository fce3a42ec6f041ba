/*
 * A round button whose icon and label name what a press will do: pause while the film plays, play
 * otherwise.
 */
import { Pressable, StyleSheet } from 'react-native';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { Pause, Play } from '@/ui/icons';
import { colors, layout, textOn } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';

interface PlayButtonProps {
  isPlaying: boolean;
  isWaiting?: boolean;
  disabled: boolean;
  onPress: () => void;
  size?: number;
}

/** Plays and pauses for everybody. */
export function PlayButton({ isPlaying, isWaiting = false, disabled, onPress, size = 60 }: PlayButtonProps) {
  const accent = useAccent();
  // Presses pass through `useSingleTap` before they reach `onPress`.
  const toggle = useSingleTap(onPress);
  const color = disabled ? colors.text : textOn(accent);
  // While waiting, the wheel is drawn in place of this icon, but the button can still be pressed
  // and its label still follows `isPlaying`. Sizes follow from `size`: 60 gives a radius of 30 and
  // an icon of 25.2.
  const Icon = isPlaying ? Pause : Play;
  return (
    <Pressable
      onPress={toggle}
      disabled={disabled}
      role="button"
      aria-label={isPlaying ? 'Duraklat' : 'Oynat'}
      style={({ pressed }) => [
        layout.centred,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: disabled ? colors.surface3 : accent },
        disabled && styles.dimmed,
        pressed && styles.pressed,
      ]}
    >
      {isWaiting ? <Wheel color={color} /> : <Icon size={size * 0.42} color={color} fill={color} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  dimmed: { opacity: 0.4 },
  pressed: { transform: [{ scale: 0.94 }] },
});
