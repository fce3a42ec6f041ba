import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewProps } from 'react-native';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Props for a scroll view: `rest` runs when a swipe has come to rest. */
export const whenAtRest = (rest: (event: ScrollEvent) => void): ScrollViewProps => ({ onMomentumScrollEnd: rest });
