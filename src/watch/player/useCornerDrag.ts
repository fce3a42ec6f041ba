import { useEffect } from 'react';
import { usePanGesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { dropTouchClick } from '@/platform/browserTouch';
import { useKeyboardMotion } from '@/platform/keyboard';
import { timing } from '@/ui/motionTokens';
import { nearestCorner, type Place } from './miniCorners';

/** Shorter moves are taps. */
const TAP = 6;
/** Seconds that a throw goes on. */
const THROW_S = 0.12;

/** Lets a card be dragged from corner to corner. Gives the gesture, and the style that puts the card in its place. */
export function useCornerDrag(corners: readonly Place[]) {
  const first = corners[0]!;
  const index = useSharedValue(0);
  const x = useSharedValue(first.x);
  const y = useSharedValue(first.y);
  const keyboard = useKeyboardMotion();

  // The window has another size: the card is in the same corner at once.
  useEffect(() => {
    const corner = corners[index.get()]!;
    x.set(corner.x);
    y.set(corner.y);
  }, [corners, index, x, y]);

  const gesture = usePanGesture({
    activeOffsetX: [-TAP, TAP],
    activeOffsetY: [-TAP, TAP],
    onActivate: () => {
      'worklet';
      scheduleOnRN(dropTouchClick);
    },
    onUpdate: ({ translationX, translationY }) => {
      'worklet';
      const corner = corners[index.get()]!;
      x.set(corner.x + translationX);
      y.set(corner.y + translationY);
    },
    onDeactivate: ({ velocityX, velocityY, canceled }) => {
      'worklet';
      const aim = { x: x.get() + THROW_S * velocityX, y: y.get() + THROW_S * velocityY };
      if (!canceled) index.set(nearestCorner(corners, aim));
      const corner = corners[index.get()]!;
      const move = canceled ? timing.settle : timing.enter;
      x.set(withTiming(corner.x, move));
      y.set(withTiming(corner.y, move));
    },
  });

  const highest = corners.at(-1)!.y;
  const place = useAnimatedStyle(() => {
    // The keyboard pushes up what one writes in, and the card with it.
    const lifted = Math.max(Math.min(highest, y.get()), y.get() - keyboard.height.get());
    return { transform: [{ translateX: x.get() }, { translateY: lifted }] };
  });
  return { gesture, place };
}
