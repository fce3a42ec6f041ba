/*
 * Draws the store's floating reactions over the film. `FloatingReactions` measures its own area
 * and gives each reaction a `Bubble`, which runs one progress value from 0 to 1 and then drops its
 * reaction from the store, which unmounts it. The store's list thus decides what is on screen, and
 * each bubble clears up after itself.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { WatchReaction } from '@/api/records/watch';
import { useReduceMotion } from '@/ui/reduceMotion';
import { alpha, colors } from '@/ui/theme';
import { dropFloating, useConvWatch } from '../core/watchStore';
import { bubbleLeft, bubbleRise } from './bubble';

const RISE_MS = 2400;
/** For people who want less motion, the emoji only appears and goes. */
const STAY_MS = 1400;

interface FloatingReactionsProps {
  /** The conversation's id, or minus the id of a space room. */
  conv: number;
  /** Of an emoji, in points. */
  size?: number;
}

/** The reactions that rise over the film. Lies over the whole player and takes no touches. */
export function FloatingReactions({ conv, size = 30 }: FloatingReactionsProps) {
  const { floating } = useConvWatch(conv);
  // Stays 0 until the first layout; bubbles wait for it, since their place and rise are worked out
  // from the size.
  const [room, setRoom] = useState({ width: 0, height: 0 });
  return (
    <View aria-hidden onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout)} style={styles.room}>
      {room.width > 0 &&
        floating.map((reaction) => (
          <Bubble
            key={reaction.id}
            conv={conv}
            reaction={reaction}
            size={size}
            width={room.width}
            height={room.height}
          />
        ))}
    </View>
  );
}

interface BubbleProps {
  conv: number;
  reaction: WatchReaction;
  size: number;
  width: number;
  height: number;
}

function Bubble({ conv, reaction: { id, emoji }, size, width, height }: BubbleProps) {
  const isStill = useReduceMotion();
  const progress = useSharedValue(0);

  useEffect(() => {
    const leave = () => dropFloating(conv, id);
    const config = {
      duration: isStill ? STAY_MS : RISE_MS,
      easing: Easing.out(Easing.quad),
      // Without any motion nobody would see the reaction.
      reduceMotion: ReduceMotion.Never,
    };
    progress.set(
      withTiming(1, config, (finished) => {
        'worklet';
        // `finished` is false when the animation was cut short, as by a restart of the effect, and
        // the reaction then stays. The callback runs on the UI thread, so the store is changed by
        // way of the RN thread.
        if (finished) scheduleOnRN(leave);
      }),
    );
  }, [conv, id, isStill, progress]);

  const rise = bubbleRise(height);
  const motion = useAnimatedStyle(() => {
    const done = progress.get();
    // The easing is fast at first: progress 0.7, where fading begins, is reached after about 1.1
    // of the 2.4 seconds.
    return {
      opacity: interpolate(done, [0, 0.12, 0.7, 1], [0, 1, 1, 0]),
      transform: isStill
        ? []
        : [{ translateY: -rise * done }, { scale: interpolate(done, [0, 0.15, 1], [0.6, 1.15, 1]) }],
    };
  });
  // A still bubble stands at about a third of the height, as it will not rise there from the
  // bottom edge.
  const place = { left: bubbleLeft(id, width, size), bottom: isStill ? height * 0.35 : 8 };
  return (
    <Animated.Text
      allowFontScaling={false}
      style={[styles.emoji, { fontSize: size, lineHeight: size * 1.25 }, place, motion]}
    >
      {emoji}
    </Animated.Text>
  );
}

const styles = StyleSheet.create({
  room: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  emoji: {
    position: 'absolute',
    textShadowColor: alpha(colors.black, 0.5),
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 6,
  },
});
