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
