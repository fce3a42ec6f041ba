import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager';

export { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';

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
