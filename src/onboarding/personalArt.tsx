import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { mix, outCubic, seg } from '@/ui/easing';
import { inOutQuad, useCycle } from './core/useCycle';
import { ON, TypingDots } from './Onboard';

const BUBBLE_MS = 6000;
/** When a bubble appears and disappears, as parts of the cycle. */
const COMES = { at: 480 / BUBBLE_MS, for: 360 / BUBBLE_MS };
const GOES = { at: 5280 / BUBBLE_MS, for: 720 / BUBBLE_MS };

interface BubbleProps {
  side: 'left' | 'right';
  typing?: boolean;
  delay: number;
  children: ReactNode;
}

/** A message that appears, stays and fades out, again and again. */
function Bubble({ side, typing, delay, children }: BubbleProps) {
  const cycle = useCycle(BUBBLE_MS, { delay, rest: 0.5 });
  const play = useAnimatedStyle(() => {
    const here = outCubic(seg(cycle.get(), COMES.at, COMES.for));
    const gone = inOutQuad(seg(cycle.get(), GOES.at, GOES.for));
    return {
      opacity: here - gone,
      transform: [{ translateY: 8 * (1 - here) - 4 * gone }, { scale: mix(0.96, 1, here) }],
    };
  });
  const mine = side === 'right';
  return (
    <Animated.View style={[styles.bubble, mine ? styles.mine : styles.theirs, typing && styles.typing, play]}>
      {mine && (
        <LinearGradient
          colors={['#8b5cf6', '#6d28d9']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={[StyleSheet.absoluteFill, styles.mineFill]}
        />
      )}
      {children}
    </Animated.View>
  );
}

export function SampleChat() {
  return (
    <View style={styles.chat}>
      <Bubble side="left" delay={0}>
        <Text style={styles.message}>Cumartesi kahveye var mısın?</Text>
      </Bubble>
      <Bubble side="right" delay={1200}>
        <Text style={styles.message}>Varım, 11'de?</Text>
      </Bubble>
      <Bubble side="left" typing delay={2400}>
        <TypingDots color={ON.muted} size={6} />
      </Bubble>
    </View>
  );
}

/** A dashed ring that turns around its tile's corner, which cuts it off. */
export function Orbit() {
  const cycle = useCycle(12_000);
  const turn = useAnimatedStyle(() => ({ transform: [{ rotate: `${360 * cycle.get()}deg` }] }));
  return (
    <Animated.View style={[styles.orbit, turn]}>
      <View style={styles.planet} />
    </Animated.View>
  );
}

/** The progress bar of a film. */
export function Progress() {
  const cycle = useCycle(8000, { rest: 0.5 });
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: mix(0.08, 0.92, cycle.get()) }] }));
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.track}>
      <Animated.View style={[styles.fill, fill]}>
        <LinearGradient
          colors={['#818cf8', '#f472b6']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  chat: { flexGrow: 1, minHeight: 96, justifyContent: 'center', gap: 8 },
  bubble: { maxWidth: '80%', paddingHorizontal: 13, paddingVertical: 8, borderRadius: 17 },
  theirs: { alignSelf: 'flex-start', borderBottomLeftRadius: 5, backgroundColor: '#24222d' },
  mine: { alignSelf: 'flex-end', borderBottomRightRadius: 5 },
  mineFill: { borderRadius: 17, borderBottomRightRadius: 5 },
  typing: { paddingVertical: 14 },
  message: { color: ON.text, fontSize: 14, lineHeight: 19 },
  orbit: {
    position: 'absolute',
    top: -18,
    right: -18,
    width: 72,
    height: 72,
    alignItems: 'center',
    borderRadius: 36,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: 'rgba(251,207,232,0.55)',
    pointerEvents: 'none',
  },
  planet: { width: 8, height: 8, marginTop: -4.5, borderRadius: 4, backgroundColor: '#f472b6' },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.14)' },
  fill: { height: 4, borderRadius: 2, overflow: 'hidden', transformOrigin: 'left' },
});
