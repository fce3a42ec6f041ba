import type { ViewProps } from 'react-native';

export type KeyHandlers = Pick<ViewProps, 'onKeyDownCapture' | 'onKeyUp'>;

/** Props that make pressable links and checkboxes work with a keyboard. */
export const keyPress = (_key: 'Enter' | ' ', _onPress: () => void): KeyHandlers => ({});
