import { LegendList, type LegendListProps, type LegendListRef } from '@legendapp/list/react-native';
import type { Ref } from 'react';

/** What stands in place of the rows gets all the room there is. */
const forNoRows = { flexGrow: 1 };

export type ListRef = LegendListRef;

export interface ListProps<T> extends Omit<LegendListProps<T>, 'children' | 'extraData' | 'recycleItems'> {
  ref?: Ref<ListRef>;
  data: readonly T[];
  renderItem: NonNullable<LegendListProps<T>['renderItem']>;
}

/**
 * A long list that renders only the rows near the screen and reuses them for other items. A row renders again when its
 * item or `renderItem` changes.
 */
export const List = <T,>({ contentContainerStyle, ...props }: ListProps<T>) => (
  <LegendList
    recycleItems
    extraData={props.renderItem}
    keyboardShouldPersistTaps="handled"
    contentContainerStyle={[props.data.length === 0 && forNoRows, contentContainerStyle]}
    {...props}
  />
);

/** The phone's own scroll view holds what is in sight. */
export const holdPlace =
  <T,>(_list: ListRef, _keyOf: (item: T) => string): (() => void) =>
  () => {};
