import type { FlashListProps, FlashListRef } from './flashList';

/** The phone itself holds a list's place while rows change above the visible ones. */
export const HeldCell: FlashListProps<unknown>['CellRendererComponent'] = undefined;

export const FROM_BOTTOM: FlashListProps<unknown>['maintainVisibleContentPosition'] = {
  startRenderingFromBottom: true,
};

export function holdPlace<T>(_list: FlashListRef<T> | null, _startsAtEnd: boolean): void {}
