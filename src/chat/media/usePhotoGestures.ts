import { useWindowDimensions } from 'react-native';
import {
  useExclusiveGestures,
  usePanGesture,
  usePinchGesture,
  useSimultaneousGestures,
  useTapGesture,
} from 'react-native-gesture-handler';
import { clamp, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { timing } from '@/ui/motionTokens';

const SMALLEST = 0.8;
const LARGEST = 6;
const DOUBLE_TAP_ZOOM = 2.5;
/** A tap may move no further, in points. */
const TAP_SLOP = 24;
/** How far, and how fast in points a second, a swipe has to go to close. */
const CLOSING_DISTANCE = 120;
const CLOSING_SPEED = 900;
/** A finger that has rested for longer has no speed any more, in milliseconds. */
const SPEED_LASTS_MS = 80;
/** Points over which the backdrop would fade out, and how much of it stays. */
const FADES_OVER = 500;
const FAINTEST = 0.2;

interface PhotoGesturesOptions {
  /** Returns false when the viewer stays open. */
  onClose(): boolean;
  onTap(): void;
}

/** Pinch, pan, double tap and the swipe that closes. */
export function usePhotoGestures({ onClose, onTap }: PhotoGesturesOptions) {
  const { width, height } = useWindowDimensions();
  const scale = useSharedValue(1);
  const tx = useSharedValue(0);
  const ty = useSharedValue(0);
  const bg = useSharedValue(1);
  // The zoom when the last gesture ended decides what the next one does.
  const saved = useSharedValue(1);
  const sx = useSharedValue(0);
  const sy = useSharedValue(0);
  const movedAt = useSharedValue(0);

  const moveTo = (x: number, y: number) => {
    'worklet';
    tx.set(withTiming(x, timing.settle));
    ty.set(withTiming(y, timing.settle));
    sx.set(x);
    sy.set(y);
  };
  const comeBack = () => {
    'worklet';
    ty.set(withTiming(0, timing.settle));
    bg.set(withTiming(1));
  };
  const leave = () => {
    if (!onClose()) comeBack();
  };

  const pinch = usePinchGesture({
    onUpdate: (event) => {
      'worklet';
      scale.set(clamp(saved.get() * event.scale, SMALLEST, LARGEST));
    },
    onDeactivate: () => {
      'worklet';
      const zoom = scale.get();
      if (zoom < 1) {
        scale.set(withTiming(1, timing.settle));
        moveTo(0, 0);
      }
      saved.set(Math.max(1, zoom));
    },
  });

  const pan = usePanGesture({
    averageTouches: true,
    onUpdate: ({ translationX, translationY }) => {
      'worklet';
      movedAt.set(Date.now());
      if (saved.get() > 1) {
        tx.set(sx.get() + translationX);
        ty.set(sy.get() + translationY);
      } else {
        ty.set(translationY);
        bg.set(Math.max(FAINTEST, 1 - Math.abs(translationY) / FADES_OVER));
      }
    },
    onDeactivate: ({ translationY, velocityY, canceled }) => {
      'worklet';
      const zoom = saved.get();
      const isFast = Math.abs(velocityY) > CLOSING_SPEED && Date.now() - movedAt.get() < SPEED_LASTS_MS;
      if (zoom > 1) {
        const maxX = ((zoom - 1) * width) / 2;
        const maxY = ((zoom - 1) * height) / 2;
        moveTo(clamp(tx.get(), -maxX, maxX), clamp(ty.get(), -maxY, maxY));
        // A pinch that began as a swipe has dimmed it.
        bg.set(withTiming(1));
      } else if (!canceled && (Math.abs(translationY) > CLOSING_DISTANCE || isFast)) {
        ty.set(withTiming(translationY > 0 ? height : -height, timing.exit));
        scheduleOnRN(leave);
      } else comeBack();
    },
  });

  const doubleTap = useTapGesture({
    numberOfTaps: 2,
    maxDistance: TAP_SLOP,
    onActivate: ({ x, y }) => {
      'worklet';
      const zoom = saved.get() > 1 ? 1 : DOUBLE_TAP_ZOOM;
      scale.set(withTiming(zoom, timing.settle));
      saved.set(zoom);
      // The tapped point stays where it is.
      moveTo((width / 2 - x) * (zoom - 1), (height / 2 - y) * (zoom - 1));
    },
  });
  const tap = useTapGesture({
    maxDistance: TAP_SLOP,
    onActivate: () => {
      'worklet';
      scheduleOnRN(onTap);
    },
  });

  const gesture = useSimultaneousGestures(pinch, pan, useExclusiveGestures(doubleTap, tap));
  const backdrop = useAnimatedStyle(() => ({ opacity: bg.get() }));
  const photo = useAnimatedStyle(() => ({
    transform: [{ translateX: tx.get() }, { translateY: ty.get() }, { scale: scale.get() }],
  }));
  return { gesture, backdrop, photo };
}
