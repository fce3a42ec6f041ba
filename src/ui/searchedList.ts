import { dragClosesKeyboard } from '@/platform/keyboard';

/**
 * Props of a list under a search field. It keeps no place: once a search is cleared, it would stand in its middle, at
 * the row that had been found.
 */
export const searchedList = {
  maintainVisibleContentPosition: { disabled: true },
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: dragClosesKeyboard,
} as const;
