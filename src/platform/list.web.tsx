import { LegendList } from '@legendapp/list/react-native';
import { createElement, isValidElement } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { ListProps, ListRef } from './list';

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

/** In a browser the list is a plain element. It knows no keyboard, and has another name for what is read out. */
export const List = <T,>({
  contentContainerStyle,
  keyboardDismissMode: _,
  keyboardShouldPersistTaps: __,
  accessibilityLiveRegion: live,
  ListHeaderComponent,
  ListFooterComponent,
  ...props
}: ListProps<T>) => (
  <LegendList
    recycleItems
    aria-live={live === 'none' ? 'off' : live}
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

/** Frames in which rows that came into sight are measured, and perhaps bring others with them. */
const HELD_FRAMES = 6;

/**
 * Keeps in place what somebody reads while rows above it come, go and are measured. Start it when the rows have changed,
 * and end it when they change again. The list does this by itself, but only for 300 ms, in which a busy browser may not
 * have drawn a single frame.
 */
export function holdPlace<T>(list: ListRef, keyOf: (item: T) => string): () => void {
  const { data, start, end, isFollowingEnd, sizeAtIndex } = list.getState();
  // A row that has just come into sight may still change its height.
  const row = data.find((_, at) => at >= start && at <= end && sizeAtIndex(at) !== undefined);
  const scroller: HTMLElement | null = list.getScrollableNode();
  if (isFollowingEnd || row === undefined || !scroller) return () => {};
  const key = keyOf(row);
  const offset = () => list.anchorVisibleContent({ key, hold: false })?.offset;
  const held = offset();
  let scrolled = scroller.scrollTop;
  let frames = 0;
  let frame = 0;

  // Called when everything else in this frame has its place, and nothing is painted yet.
  const beforePaint = new ResizeObserver(() => {
    beforePaint.disconnect();
    const now = offset();
    if (held === undefined || now === undefined) return;
    if (Math.abs(held - now) >= 1) {
      // Whoever scrolls is left alone.
      if (Math.abs(scroller.scrollTop - scrolled) >= 1) return;
      scroller.scrollTop += held - now;
    }
    scrolled = scroller.scrollTop;
    if (frames < HELD_FRAMES) frame = requestAnimationFrame(look);
  });
  const look = () => {
    frames += 1;
    beforePaint.observe(scroller);
  };
  frame = requestAnimationFrame(look);
  return () => {
    cancelAnimationFrame(frame);
    beforePaint.disconnect();
  };
}
