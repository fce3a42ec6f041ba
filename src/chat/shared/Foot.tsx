import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardMotion } from '@/platform/keyboard';

/** Below a writing bar: room for the phone's lower edge, which an open keyboard covers. */
export function Foot() {
  const { bottom } = useSafeAreaInsets();
  const { progress } = useKeyboardMotion();
  const room = useAnimatedStyle(() => ({ height: bottom * (1 - progress.get()) }));
  return <Animated.View style={room} />;
}
