import { dragClosesKeyboard } from '@/platform/keyboard';

/** Props for a list under a search field. */
export const searchedList = { keyboardDismissMode: dragClosesKeyboard } as const;
