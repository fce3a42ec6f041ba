import type { ViewProps } from 'react-native';

export type KeyHandlers = Pick<ViewProps, 'onKeyDownCapture' | 'onKeyUp'>;

/** What a pressable of the role "link" or "checkbox" needs besides, to be worked with a keyboard. */
export const keyPress = (_key: 'Enter' | ' ', _onPress: () => void): KeyHandlers => ({});
