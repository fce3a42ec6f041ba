import type { TextInputProps } from 'react-native';
import type { KeyHandlers } from './keyPress';

/** react-native-web ignores Enter on links and the space bar on checkboxes. This adds both. */
export const keyPress = (key: 'Enter' | ' ', onPress: () => void): KeyHandlers => ({
  onKeyDownCapture: (event) => {
    // The space bar would scroll the page.
    if (key === ' ' && event.nativeEvent.key === key) event.preventDefault();
  },
  onKeyUp: (event) => {
    if (event.nativeEvent.key === key && event.target === event.currentTarget) onPress();
  },
});

/** Enter sends; with the shift key it begins a new line. */
export const returnSends = (send: () => void): TextInputProps => ({
  returnKeyType: 'send',
  onKeyPress: (event) => {
    const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    if (key !== 'Enter' || shiftKey || isComposing) return;
    event.preventDefault();
    send();
  },
});
