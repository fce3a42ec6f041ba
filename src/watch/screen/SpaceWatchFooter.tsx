/*
 * A panel at the lower edge of the screen with the viewers and their number, a button for the
 * queue, the next film and quick reactions. It gets plain values and callbacks instead of a whole
 * `StageView`, and keeps no state.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { WatchQueueItem, WatchViewer } from '@/api/records/watch';
import { ListPlus } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { QuickReactions } from '../player/QuickReactions';
import { ViewerStack } from './ViewerStack';

interface SpaceWatchFooterProps {
  viewers: readonly WatchViewer[];
  /**
   * Undefined when nothing waits; its line is then left out.
   */
  next: WatchQueueItem | undefined;
  /** What the phone's lower edge takes. */
  bottom: number;
  /**
   * The emojis on offer; the one that is picked comes back through `onReact`.
   */
  quick: readonly string[];
  onQueue: () => void;
  onReact: (emoji: string) => void;
}

/** Under the film of a space's room, which has its chat elsewhere. */
export const SpaceWatchFooter = ({ viewers, next, bottom, quick, onQueue, onReact }: SpaceWatchFooterProps) => (
  <ScrollView style={styles.panel} contentContainerStyle={[styles.content, { paddingBottom: bottom + 16 }]}>
    <View style={styles.row}>
      <ViewerStack viewers={viewers} />
      <Text numberOfLines={1} style={styles.count}>
        {viewers.length} kişi izliyor
      </Text>
      <Button
        title="Sıraya ekle"
        size="md"
        variant="secondary"
        icon={<ListPlus size={18} color={colors.text} />}
        onPress={onQueue}
      />
    </View>
    {next && (
      <Text numberOfLines={1} style={type.small}>
        Sıradaki: {next.title}
      </Text>
    )}
    <QuickReactions emojis={quick} onReact={onReact} />
  </ScrollView>
);

/**
 * `flexGrow: 0` keeps the scroll view from taking all the free height, and the automatic margin
 * pushes it down to the edge. The phone's inset is added inside the content, so the panel's colour
 * reaches the edge: a `bottom` of 34 gives a padding of 50.
 */
const styles = StyleSheet.create({
  // Large letters need more than a small phone has left.
  panel: {
    flexGrow: 0,
    marginTop: 'auto',
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.surface,
  },
  content: { padding: 16, gap: 12 },
  row: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  count: { ...type.small, flexGrow: 1 },
});
