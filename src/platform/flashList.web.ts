import { type FlashListProps, FlashList as List } from '@shopify/flash-list';
import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager';
import { createElement } from 'react';
import { Animated, type ScrollViewProps } from 'react-native';

export type { FlashListProps, FlashListRef } from '@shopify/flash-list';

// A browser takes the screens below another one out of the page, where everything measures nothing. A list that is drawn
// there keeps the sizes that it knows: without them it would have lost the reader's place when its screen comes back.
const { updateLayoutParams, modifyChildrenLayout } = RecyclerViewManager.prototype;

RecyclerViewManager.prototype.updateLayoutParams = function (windowSize, firstItemOffset): void {
  if (windowSize.width > 0 || !this.hasLayout()) updateLayoutParams.call(this, windowSize, firstItemOffset);
};

RecyclerViewManager.prototype.modifyChildrenLayout = function (rows, count): boolean {
  const measured = rows.filter(({ dimensions }) => dimensions.width > 0);
  return modifyChildrenLayout.call(this, measured, count);
};

/**
 * The end of a movement is told a moment after it. A tap on a row may have opened a screen by then, and the place of a
 * list that is out of the page reads as its top: the list would come back with the rows of its top, out of sight.
 */
function Scroller({ onScroll, ...view }: ScrollViewProps) {
  const tell: ScrollViewProps['onScroll'] = (event) => {
    if (event.nativeEvent.layoutMeasurement.height > 0) onScroll?.(event);
  };
  // The animated kind, as the list takes by itself: it tells of every step of a movement.
  return createElement(Animated.ScrollView, { ...view, onScroll: tell });
}

const PlacedList = (list: FlashListProps<unknown>) => createElement(List, { renderScrollComponent: Scroller, ...list });

export const FlashList = PlacedList as typeof List;
