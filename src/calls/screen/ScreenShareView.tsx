/*
 * Holds the pieces for watching a shared screen: a zoomable picture, a draggable camera tile and a
 * quality chip. Both movable pieces keep their position in shared values, which gesture worklets
 * change on the UI thread and animated styles read, so a moving finger causes no React render.
 * Effects bring these values back to rest when the window or the relevant props change. The limits
 * and resting places themselves come from zoomRules.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import {
  GestureDetector,
  useExclusiveGestures,
  usePanGesture,
  usePinchGesture,
  useSimultaneousGestures,
  useTapGesture,
} from 'react-native-gesture-handler';
import Animated, { clamp, useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { RTCView } from '@/platform/webrtc';
import { timing } from '@/ui/motionTokens';
import { colors, layout } from '@/ui/theme';
import type { ShareQuality } from '../core/screenShareModel';
import { QUALITY_LABEL } from '../share/shareQuality';
import { DOUBLE_TAP_ZOOM, MAX_ZOOM, nearerRest, offsetAt, withinBounds } from './zoomRules';

/** A finger that moved further was pulling, not tapping. */
const TAP_SLOP = 24;
/** A pinch that ends below this had no zoom in mind. */
const BARELY_PINCHED = 1.02;
/** Above this, a double tap leads back. */
const IS_ZOOMED = 1.05;

interface ZoomableScreenProps {
  url: string;
  onTap?: () => void;
  /** Another text shows the whole screen again. */
  resetKey: string;
}

/** The other side's screen, to be looked at closely. */
export function ZoomableScreen({ url, onTap, resetKey }: ZoomableScreenProps) {
  const { width, height } = useWindowDimensions();
  const scale = useSharedValue(1);
  // The zoom at which the last gesture ended. A pinch multiplies this and not the running scale,
  // which would compound at every update.
  const saved = useSharedValue(1);
  // x and y are the picture's shift from its centred place, in window points; 0 is centred.
  const x = useSharedValue(0);
  const y = useSharedValue(0);

  useEffect(() => {
    scale.set(withTiming(1, timing.settle));
    // Set at once, without animation, so that a pinch begun while the picture still shrinks counts
    // from 1.
    saved.set(1);
    x.set(withTiming(0, timing.settle));
    y.set(withTiming(0, timing.settle));
  }, [resetKey, width, height]);

  const pinch = usePinchGesture({
    onUpdate: (event) => {
      'worklet';
      // event.scale counts from the start of the pinch. With saved at 2 and fingers spread to 1.5
      // the zoom is 3, or MAX_ZOOM if that is lower; it cannot fall below 1.
      scale.set(clamp(saved.get() * event.scale, 1, MAX_ZOOM));
    },
    onDeactivate: () => {
      'worklet';
      // A pinch ending at 1.01 goes back to exactly 1, one ending at 1.03 is kept.
      const zoom = scale.get() <= BARELY_PINCHED ? 1 : scale.get();
      scale.set(withSpring(zoom));
      saved.set(zoom);
      // The shift is fitted to the final zoom, not to scale, which has only begun its spring. An
      // offset that suited a larger picture may be too wide for this one.
      x.set(withSpring(withinBounds(x.get(), zoom, width)));
      y.set(withSpring(withinBounds(y.get(), zoom, height)));
    },
  });
  const pan = usePanGesture({
    averageTouches: true,
    onUpdate: ({ changeX, changeY }) => {
      'worklet';
      // Read afresh at each update, because a pinch may change the zoom while the same fingers
      // pan.
      const zoom = scale.get();
      x.set(withinBounds(x.get() + changeX, zoom, width));
      y.set(withinBounds(y.get() + changeY, zoom, height));
    },
  });
  const doubleTap = useTapGesture({
    numberOfTaps: 2,
    maxDistance: TAP_SLOP,
    onActivate: (event) => {
      'worklet';
      // A zoom of 1.03 survives a pinch but counts as not zoomed here, so a double tap then
      // enlarges instead of leading back.
      const leadsBack = scale.get() > IS_ZOOMED;
      const zoom = leadsBack ? 1 : DOUBLE_TAP_ZOOM;
      scale.set(withTiming(zoom, timing.settle));
      saved.set(zoom);
      x.set(withTiming(leadsBack ? 0 : offsetAt(event.x, width), timing.settle));
      y.set(withTiming(leadsBack ? 0 : offsetAt(event.y, height), timing.settle));
    },
  });
  const tap = useTapGesture({
    maxDistance: TAP_SLOP,
    onActivate: () => {
      'worklet';
      // Gesture callbacks run on the UI thread, while onTap is an ordinary function of the React
      // Native thread and has to be scheduled there.
      if (onTap) scheduleOnRN(onTap);
    },
  });
  // Pinch and pan may run together. The single tap waits until the double tap has failed, so
  // zooming in does not also trigger onTap, at the price of a short delay.
  const gesture = useSimultaneousGestures(pinch, pan, useExclusiveGestures(doubleTap, tap));
  // The shifts stand before the scale, so they are not multiplied by it: 10 points of finger
  // travel move the picture 10 points at any zoom. With scale first, it would be 20 at a zoom of
  // 2.
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }));

  return (
    <GestureDetector gesture={gesture}>
      <View style={StyleSheet.absoluteFill}>
        <Animated.View style={[StyleSheet.absoluteFill, moved]}>
          <RTCView streamURL={url} objectFit="contain" zOrder={0} style={StyleSheet.absoluteFill} />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const MARGIN = 12;
/** All three values: with the package's defaults for the rest, the tile would swing out of the window. */
const SNAP = { damping: 18, stiffness: 100, mass: 1 };

interface FloatingCameraProps {
  url: string;
  mirror?: boolean;
  /** Where the tile rests above, and how far from the window's edge below. */
  top: number;
  bottom: number;
  label?: string;
}

/** The camera of whoever shares, in a tile that can be moved into any corner. */
export function FloatingCamera({ url, mirror, top, bottom, label = 'Kamera görüntüsü' }: FloatingCameraProps) {
  const window = useWindowDimensions();
  const isWide = window.width > window.height;
  const [width, height] = isWide ? [150, 96] : [104, 150];
  // The left edge of the tile when it rests at the right. In an upright window 400 wide: 400 - 104
  // - 12 = 284.
  const right = window.width - width - MARGIN;
  const x = useSharedValue(right);
  const y = useSharedValue(top);

  // useSharedValue takes its argument only at the first render, so later changes of window or top
  // need this effect. It brings the tile back to the upper right corner, wherever it was dragged.
  useEffect(() => {
    x.set(withTiming(right, timing.settle));
    y.set(withTiming(top, timing.settle));
  }, [window.width, window.height, right, top]);

  const drag = usePanGesture({
    onUpdate: ({ changeX, changeY }) => {
      'worklet';
      // No limit applies during the drag; the tile is brought back to a resting place on release.
      x.set(x.get() + changeX);
      y.set(y.get() + changeY);
    },
    onDeactivate: () => {
      'worklet';
      // The top edge of the tile at its lower rest. With a window 800 high, a tile of 150 and a
      // bottom of 150 this is 500.
      const lowest = window.height - height - bottom;
      // Each axis picks its rest by itself, which together gives one of the four corners.
      x.set(withSpring(nearerRest(x.get(), width, window.width, MARGIN, right), SNAP));
      y.set(withSpring(nearerRest(y.get(), height, window.height, top, lowest), SNAP));
    },
  });
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }, { translateY: y.get() }] }));

  return (
    // What moves lies around the detector: a phone looks for touches where the detector stood before its content moved.
    <Animated.View style={[styles.place, moved]}>
      <GestureDetector gesture={drag}>
        <View accessible role="img" aria-label={label} style={[styles.camera, { width, height }]}>
          <RTCView streamURL={url} objectFit="cover" zOrder={1} mirror={mirror} style={StyleSheet.absoluteFill} />
        </View>
      </GestureDetector>
    </Animated.View>
  );
}

const QUALITY_COLOR: Readonly<Record<ShareQuality, string>> = {
  iyi: '#4ade80',
  orta: '#fbbf24',
  sabit: '#a1a1aa',
  zayıf: '#f87171',
};

/** How well the shared screen comes across. */
export function QualityChip({ q, text }: { q?: ShareQuality | null; text?: string | null }) {
  if (!q) return null;
  // An empty text falls back to the general label too, since "||" is used and not "??".
  const label = text || QUALITY_LABEL[q];
  return (
    <View accessible aria-label={label} style={styles.chip}>
      <View style={[styles.dot, { backgroundColor: QUALITY_COLOR[q] }]} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.chipText}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0 },
  camera: {
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.25)',
    backgroundColor: colors.black,
    overflow: 'hidden',
    elevation: 8,
  },
  chip: {
    ...layout.row,
    gap: 6,
    flexShrink: 1,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 12,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  dot: { width: 7, height: 7, borderRadius: 4 },
  chipText: { color: colors.white, fontSize: 12, fontWeight: '600', flexShrink: 1, fontVariant: ['tabular-nums'] },
});
