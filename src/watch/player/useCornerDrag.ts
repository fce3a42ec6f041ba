import { use, useEffect, useEffectEvent } from 'react';
import { usePanGesture } from 'react-native-gesture-handler';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { dropTouchClick } from '@/platform/browserTouch';
import { useKeyboardMotion } from '@/platform/keyboard';
import { useHasOverlay } from '@/services/overlayStack';
import { PathInFront } from '@/services/screenInFront';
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

  // Panels and calls have their buttons below and on the right: the card waits in the upper left corner.
  const isCall = /^\/(grup-)?arama\//.test(use(PathInFront));
  const isInTheWay = useHasOverlay() || isCall;
  const rest = () => (isInTheWay ? corners.at(-1)! : corners[index.get()]!);
  const stepAside = useEffectEvent(() => {
    x.set(withTiming(rest().x, timing.settle));
    y.set(withTiming(rest().y, timing.settle));
  });
  useEffect(() => stepAside(), [isInTheWay]);
  // In a window of another size it is in the same corner at once.
  const fitIn = useEffectEvent(() => {
    x.set(rest().x);
    y.set(rest().y);
  });
  useEffect(() => fitIn(), [corners]);

  const gesture = usePanGesture({
    activeOffsetX: [-TAP, TAP],
    activeOffsetY: [-TAP, TAP],
    onActivate: () => {
      'worklet';
      scheduleOnRN(dropTouchClick);
    },
    onUpdate: ({ changeX, changeY }) => {
      'worklet';
      x.set(x.get() + changeX);
      y.set(y.get() + changeY);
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
