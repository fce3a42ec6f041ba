import type { ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView } from 'react-native-keyboard-controller';

/** Points between the field one types in and the on-screen keyboard. */
const ABOVE_KEYBOARD = 24;

/** Holds a form: the focused field stays in sight, and buttons answer while the keyboard is open. */
export function KeyboardScroll(props: ScrollViewProps) {
  return <KeyboardAwareScrollView bottomOffset={ABOVE_KEYBOARD} keyboardShouldPersistTaps="handled" {...props} />;
}
