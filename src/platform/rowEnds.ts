import type { ScrollViewProps } from 'react-native';

/** Props for a row that scrolls sideways: its ends fade wherever it goes on. */
export const fadingEnds: ScrollViewProps = { fadingEdgeLength: 24 };

/** The same for a column. */
export const fadingFolds: ScrollViewProps = fadingEnds;
