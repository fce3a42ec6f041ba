import type { Ref } from 'react';
import { StyleSheet, TextInput, type TextInputInstance, type TextInputProps } from 'react-native';
import { roomForDots } from '@/platform/textHeight';
import { useAccent } from '../accent';
import { colors } from '../theme';
import { GrowingInput } from './GrowingInput';

export interface PlainInputProps extends TextInputProps {
  ref?: Ref<TextInputInstance>;
}

/** A text input without a frame. */
export function PlainInput({ style, ...input }: PlainInputProps) {
  const accent = useAccent();
  const Input = input.multiline ? GrowingInput : TextInput;
  return (
    <Input
      placeholderTextColor={colors.textFaint}
      selectionColor={accent}
      cursorColor={accent}
      // A browser knows only this older name for it.
      blurOnSubmit={input.submitBehavior && input.submitBehavior === 'blurAndSubmit'}
      {...input}
      style={[styles.input, style]}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    flex: 1,
    // A phone would add room of its own.
    padding: 0,
    // Without these, a browser gives the input a fixed width and draws an outline.
    minWidth: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.text,
    fontSize: 16,
    ...roomForDots,
  },
});
