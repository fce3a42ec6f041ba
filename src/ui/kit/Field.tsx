/*
 * Draws a text input in a box, with a label above and an error or hint beneath. Focus is tracked
 * here to colour the box, and the events are then passed on to the caller. Other input props go
 * straight to the inner input.
 */
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { StyleSheet, Text, type TextInputInstance, type TextInputProps, View, type ViewInstance } from 'react-native';
import { useFormSight } from '@/platform/formSight';
import { useAccent } from '../accent';
import { colors, layout, radius, type } from '../theme';
import { PlainInput } from './PlainInput';

export interface FieldProps extends TextInputProps {
  label?: string;
  /**
   * While set, it hides the hint, and its border colour wins over the focus accent because it
   * comes later in the style list.
   */
  error?: string | null;
  hint?: string | null;
  /** Drawn inside the box, after the input. */
  right?: ReactNode;
  /** The inner text input, to focus it. */
  ref?: Ref<TextInputInstance>;
}

/**
 * `style` reaches the input, not the box. The rest is spread after the label, so a caller's own
 * aria-label wins, but before the focus handlers, which are therefore taken out by name and called
 * from within.
 */
export function Field({ label, error, hint, right, style, onFocus, onBlur, ref, ...input }: FieldProps) {
  const accent = useAccent();
  const [focused, setFocused] = useState(false);
  const column = useRef<ViewInstance>(null);
  // Gets the whole column rather than the input, so label and error text belong to the measured
  // view.
  useFormSight(column, error, focused);
  return (
    <View ref={column} style={styles.column}>
      {label ? <Text style={styles.label}>{label}</Text> : null}
      <View
        style={[
          styles.box,
          focused && { borderColor: accent, backgroundColor: colors.surface2 },
          error ? styles.wrong : null,
        ]}
      >
        <PlainInput
          ref={ref}
          aria-label={label}
          {...input}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, style]}
        />
        {right}
      </View>
      {error ? (
        <Text accessibilityLiveRegion="polite" style={styles.error}>
          {error}
        </Text>
      ) : hint ? (
        <Text style={type.caption}>{hint}</Text>
      ) : null}
    </View>
  );
}

/**
 * The box has a least height only, so it can grow with an input of several lines. Its radius comes
 * after the spread card style in order to replace any radius set there.
 */
const styles = StyleSheet.create({
  column: { gap: 6 },
  label: { ...type.small, fontWeight: '600' },
  box: { ...layout.row, ...layout.card, minHeight: 52, borderRadius: radius.md, paddingHorizontal: 14 },
  wrong: { borderColor: colors.danger },
  input: { paddingVertical: 12 },
  error: { color: colors.dangerText, fontSize: 13 },
});
