import { createContext, type ReactNode, useRef } from 'react';
import {
  type LayoutRectangle,
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { sideways } from '@/platform/rowEnds';
import { layout } from '../theme';

export interface ChipRowProps {
  /** The chips; one of them is active. */
  children?: ReactNode;
  /** Other content after the chips, such as a button. */
  after?: ReactNode;
  /** Space at both ends. */
  edge?: number;
  style?: StyleProp<ViewStyle>;
}

/** How much of the next chip stays in sight beside the active one. */
const NEXT_CHIP = 48;

/** By which the active chip tells its row where it lies. */
export const ShowChip = createContext<((place: LayoutRectangle) => void) | null>(null);

/** A row of chips that scrolls sideways. Until it is touched, the active chip is in sight. */
export function ChipRow({ children, after, edge = 16, style }: ChipRowProps) {
  const { width: room } = useWindowDimensions();
  const row = useRef<ScrollViewInstance>(null);
  const touched = useRef(false);
  const show = ({ x, width }: LayoutRectangle) => {
    const hidden = x + width + 2 * edge + NEXT_CHIP - room;
    if (hidden > 0 && !touched.current) row.current?.scrollTo({ x: hidden, animated: false });
  };
  return (
    <ScrollView
      ref={row}
      onTouchStart={() => {
        touched.current = true;
      }}
      {...sideways}
      keyboardShouldPersistTaps="handled"
      style={[styles.row, style]}
      contentContainerStyle={[styles.content, { paddingHorizontal: edge }]}
    >
      <View role="tablist" style={styles.content}>
        <ShowChip value={show}>{children}</ShowChip>
      </View>
      {after}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  content: { ...layout.row, gap: 8 },
});
