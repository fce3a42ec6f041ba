import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { interpolate } from 'react-native-reanimated';
import { useCycle } from '@/onboarding/core/useCycle';
import { Heart } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { type Clock, Timed } from '../Timed';
import { BusinessCity, BusinessLightsA, BusinessLightsB, BusinessRoom } from './BusinessPicture';
import { NeonSign, PersonalCity, PersonalLightsA, PersonalLightsB, PersonalRoom } from './PersonalPicture';

const SCENE_HEIGHT = 190;

/** The instant of most loops that shows well when nothing may move. */
const STILL = { rest: 0.3 };

interface LayerProps {
  /** Runs from 0 to 1, again and again. */
  clock: Clock;
  look: (t: number) => ViewStyle;
  children: ReactNode;
}

const Layer = ({ clock, look, children }: LayerProps) => (
  <Timed clock={clock} look={look} style={styles.layer} texture>
    {children}
  </Timed>
);

function flickerA(t: number) {
  'worklet';
  return { opacity: interpolate(t, [0, 0.45, 0.55, 0.65, 1], [1, 1, 0.2, 1, 1]) };
}

function flickerB(t: number) {
  'worklet';
  return { opacity: interpolate(t, [0, 0.3, 0.4, 0.5, 1], [1, 1, 0.15, 1, 1]) };
}

function drive(t: number) {
  'worklet';
  return { transform: [{ translateX: interpolate(t, [0, 1], [-40, 420]) }] };
}

function sweep(t: number) {
  'worklet';
  return { transform: [{ translateX: interpolate(t, [0, 0.45, 1], [-40, 120, 120]) }, { skewX: '-20deg' }] };
}

function arrive(t: number) {
  'worklet';
  return {
    opacity: interpolate(t, [0, 0.1, 0.55, 0.7, 1], [0, 1, 1, 0, 0]),
    transform: [
      { translateY: interpolate(t, [0, 0.1, 0.55, 0.7, 1], [14, 0, 0, -22, -22]) },
      { scale: interpolate(t, [0, 0.1, 1], [0.85, 1, 1]) },
    ],
  };
}

/** A café's counter at dusk, where an order comes in. */
export function BusinessScene() {
  const lightsA = useCycle(4200, STILL);
  const lightsB = useCycle(6100, { delay: 900, ...STILL });
  const car = useCycle(9000, STILL);
  const shine = useCycle(4800, { delay: 1200 });
  const order = useCycle(6000, { delay: 1600, ...STILL });
  return (
    <View style={styles.scene} aria-hidden>
      <BusinessCity />
      <Layer clock={lightsA} look={flickerA}>
        <BusinessLightsA />
      </Layer>
      <Layer clock={lightsB} look={flickerB}>
        <BusinessLightsB />
      </Layer>
      <Timed clock={car} look={drive} style={styles.car}>
        <View style={[styles.headlight, { width: 8 }]} />
        <View style={[styles.headlight, { width: 4 }]} />
      </Timed>
      <BusinessRoom />
      <View style={styles.glass}>
        <Timed clock={shine} look={sweep} style={styles.shine} />
      </View>
      <Timed clock={order} look={arrive} style={styles.order}>
        <View style={styles.orderDot} />
        <Text allowFontScaling={false} style={styles.orderText}>
          Yeni sipariş
        </Text>
      </Timed>
    </View>
  );
}

function twinkleA(t: number) {
  'worklet';
  return { opacity: interpolate(t, [0, 0.5, 1], [1, 0.25, 1]) };
}

function twinkleB(t: number) {
  'worklet';
  return { opacity: interpolate(t, [0, 0.5, 1], [0.3, 1, 0.3]) };
}

function buzz(t: number) {
  'worklet';
  const opacity = interpolate(
    t,
    [0, 0.18, 0.2, 0.22, 0.24, 0.26, 0.53, 0.55, 0.57, 1],
    [1, 1, 0.25, 1, 0.25, 1, 1, 0.3, 1, 1],
  );
  return { opacity };
}

function fall(t: number) {
  'worklet';
  return {
    opacity: interpolate(t, [0, 0.03, 0.14, 1], [0, 1, 0, 0]),
    transform: [
      { translateX: interpolate(t, [0, 0.14, 1], [0, -120, -120]) },
      { translateY: interpolate(t, [0, 0.14, 1], [0, 66, 66]) },
      { rotate: '-29deg' },
    ],
  };
}

/** A room at night, from which somebody talks with friends. */
export function PersonalScene() {
  const starsA = useCycle(3400, STILL);
  const starsB = useCycle(4600, { delay: 700, ...STILL });
  const neon = useCycle(7000);
  const shoot = useCycle(7000, { delay: 2500 });
  return (
    <View style={styles.scene} aria-hidden>
      <PersonalCity />
      <Layer clock={starsA} look={twinkleA}>
        <PersonalLightsA />
      </Layer>
      <Layer clock={starsB} look={twinkleB}>
        <PersonalLightsB />
      </Layer>
      <Timed clock={shoot} look={fall} style={styles.star}>
        <LinearGradient
          colors={['#ffffff', 'rgba(255,255,255,0)']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
      </Timed>
      <PersonalRoom />
      <Layer clock={neon} look={buzz}>
        <NeonSign />
      </Layer>
      <Bubble delay={0} color="#7c4dff" style={{ left: '62%', top: '34%' }}>
        <TypingDots />
      </Bubble>
      <Bubble delay={2000} color="#d946ef" style={{ left: '84%', top: '42%' }}>
        <Heart size={13} color={colors.white} fill={colors.white} />
      </Bubble>
      <Bubble delay={4000} color="#0e7490" style={{ left: '44%', top: '18%' }}>
        <View style={styles.lines}>
          <View style={[styles.line, { width: 40 }]} />
          <View style={[styles.line, { width: 24, opacity: 0.6 }]} />
        </View>
      </Bubble>
    </View>
  );
}

function rise(t: number) {
  'worklet';
  return {
    opacity: interpolate(t, [0, 0.12, 0.6, 0.85, 1], [0, 1, 1, 0, 0]),
    transform: [
      { translateY: interpolate(t, [0, 0.12, 0.6, 0.85, 1], [16, 0, 0, -50, -50]) },
      { scale: interpolate(t, [0, 0.12, 1], [0.6, 1, 1]) },
    ],
  };
}

interface BubbleProps {
  delay: number;
  color: string;
  /** Its place. */
  style: ViewStyle;
  children: ReactNode;
}

function Bubble({ delay, color, style, children }: BubbleProps) {
  const clock = useCycle(6000, { delay, ...STILL });
  return (
    <Timed clock={clock} look={rise} style={[styles.bubble, style, { backgroundColor: color }]}>
      {children}
    </Timed>
  );
}

function TypingDots() {
  const clock = useCycle(1200);
  return (
    <View style={styles.dots}>
      {[0, 1, 2].map((index) => (
        <Dot key={index} clock={clock} index={index} />
      ))}
    </View>
  );
}

/** Each dot follows the one before it. */
function Dot({ clock, index }: { clock: Clock; index: number }) {
  const hop = (t: number) => {
    'worklet';
    const phase = (t + 1 - 0.12 * index) % 1;
    return {
      opacity: interpolate(phase, [0, 0.3, 0.6, 1], [0.5, 1, 0.5, 0.5]),
      transform: [{ translateY: interpolate(phase, [0, 0.3, 0.6, 1], [0, -2.5, 0, 0]) }],
    };
  };
  return <Timed clock={clock} look={hop} style={styles.dot} />;
}

const styles = StyleSheet.create({
  scene: { height: SCENE_HEIGHT, overflow: 'hidden', backgroundColor: '#0a0810', pointerEvents: 'none' },
  layer: StyleSheet.absoluteFill,
  car: { position: 'absolute', left: 0, top: '61%', flexDirection: 'row', gap: 3 },
  headlight: { height: 2, borderRadius: 1, backgroundColor: '#fff3c4', opacity: 0.6 },
  glass: {
    position: 'absolute',
    left: '64.5%',
    top: '53%',
    width: '22%',
    height: '22%',
    borderRadius: 4,
    overflow: 'hidden',
    transform: [{ rotate: '-4deg' }],
  },
  shine: { position: 'absolute', top: -10, bottom: -10, left: 0, width: 18, backgroundColor: 'rgba(255,255,255,0.22)' },
  order: {
    ...layout.row,
    position: 'absolute',
    right: '9%',
    top: '22%',
    gap: 7,
    paddingHorizontal: 11,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: '#7c4dff',
    borderRadius: radius.pill,
    backgroundColor: 'rgba(13,11,22,0.95)',
  },
  orderDot: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: '#34d399' },
  orderText: { ...type.label, letterSpacing: 0, color: colors.text },
  star: { position: 'absolute', left: '44%', top: '6%', width: 26, height: 2, borderRadius: 1, overflow: 'hidden' },
  bubble: {
    position: 'absolute',
    paddingHorizontal: 11,
    paddingVertical: 10,
    borderRadius: 14,
    borderBottomLeftRadius: 4,
  },
  dots: { flexDirection: 'row', gap: 4 },
  dot: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: colors.white },
  lines: { gap: 3 },
  line: { height: 3, borderRadius: 1.5, backgroundColor: colors.white },
});
