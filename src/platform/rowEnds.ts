import type { ScrollViewProps } from 'react-native';

/** Props for a column whose ends fade wherever it goes on. */
export const fadingFolds: ScrollViewProps = { fadingEdgeLength: 24 };

/** The same for a row that scrolls sideways. */
export const sideways: ScrollViewProps = { ...fadingFolds, horizontal: true, showsHorizontalScrollIndicator: false };
