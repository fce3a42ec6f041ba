import type { ViewProps } from 'react-native';

/** What a pressable of the role "link" or "checkbox" needs besides, to be worked with a keyboard. */
export const keyPress = (_key: 'Enter' | ' ', _onPress: () => void): ViewProps => ({});
