/*
 * Draws the small pieces of a sign-up form: the step bar, the mark for a username, the strength of
 * a password and the row that accepts the terms. They get their values through props and report
 * presses through callbacks, so the text, the verdict and the tick belong to the parent. The
 * strength bars alone hold something of their own, an animated width that follows whether they are
 * lit.
 */
import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, {
  cancelAnimation,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { passwordStrength } from '@/api/accountRules';
import { keyPress } from '@/platform/keyPress';
import { Check, X } from '@/ui/icons';
import { useReduceMotion } from '@/ui/reduceMotion';
import { layout } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { ON, Pop } from './Onboard';
import type { UsernameCheck } from './useSignupUsername';

const GROWS_MS = 500;

/**
 * Nothing here is computed: the label, the value and the one coloured bar all say step 1 of 2 and
 * have to be changed together. Screen readers meet the bar as a single element.
 */
export function StepProgress() {
  return (
    <View
      accessible
      role="progressbar"
      aria-label="Adım 1 / 2"
      aria-valuemin={0}
      aria-valuemax={2}
      aria-valuenow={1}
      style={styles.steps}
    >
      <View style={[styles.step, styles.stepDone]} />
      <View style={styles.step} />
    </View>
  );
}

/**
 * The tick is what remains after the other states have returned, so a state added to UsernameCheck
 * would show as available until it gets a line of its own here. A check that failed arrives as
 * "idle" and draws nothing.
 */
export function UsernameVerdict({ state }: { state: UsernameCheck['state'] }) {
  if (state === 'idle') return null;
  if (state === 'checking') return <Wheel size="small" color={ON.muted} />;
  if (state === 'bad') return <X size={20} color="#f87171" />;
  return (
    <Pop delay={0}>
      <View accessible accessibilityRole="image" accessibilityLabel="Kullanılabilir">
        <Check size={20} color={ON.green} />
      </View>
    </Pop>
  );
}

/** How many bars each score of a password lights. */
const LEVELS = [0, 1, 1, 2, 3] as const;
/**
 * One colour for each bar, as many as the highest number in LEVELS. They also serve as React keys
 * and therefore have to differ.
 */
const BAR_COLORS = ['#a78bfa', '#c4b5fd', '#ddd6fe'];

/**
 * A bar is lit when its index lies below the level of the score. Score 3 gives level 2, which
 * lights bars 0 and 1 and leaves bar 2 dark; scores 1 and 2 both light one bar. An empty label is
 * read out as "yok".
 */
export function StrengthMeter({ password }: { password: string }) {
  const { score, label } = passwordStrength(password);
  return (
    <View accessible role="img" aria-label={`Şifre gücü: ${label || 'yok'}`} style={styles.meter}>
      {BAR_COLORS.map((color, bar) => (
        <StrengthBar key={color} lit={LEVELS[score] > bar} color={color} />
      ))}
    </View>
  );
}

function StrengthBar({ lit, color }: { lit: boolean; color: string }) {
  const reduced = useReduceMotion();
  const width = useSharedValue(0);
  // When `lit` flips halfway, the cleanup stops the running animation and the next one starts from
  // the width reached so far, without a jump. The wish for less motion is answered here by setting
  // the target at once, which is why the runtime is told not to step in itself.
  useEffect(() => {
    const target = lit ? 1 : 0;
    width.set(reduced ? target : withTiming(target, { duration: GROWS_MS, reduceMotion: ReduceMotion.Never }));
    return () => cancelAnimation(width);
  }, [lit, reduced, width]);
  // The fill has its full width and is scaled from its left edge, so it grows to the right without
  // a new layout in each frame.
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: width.get() }] }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, { backgroundColor: color }, fill]} />
    </View>
  );
}

interface TermsRowProps {
  accepted: boolean;
  onToggle: () => void;
  error?: string;
  onTerms: () => void;
  onPrivacy: () => void;
}

/**
 * The box measures 22 points and its hitSlop adds 12 on each side, which makes 46 to touch. The
 * ticked style comes last and so wins over the red border, while the error line stays until the
 * parent clears `error`; an empty string counts as no error. A press on a link goes to the link's
 * own handler and leaves the tick as it was.
 */
export function TermsRow({ accepted, onToggle, error, onTerms, onPrivacy }: TermsRowProps) {
  return (
    <View>
      <View style={styles.terms}>
        <Pressable
          role="checkbox"
          aria-checked={accepted}
          aria-label="Kullanım Koşulları'nı ve Gizlilik ve KVKK Aydınlatma Metni'ni okudum, kabul ediyorum"
          onPress={onToggle}
          hitSlop={12}
          {...keyPress(' ', onToggle)}
          style={[styles.box, error ? styles.boxWrong : null, accepted && styles.boxTicked]}
        >
          {accepted ? <Check size={15} strokeWidth={3} color="#ffffff" /> : null}
        </Pressable>
        {/* The links may not lie inside the tick box. The rest of the text ticks it as well. */}
        <Text onPress={onToggle} role="none" style={styles.termsText}>
          <Text role="link" style={styles.link} onPress={onTerms} {...keyPress('Enter', onTerms)}>
            Kullanım Koşulları
          </Text>
          'nı ve{' '}
          <Text role="link" style={styles.link} onPress={onPrivacy} {...keyPress('Enter', onPrivacy)}>
            Gizlilik ve KVKK Aydınlatma Metni
          </Text>
          'ni okudum, kabul ediyorum.
        </Text>
      </View>
      {error ? (
        <Text accessibilityLiveRegion="polite" style={styles.termsError}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { flex: 1, flexDirection: 'row', gap: 6 },
  step: { flex: 1, height: 4, borderRadius: 2, backgroundColor: 'rgba(255,255,255,0.12)' },
  stepDone: { backgroundColor: '#a78bfa' },
  meter: { flexDirection: 'row', gap: 6, marginTop: 10 },
  track: { flex: 1, height: 3, borderRadius: 2, overflow: 'hidden', backgroundColor: '#27272a' },
  fill: { height: 3, borderRadius: 2, transformOrigin: 'left' },
  terms: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, minHeight: 44, paddingVertical: 4 },
  box: {
    ...layout.centred,
    width: 22,
    height: 22,
    borderRadius: 7,
    borderWidth: 1.5,
    borderColor: 'rgba(255,255,255,0.24)',
    backgroundColor: ON.field,
  },
  boxWrong: { borderColor: '#f87171' },
  boxTicked: { borderColor: '#7c3aed', backgroundColor: '#7c3aed' },
  termsText: { flex: 1, color: ON.muted, fontSize: 13, lineHeight: 19 },
  link: { color: ON.link },
  termsError: { marginTop: 4, color: '#fca5a5', fontSize: 12.5, lineHeight: 17 },
});
