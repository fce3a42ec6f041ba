/*
 * Draws a labelled input in a box with a glow while it has the focus, and one line below for an
 * error or a hint. The focus is the only state held here; the value belongs to the caller and
 * passes through with the other input props. That state drives the border, the glow and the form's
 * sight hook. The caller's own focus handlers still run after it is set.
 */
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { StyleSheet, Text, type TextInputInstance, type TextInputProps, View, type ViewInstance } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useFormSight } from '@/platform/formSight';
import { layout } from '@/ui/theme';
import { PlainInput } from '@/ui/uiKit';
import { thereAndBack, useCycle } from './core/useCycle';
import { ON } from './palette';

const VIOLET = '#a78bfa';

export interface OnbFieldProps extends TextInputProps {
  /**
   * Also the input's accessibility label, unless the caller passes another: the other props are
   * spread after it.
   */
  label: string;
  /** What is wrong with the value; takes the hint's place. */
  error?: string | null;
  /**
   * Shown only while there is no error.
   */
  hint?: string | null;
  hintColor?: string;
  /** Stands before the value, such as the at sign of a username. */
  prefix?: string;
  /** Stands at the end of the box, such as the button that shows a password. */
  right?: ReactNode;
  inputRef?: Ref<TextInputInstance>;
  /**
   * Height of the box with its border. The input is 2 less, for a border of 1 above and below: 48
   * in a box of 50.
   */
  height?: number;
  /**
   * Stands at the right end of the label's line, outside the box.
   */
  labelRight?: ReactNode;
}

/** The text field of the signed-out forms. Other props go to the input. */
export function OnbField({
  label,
  error,
  hint,
  hintColor = ON.muted,
  prefix,
  right,
  inputRef,
  height = 50,
  labelRight,
  onFocus,
  onBlur,
  style,
  ...input
}: OnbFieldProps) {
  const [focused, setFocused] = useState(false);
  // Refers to the outermost view, so it takes in the label and the line below as well as the box.
  const whole = useRef<ViewInstance>(null);
  useFormSight(whole, error, focused);
  return (
    <View ref={whole}>
      <View style={styles.labels}>
        <Text style={styles.label}>{label}</Text>
        {labelRight}
      </View>
      <View style={[styles.box, { height }, focused && styles.focused, Boolean(error) && styles.wrong]}>
        <FocusGlow on={focused} />
        {prefix ? <Text style={styles.prefix}>{prefix}</Text> : null}
        <PlainInput
          accessibilityLabel={label}
          placeholderTextColor="#71717a"
          selectionColor={VIOLET}
          {...input}
          ref={inputRef}
          onFocus={(event) => {
            // `onFocus` and `onBlur` are taken out of the other props and called from here. Left
            // in the spread, they would be replaced by these handlers and the caller would hear
            // nothing.
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, { height: height - 2 }, style]}
        />
        {right}
      </View>
      {error ? (
        <Text accessibilityLiveRegion="polite" style={styles.error}>
          {error}
        </Text>
      ) : hint ? (
        <Text style={[styles.hint, { color: hintColor }]}>{hint}</Text>
      ) : null}
    </View>
  );
}

/** A ring that pulses around the focused field. */
function FocusGlow({ on }: { on: boolean }) {
  // The cycle runs only while the field has the focus, so idle fields on a form animate nothing.
  const cycle = useCycle(2400, { running: on });
  // While focused, a `thereAndBack` of 0 gives an opacity of 0.16, 0.5 gives 0.58 and 1 gives 1,
  // so the ring dims without vanishing. Without focus it is 0.
  const breathe = useAnimatedStyle(() => ({ opacity: on ? 0.16 + 0.84 * thereAndBack(cycle.get()) : 0 }));
  return <Animated.View style={[styles.ring, breathe]} />;
}

/**
 * `wrong` comes after `focused` in the box's style list, so a focused field with an error has the
 * red border. The ring reaches 6.5 out and is 5 thick, so its inner edge meets the outer edge of
 * the 1.5 border; its radius is the box's 14 plus those 5.
 */
const styles = StyleSheet.create({
  labels: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    marginBottom: 7,
  },
  label: { color: ON.muted, fontSize: 13 },
  box: {
    ...layout.row,
    paddingHorizontal: 14,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: ON.field,
  },
  focused: { borderWidth: 1.5, borderColor: VIOLET },
  wrong: { borderWidth: 1.5, borderColor: '#f87171' },
  ring: {
    position: 'absolute',
    inset: -6.5,
    borderRadius: 19,
    borderWidth: 5,
    borderColor: 'rgba(167,139,250,0.16)',
    pointerEvents: 'none',
  },
  prefix: { marginRight: 2, color: ON.muted, fontSize: 16 },
  input: { padding: 0, color: ON.text },
  error: { marginTop: 6, color: '#fca5a5', fontSize: 12.5, lineHeight: 17 },
  hint: { marginTop: 6, fontSize: 12, lineHeight: 16 },
});
