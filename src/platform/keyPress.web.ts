import type { KeyHandlers } from './keyPress';

/**
 * The browser's pressable leaves Enter on a link, and the space bar on a tick box, to elements that
 * bring these by themselves. It draws neither.
 */
export const keyPress = (key: 'Enter' | ' ', onPress: () => void): KeyHandlers => ({
  onKeyDownCapture: (event) => {
    // The space bar would scroll the page.
    if (key === ' ' && event.nativeEvent.key === key) event.preventDefault();
  },
  onKeyUp: (event) => {
    if (event.nativeEvent.key === key && event.target === event.currentTarget) onPress();
  },
});
