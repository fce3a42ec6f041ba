import { dragClosesKeyboard } from '@/platform/keyboard';

/**
 * Props for a list under a search field. It does not keep its scroll position: after a search is cleared, the list
 * would otherwise show its middle.
 */
export const searchedList = {
  maintainVisibleContentPosition: { disabled: true },
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: dragClosesKeyboard,
} as const;
