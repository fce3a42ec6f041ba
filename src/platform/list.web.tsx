import { LegendList } from '@legendapp/list/react-native';
import { createElement, isValidElement } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { ListProps } from './list';

export type { ListProps, ListRef } from './list';

const whole = { flex: 1 };
/** As on the phone: what stands in place of the rows gets all the room there is. */
const forNoRows: ViewStyle = { display: 'flex', flexDirection: 'column', minHeight: '100%', boxSizing: 'border-box' };

/** Plain elements do not know these short forms of the phone. */
function inFull({ paddingHorizontal, paddingVertical, ...style }: ViewStyle): ViewStyle {
  return {
    ...(paddingHorizontal !== undefined && { paddingLeft: paddingHorizontal, paddingRight: paddingHorizontal }),
    ...(paddingVertical !== undefined && { paddingTop: paddingVertical, paddingBottom: paddingVertical }),
    ...style,
  };
}

/** Plain elements would let a text at their top or bottom run on as in a paragraph, without its margins. */
function inView(part: ListProps<unknown>['ListHeaderComponent']) {
  if (!part) return part;
  return <View>{isValidElement(part) ? part : createElement(part)}</View>;
}

/** In a browser the list is a plain element, which must not get the keyboard's properties. */
export const List = <T,>({
  contentContainerStyle,
  keyboardDismissMode: _,
  keyboardShouldPersistTaps: __,
  ListHeaderComponent,
  ListFooterComponent,
  ...props
}: ListProps<T>) => (
  <LegendList
    recycleItems
    extraData={props.renderItem}
    style={whole}
    contentContainerStyle={inFull({
      ...(props.data.length === 0 && forNoRows),
      ...StyleSheet.flatten(contentContainerStyle),
    })}
    ListHeaderComponent={inView(ListHeaderComponent)}
    ListFooterComponent={inView(ListFooterComponent)}
    {...props}
  />
);
