import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture, useSimultaneousGestures, useTapGesture } from 'react-native-gesture-handler';
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { REMOVE_MS } from '@/chat/engine/threads/threadRules';
import { dropTouchClick } from '@/platform/browserTouch';
import { forgetGestures } from '@/platform/droppedGestures';
import { Reply } from '@/ui/icons';
import { wasInnerTap } from '@/ui/innerTaps';
import { easeOut, timing } from '@/ui/motionTokens';
import { alpha, colors, layout } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

/** How far to the right a swipe must go for a reply. */
const REPLY_AT = 56;
const FARTHEST = 90;
const FOLLOWS = 0.7;
const TAP_MS = 280;
const TAP_SLOP = 24;
/** How much a deleted message shrinks. */
const SHRINKS = 0.1;

const IDLE = 0;
const FOLLOWING = 1;
const ARMED = 2;

interface MessageGesturesProps {
  /** The row's message. A gesture that began on another message has no effect. */
  id: number;
  enabled: boolean;
  /** The message is being deleted and fades out. */
  leaving: boolean;
  onReply: () => void;
  /** With the touch point in the window. */
  onDoubleTap: (x: number, y: number) => void;
  children: ReactNode;
}

/** Swipe to the right to reply, double tap to react. */
export function MessageGestures({ id, enabled, leaving, onReply, onDoubleTap, children }: MessageGesturesProps) {
  // The gestures stay the same when the row gets another message, because creating them is slow.
  const latest = useRef({ onReply, onDoubleTap });
  useEffect(() => {
    latest.current = { onReply, onDoubleTap };
  }, [onReply, onDoubleTap]);
  const reply = () => latest.current.onReply();
  const shift = useSharedValue(0);
  const swipe = useSharedValue(IDLE);
  // Few rows are swiped, so the reply icon is rendered at the first swipe.
  const [wasSwiped, setWasSwiped] = useState(false);
  useEffect(() => {
    if (!wasSwiped) return;
    return () => {
      swipe.set(IDLE);
      shift.set(0);
    };
  }, [id, wasSwiped]);

  const begin = () => {
    dropTouchClick();
    setWasSwiped(true);
  };
  const pan = usePanGesture({
    // @ts-expect-error Lets a browser scroll the list from here. The detector loses its own property of this name
    // when the configuration changes.
    touchAction: 'pan-y',
    enabled,
    activeOffsetX: [-1000, 18],
    failOffsetY: [-12, 12],
    onActivate: () => {
      'worklet';
      swipe.set(FOLLOWING);
      scheduleOnRN(begin);
    },
    onUpdate: ({ translationX }) => {
      'worklet';
      if (swipe.get() === IDLE) return;
      const x = Math.min(FARTHEST, Math.max(0, FOLLOWS * translationX));
      shift.set(x);
      const next = x >= REPLY_AT ? ARMED : FOLLOWING;
      if (next === ARMED && swipe.get() !== ARMED) scheduleOnRN(haptic.light);
      swipe.set(next);
    },
    onDeactivate: ({ canceled }) => {
      'worklet';
      if (swipe.get() === ARMED && !canceled) scheduleOnRN(reply);
      swipe.set(IDLE);
      shift.set(withTiming(0, timing.settle));
    },
  });
  const tap = useTapGesture({
    // @ts-expect-error As above.
    touchAction: 'pan-y',
    enabled,
    disableReanimated: true,
    numberOfTaps: 2,
    maxDuration: TAP_MS,
    // Two quick swipes are no double tap.
    maxDistance: TAP_SLOP,
    onActivate: ({ absoluteX, absoluteY }) => {
      if (!wasInnerTap()) latest.current.onDoubleTap(absoluteX, absoluteY);
    },
  });
  const both = useSimultaneousGestures(pan, tap);
  const [panTag, tapTag] = [pan.handlerTag, tap.handlerTag];
  useEffect(() => () => forgetGestures([panTag, tapTag]), [panTag, tapTag]);
  const gone = useLeaving(leaving);
  const place = useAnimatedStyle(() => ({
    opacity: 1 - gone.get(),
    transform: [{ translateX: shift.get() }, { scale: 1 - SHRINKS * gone.get() }],
  }));

  return (
    <>
      {wasSwiped ? <ReplySymbol shift={shift} /> : null}
      <GestureDetector gesture={both} touchAction="pan-y">
        <Animated.View style={place}>{children}</Animated.View>
      </GestureDetector>
    </>
  );
}

/** From 0 to 1 while a deleted message fades out. */
function useLeaving(leaving: boolean): SharedValue<number> {
  const gone = useSharedValue(0);
  useEffect(() => {
    if (!leaving) return;
    gone.set(withTiming(1, { duration: REMOVE_MS - 20, easing: easeOut }));
    return () => gone.set(0);
  }, [leaving]);
  return gone;
}

/** A row without gestures. */
export function FadingRow({ leaving, children }: Pick<MessageGesturesProps, 'leaving' | 'children'>) {
  const gone = useLeaving(leaving);
  const look = useAnimatedStyle(() => ({ opacity: 1 - gone.get(), transform: [{ scale: 1 - SHRINKS * gone.get() }] }));
  return <Animated.View style={look}>{children}</Animated.View>;
}

function ReplySymbol({ shift }: { shift: SharedValue<number> }) {
  const growing = useAnimatedStyle(() => {
    const way = shift.get() / REPLY_AT;
    return { opacity: Math.min(1, way), transform: [{ scale: 0.6 + 0.45 * way }] };
  });
  return (
    <View style={styles.symbolPlace}>
      <Animated.View style={[styles.symbol, growing]}>
        <Reply size={17} color={colors.text} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  symbolPlace: { position: 'absolute', left: 12, top: 0, bottom: 0, justifyContent: 'center', pointerEvents: 'none' },
  symbol: { ...layout.centred, width: 32, height: 32, borderRadius: 16, backgroundColor: alpha(colors.white, 0.12) },
});
