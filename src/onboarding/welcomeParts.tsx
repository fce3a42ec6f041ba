/*
 * Draws the parts of a welcome page: a wrapper that lets its content rise in, a chip for a step, a
 * waving sticker and a button for the profile photo. What is done and what is uploading comes in
 * through props, so the parent keeps the progress. The parts that move ask useReduceMotion first:
 * the wrapper then shows its content at once, and the sticker stays upright.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import type { ChatProfile } from '@/api/records/people';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { Camera, Check } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { Sticker } from '@/ui/pixel/stickers';
import { useReduceMotion } from '@/ui/reduceMotion';
import { colors, gradients, layout, radius, textOn, type } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';

/**
 * An entering animation plays when the view is mounted, so a delay that changes later does not
 * replay it.
 */
export function Enter({ delay, children }: { delay: number; children: ReactNode }) {
  const reduced = useReduceMotion();
  return <Animated.View entering={reduced ? undefined : motion.riseIn(delay)}>{children}</Animated.View>;
}

interface StepChipProps {
  n: number;
  label: string;
  done: boolean;
}

/**
 * The tick takes the place of the number, so the label names both the step and its state, and the
 * chip is read as one element. The number ignores the font scale because the disc is fixed at 22
 * points and clips what is larger. The tick sits in a View of its own after the gradient, which
 * keeps it on top of that absolutely placed layer.
 */
export function StepChip({ n, label, done }: StepChipProps) {
  return (
    <View
      accessible
      accessibilityLabel={`${n}. adım: ${label}${done ? ', tamamlandı' : ''}`}
      style={[styles.chip, done && styles.chipDone]}
    >
      <View style={styles.disc}>
        {done ? (
          <>
            <LinearGradient colors={gradients.brand} style={StyleSheet.absoluteFill} />
            <View>
              <Check size={13} strokeWidth={3} color={colors.white} />
            </View>
          </>
        ) : (
          <Text allowFontScaling={false} style={styles.number}>
            {n}
          </Text>
        )}
      </View>
      <Text style={[styles.chipLabel, done && { color: colors.text }]}>{label}</Text>
    </View>
  );
}

const WAVE_DEGREES = [-9, 8, -6, 4];
const WAVES_AFTER_MS = 520;

/**
 * The angles are targets and not steps: the sticker swings from 0 to -9, over to 8, and on in
 * smaller swings until it is upright again. The whole takes 520 + 4 × 140 + 180 = 1260 ms and
 * plays once.
 */
const wave = () =>
  withDelay(
    WAVES_AFTER_MS,
    withSequence(
      ...WAVE_DEGREES.map((degrees) => withTiming(degrees, { duration: 140, easing: Easing.inOut(Easing.quad) })),
      withTiming(0, { duration: 180, easing: Easing.out(Easing.quad) }),
    ),
  );

export function WavingPemmo() {
  const reduced = useReduceMotion();
  const turn = useSharedValue(0);
  // If less motion is asked for in the middle of a wave, the cleanup stops it at whatever angle it
  // has, and setting 0 then puts the sticker upright.
  useEffect(() => {
    turn.set(reduced ? 0 : wave());
    return () => cancelAnimation(turn);
  }, [reduced, turn]);
  const style = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.get()}deg` }] }));
  return (
    <Animated.View style={style}>
      <Sticker name="merhaba" size={64} />
    </Animated.View>
  );
}

interface PhotoButtonProps {
  profile: ChatProfile;
  /** For the initials that stand in for a photo. */
  name: string;
  /**
   * Swaps the camera for a wheel and does no more: presses still reach `onPress` during an upload.
   */
  uploading: boolean;
  onPress: () => void;
}

/**
 * Whether the profile has a photo decides if the label speaks of changing or adding one. The badge
 * takes the accent as its ground, and textOn picks the icon's colour from that same accent, so the
 * two change together.
 */
export function PhotoButton({ profile, name, uploading, onPress }: PhotoButtonProps) {
  const accent = useAccent();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={profile.avatar ? 'Profil fotoğrafını değiştir' : 'Profil fotoğrafı ekle'}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <LinearGradient colors={['#8b5cf6', '#d946ef']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.ring}>
        <View style={styles.gap}>
          <Avatar uri={profile.avatar} name={name} size={112} seed={profile.id} />
        </View>
      </LinearGradient>
      <View style={[styles.badge, { backgroundColor: accent }]}>
        {uploading ? <Wheel size="small" color={textOn(accent)} /> : <Camera size={17} color={textOn(accent)} />}
      </View>
    </Pressable>
  );
}

/**
 * The photo button is built in layers: 112 for the photo, 3 on each side for the gap and 3 more
 * for the ring, 124 in all. The gap has the page's colour, so the ring seems to float around the
 * photo, and its radius of 61 is the ring's 64 less the padding of 3. A new photo size needs radii
 * of at least half the new widths. The badge has a border in the page's colour too, which cuts it
 * out of the ring.
 */
const styles = StyleSheet.create({
  chip: {
    ...layout.row,
    ...layout.card,
    gap: 8,
    paddingVertical: 6,
    paddingLeft: 6,
    paddingRight: 12,
    borderRadius: radius.pill,
  },
  chipDone: { borderColor: 'rgba(139,92,246,0.6)', backgroundColor: colors.brandSoft },
  disc: {
    ...layout.centred,
    width: 22,
    height: 22,
    borderRadius: 11,
    overflow: 'hidden',
    backgroundColor: colors.surface3,
  },
  number: { color: colors.textMuted, fontSize: 12, fontWeight: '700' },
  chipLabel: { ...type.small, fontWeight: '600' },
  pressed: { transform: [{ scale: 0.97 }] },
  ring: { padding: 3, borderRadius: 64 },
  gap: { padding: 3, borderRadius: 61, backgroundColor: colors.bg },
  badge: {
    ...layout.centred,
    position: 'absolute',
    right: 0,
    bottom: 2,
    width: 36,
    height: 36,
    borderRadius: 18,
    borderWidth: 3,
    borderColor: colors.bg,
  },
});
