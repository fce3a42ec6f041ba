import { usePanGesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { timing } from './motionTokens';

/** Per second. */
const CLOSING_SPEED = 900;

interface DragAwayOptions {
  /** How far the panel has been moved down. */
  y: SharedValue<number>;
  /** In points, from where the finger touched. */
  closingDistance: number;
  onClose: () => void;
}

/** The gesture that drags a panel down and away. Let go too early, it slides back. */
export function useDragAway({ y, closingDistance, onClose }: DragAwayOptions) {
  // Movement counts from where the drag is recognised, the closing distance from where the finger touched.
  const touchedAt = useSharedValue(0);
  return usePanGesture({
    activeOffsetY: 8,
    failOffsetX: [-20, 20],
    onBegin: ({ absoluteY }) => {
      'worklet';
      touchedAt.set(absoluteY);
    },
    onUpdate: ({ translationY }) => {
      'worklet';
      y.set(Math.max(0, translationY));
    },
    onDeactivate: ({ absoluteY, velocityY, canceled }) => {
      'worklet';
      const closes = absoluteY - touchedAt.get() > closingDistance || velocityY > CLOSING_SPEED;
      if (closes && !canceled) scheduleOnRN(onClose);
      else y.set(withTiming(0, timing.settle));
    },
  });
}
