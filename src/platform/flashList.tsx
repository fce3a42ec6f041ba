import { List, type ListProps } from './list';

interface FormerProps<T> extends Omit<ListProps<T>, 'maintainVisibleContentPosition'> {
  extraData?: unknown;
  maintainVisibleContentPosition?: { disabled: boolean };
}

/** The list under its former name, until no screen asks for it. */
export const FlashList = <T,>({ extraData: _, maintainVisibleContentPosition: __, ...list }: FormerProps<T>) => (
  <List {...list} />
);
