import type { TextInputProps, ViewProps } from 'react-native';

export type KeyHandlers = Pick<ViewProps, 'onKeyDownCapture' | 'onKeyUp'>;

/** Props that make pressable links and checkboxes work with a keyboard. */
export const keyPress = (_key: 'Enter' | ' ', _onPress: () => void): KeyHandlers => ({});

/** Props of a field of several lines whose return key sends. */
export const returnSends = (send: () => void): TextInputProps => ({
  returnKeyType: 'send',
  submitBehavior: 'submit',
  onSubmitEditing: send,
});
