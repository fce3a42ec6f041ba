import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import type { LucideIcon } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

const LARGEST = 1.2;
const NARROW_LINE = 15;

interface CtrlProps {
  label: string;
  icon: LucideIcon;
  /** Drawn light: something is switched away from its usual state. */
  active?: boolean;
  tint?: string;
  big?: boolean;
  /** One of many in a row: smaller, and a long name takes two lines. */
  narrow?: boolean;
  /** Drawn weaker, but it works. */
  dim?: boolean;
  /** Without a vibration at each tap. */
  silent?: boolean;
  onPress(): void;
}

/** One of a call's round controls, with its name below. */
export function Ctrl({ label, icon: Icon, active, tint, big, narrow, dim, silent, onPress }: CtrlProps) {
  const size = big ? 72 : narrow ? 52 : 60;
  const { fontScale } = useWindowDimensions();
  // A name that becomes longer, such as "Mikrofon kapalı", leaves all buttons where they are.
  const twoLines = { minHeight: 2 * NARROW_LINE * Math.min(fontScale, LARGEST) };
  const fill = tint ?? (active ? colors.white : 'rgba(255,255,255,0.14)');
  const press = () => {
    if (!silent) haptic.light();
    onPress();
  };
  return (
    <View style={[styles.column, dim && styles.dim]}>
      <Pressable
        role="button"
        aria-label={label}
        onPress={press}
        style={({ pressed }) => [
          layout.centred,
          { width: size, height: size, borderRadius: size / 2, backgroundColor: fill },
          pressed && styles.pressedRound,
        ]}
      >
        <Icon size={big ? 30 : narrow ? 23 : 25} color={active && !tint ? '#18181b' : colors.white} />
      </Pressable>
      <Text
        numberOfLines={narrow ? 2 : 1}
        maxFontSizeMultiplier={LARGEST}
        aria-hidden
        style={[styles.name, narrow && [styles.narrowName, twoLines]]}
      >
        {label}
      </Text>
    </View>
  );
}

interface SmallBtnProps {
  label: string;
  icon: LucideIcon;
  active?: boolean;
  onPress(): void;
}

export function SmallBtn({ label, icon: Icon, active, onPress }: SmallBtnProps) {
  const ink = active ? '#18181b' : colors.white;
  return (
    <PlainButton
      aria-label={label}
      hitSlop={8}
      onPress={onPress}
      style={[styles.pill, active && styles.activePill]}
      fade={0.75}
    >
      <Icon size={17} color={ink} />
      <Text numberOfLines={1} maxFontSizeMultiplier={LARGEST} style={[styles.pillText, { color: ink }]}>
        {label}
      </Text>
    </PlainButton>
  );
}

/** The wave around a face while a call rings. */
export function Pulse({ on, size }: { on: boolean; size: number }) {
  const spread = useSharedValue(0);
  useEffect(() => {
    if (!on) return;
    spread.set(withRepeat(withTiming(1, { duration: 1300, easing: Easing.out(Easing.quad) }), -1));
    return () => {
      cancelAnimation(spread);
      spread.set(0);
    };
  }, [on]);
  const ring = useAnimatedStyle(() => ({
    opacity: 0.4 - 0.35 * spread.get(),
    transform: [{ scale: 1 + 0.35 * spread.get() }],
  }));
  if (!on) return null;
  return <Animated.View style={[styles.ring, { width: size, height: size, borderRadius: size / 2 }, ring]} />;
}

const styles = StyleSheet.create({
  column: { flex: 1, maxWidth: 84, alignItems: 'center', gap: 8 },
  dim: { opacity: 0.55 },
  pressedRound: { opacity: 0.8, transform: [{ scale: 0.96 }] },
  /** Wider than its button: the longest name fits with large letters, too. */
  name: { width: 104, maxWidth: 104, color: colors.white, fontSize: 13, fontWeight: '500', textAlign: 'center' },
  narrowName: { width: '100%', fontSize: 11.5, lineHeight: NARROW_LINE },
  pill: {
    ...layout.row,
    gap: 6,
    height: 38,
    paddingHorizontal: 11,
    borderRadius: 19,
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  activePill: { backgroundColor: colors.white },
  pillText: { fontSize: 13.5, fontWeight: '600' },
  ring: { position: 'absolute', borderWidth: 2, borderColor: '#a78bfa' },
});
