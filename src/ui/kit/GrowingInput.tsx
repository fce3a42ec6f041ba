import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { TextInput, type TextInputInstance, type TextInputProps, useWindowDimensions } from 'react-native';
import { fitToText } from '@/platform/textHeight';

/** A text field of several lines, as high as its text up to the `maxHeight` of its style. */
export function GrowingInput({ ref, ...input }: TextInputProps & { ref?: React.Ref<TextInputInstance> }) {
  const field = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => field.current as TextInputInstance, []);
  const { width, fontScale } = useWindowDimensions();
  useLayoutEffect(() => fitToText(field.current), [input.value, width, fontScale]);
  return <TextInput ref={field} multiline {...input} />;
}
