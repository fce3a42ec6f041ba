/*
 * Shows an error in a card that shakes when it appears and again when its text changes, with a
 * retry link if a handler is given. One animated value holds the sideways offset: the effect
 * drives it step by step and the card's transform reads it. With reduced motion the card stands
 * still.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, type ViewInstance } from 'react-native';
import { useFormSight } from '@/platform/formSight';
import { useReduceMotion } from '../reduceMotion';
import { colors, layout, radius, space } from '../theme';
import { offScriptThread } from './animatedDriver';
import { Mascot } from './Mascot';
import { PlainButton } from './PlainButton';

/** Steps of the shake: horizontal offset and duration in milliseconds. */
const SHAKE = [
  [-5, 45],
  [5, 70],
  [-3, 65],
  [2, 60],
  [0, 55],
] as const;

export interface ErrorBannerProps {
  /**
   * Also the trigger of the shake: the same text set twice in a row does not shake the card again.
   */
  text: string;
  onRetry?: () => void;
  /** What it stands in keeps the screen's margins already. */
  inPage?: boolean;
}

export function ErrorBanner({ text, onRetry, inPage = false }: ErrorBannerProps) {
  const card = useRef<ViewInstance>(null);
  useFormSight(card, text);
  const reduced = useReduceMotion();
  // The initializer function creates the value once, so renders during a shake keep the same
  // offset.
  const [offset] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (reduced) {
      // The setting may arrive during the first shake.
      offset.setValue(0);
      return;
    }
    // Each step starts where the one before ended. The whole takes 45 + 70 + 65 + 60 + 55 = 295 ms
    // and ends at 0, so the card comes to rest in its place.
    const shake = Animated.sequence(
      SHAKE.map(([toValue, duration]) =>
        Animated.timing(offset, {
          toValue,
          duration,
          easing: Easing.out(Easing.quad),
          useNativeDriver: offScriptThread,
        }),
      ),
    );
    shake.start();
    // Runs before the next shake as well as on unmount, so two sequences do not drive the same
    // offset.
    return () => shake.stop();
  }, [text, reduced]);
  return (
    <Animated.View
      ref={card}
      role="alert"
      accessibilityLiveRegion="assertive"
      style={[styles.card, inPage && styles.inPage, { transform: [{ translateX: offset }] }]}
    >
      <Mascot pose="sad" beat={0} size={34} active={false} reduced />
      <Text style={styles.text}>{text}</Text>
      {onRetry && (
        <PlainButton onPress={onRetry} hitSlop={12} style={styles.again}>
          <Text style={styles.retry}>Yeniden dene</Text>
        </PlainButton>
      )}
    </Animated.View>
  );
}

/**
 * The text starts from a basis of 130 and grows into the free width. If mascot, text and link do
 * not fit side by side, the link wraps, and its automatic margin keeps it at the right.
 */
const styles = StyleSheet.create({
  card: {
    ...layout.row,
    // With large letters the retry link moves to its own line.
    flexWrap: 'wrap',
    gap: 12,
    margin: space.lg,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: colors.dangerSoft,
    borderWidth: 1,
    borderColor: 'rgba(239,68,68,0.35)',
  },
  inPage: { marginHorizontal: 0, marginVertical: space.sm },
  text: { flexGrow: 1, flexBasis: 130, color: '#fecaca', fontSize: 13.5 },
  again: { marginLeft: 'auto' },
  retry: { color: '#fff', fontWeight: '700', fontSize: 13.5 },
});
