/*
 * Fills a place that has nothing to show with a centred title and, where given, a picture, a text
 * and an action. One flag chooses between an icon above a plain title and the mascot above pixel
 * letters. A smaller form for lists has the text alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { trUpper } from '@/api/formatters';
import { useAppActive } from '../motion';
import { PixelText } from '../pixel/pixelFont';
import { useReduceMotion } from '../reduceMotion';
import { colors, layout, type } from '../theme';
import { Mascot } from './Mascot';
import { pixelTitleSize } from './pixelTitleSize';

export interface EmptyStateProps {
  /**
   * Ignored when the mascot is shown.
   */
  icon?: ReactNode;
  /**
   * Pixel letters show it in capitals, but screen readers get it as written, through the label.
   */
  title: string;
  text?: string | null;
  action?: ReactNode;
  /** The mascot and a pixel title in place of icon and plain title. */
  pemmo?: boolean;
}

/**
 * Parts that are not given render null rather than an empty View, which would still take up a gap
 * of 8.
 */
export function EmptyState({ icon, title, text, action, pemmo = false }: EmptyStateProps) {
  return (
    <View style={styles.space}>
      {pemmo ? <AnimatedMascot /> : icon ? <View style={styles.circle}>{icon}</View> : null}
      {pemmo ? (
        <View accessible role="heading" aria-label={title} style={styles.pixelTitle}>
          <PixelText text={trUpper(title)} px={pixelTitleSize(title)} color="#fde68a" />
        </View>
      ) : (
        <Text style={styles.title}>{title}</Text>
      )}
      {text ? <Text style={styles.text}>{text}</Text> : null}
      {action ? <View style={styles.action}>{action}</View> : null}
    </View>
  );
}

/** In place of the rows of a short list. */
export const EmptyLine = ({ text }: { text: string }) => (
  <View style={styles.line}>
    <Text style={styles.text}>{text}</Text>
  </View>
);

/**
 * A component of its own, so that its hooks run only where the mascot is drawn.
 */
function AnimatedMascot() {
  const active = useAppActive();
  const reduced = useReduceMotion();
  return (
    <View style={styles.mascot}>
      <Mascot pose="idle" beat={0} size={84} active={active} reduced={reduced} />
    </View>
  );
}

/**
 * `space` grows to fill its parent and centres in it; `line` has no flex and takes only the height
 * of its text and padding, so it fits among other content.
 */
const styles = StyleSheet.create({
  space: { ...layout.centred, flex: 1, padding: 32, gap: 8 },
  mascot: { marginBottom: 10 },
  circle: {
    ...layout.centred,
    width: 72,
    height: 72,
    borderRadius: 36,
    backgroundColor: colors.surface2,
    marginBottom: 8,
  },
  pixelTitle: { marginBottom: 2 },
  title: { ...type.heading, textAlign: 'center' },
  text: { ...type.small, textAlign: 'center', maxWidth: 300 },
  action: { marginTop: 8 },
  line: { alignItems: 'center', padding: 32 },
});
