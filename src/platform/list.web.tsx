import { LegendList } from '@legendapp/list/react-native';
import { StyleSheet, type ViewStyle } from 'react-native';
import type { ListProps } from './list';

export type { ListProps, ListRef } from './list';

const whole = { flex: 1 };

/** A plain element of the page does not know the phone's short forms. */
function inFull({ paddingHorizontal, paddingVertical, ...style }: ViewStyle): ViewStyle {
  return {
    ...(paddingHorizontal !== undefined && { paddingLeft: paddingHorizontal, paddingRight: paddingHorizontal }),
    ...(paddingVertical !== undefined && { paddingTop: paddingVertical, paddingBottom: paddingVertical }),
    ...style,
  };
}

/** In a browser the list is made of plain elements, which take nothing that concerns a phone's keyboard. */
export const List = <T,>({
  contentContainerStyle,
  keyboardDismissMode: _,
  keyboardShouldPersistTaps: __,
  ...props
}: ListProps<T>) => (
  <LegendList
    recycleItems
    extraData={props.renderItem}
    style={whole}
    contentContainerStyle={inFull(StyleSheet.flatten(contentContainerStyle) ?? {})}
    {...props}
  />
);
