import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { Check, SendHorizontal } from '@/ui/icons';
import { timing } from '@/ui/motionTokens';
import { layout, textOn } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

const LONG_PRESS_MS = 350;
const during = (duration: number) => ({ ...timing.press, duration });

interface SendButtonProps {
  editing: boolean;
  onSend: () => void;
  /** Called by a long press. */
  onMore?: () => void;
  accent: string;
}

export function SendButton({ editing, onSend, onMore, accent }: SendButtonProps) {
  const scale = useSharedValue(1);
  const size = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  const Icon = editing ? Check : SendHorizontal;
  return (
    <PlainButton
      onPress={onSend}
      onLongPress={onMore}
      delayLongPress={LONG_PRESS_MS}
      onPressIn={() => scale.set(withTiming(0.84, during(70)))}
      onPressOut={() => scale.set(withSequence(withTiming(1.06, during(110)), withTiming(1, during(120))))}
      aria-label={editing ? 'Kaydet' : 'Gönder'}
      accessibilityHint={onMore && 'Basılı tutun: sessiz gönder ya da zamanla'}
    >
      <Animated.View style={[styles.circle, { backgroundColor: accent }, size]}>
        <Icon size={20} color={textOn(accent)} />
      </Animated.View>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  circle: { ...layout.centred, width: 44, height: 44, borderRadius: 22 },
});
