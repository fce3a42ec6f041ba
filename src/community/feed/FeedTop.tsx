/*
 * Draws the strip of spaces and the feed tabs as one layer over the posts and slides it up when
 * `isRaised` is set. It measures itself and reports the heights to the parent, which hands them
 * back as `heights`; the slide needs the height of the spaces from there. The chosen tab is also
 * held by the parent, so a press only calls `onChoose`.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { sideways } from '@/platform/rowEnds';
import { SpacesStrip } from '@/spaces/core/SpacesStrip';
import { useAccent } from '@/ui/accent';
import { timing } from '@/ui/motionTokens';
import { colors, layout, type } from '@/ui/theme';
import { FEED_TABS, type FeedTab } from './feedTabs';

/**
 * The difference between the two is what stays visible when raised: with 100 for the spaces and
 * 146 for the whole, the tabs keep 46.
 */
interface TopHeights {
  spaces: number;
  /** Spaces and tabs. */
  whole: number;
}

interface FeedTopProps {
  hasSpaces: boolean;
  tab: FeedTab;
  onChoose: (tab: FeedTab) => void;
  heights: TopHeights;
  /**
   * The two measurements arrive separately, each with one field, so the parent has to merge them
   * into what it holds and not replace it.
   */
  onHeights: (heights: Partial<TopHeights>) => void;
  /** The spaces have made room for posts. */
  isRaised: boolean;
}

/** Lies over the beginning of the posts, so that they stand still when it rises. */
export function FeedTop({ hasSpaces, tab, onChoose, heights: { spaces }, onHeights, isRaised }: FeedTopProps) {
  // Moving up by exactly the height of the spaces brings the tabs to the top edge. A transform
  // leaves the layout alone, so the slide does not set off `onLayout` or shift the posts beneath.
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: withTiming(isRaised ? -spaces : 0, timing.settle) }],
  }));
  // The inner view is there even without spaces: it then measures 0, and raising moves nothing.
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => onHeights({ whole: nativeEvent.layout.height })}
      style={[styles.top, place]}
    >
      <View onLayout={({ nativeEvent }) => onHeights({ spaces: nativeEvent.layout.height })}>
        {hasSpaces && <SpacesStrip />}
      </View>
      <TabRow tab={tab} onChoose={onChoose} />
    </Animated.View>
  );
}

function TabRow({ tab, onChoose }: Pick<FeedTopProps, 'tab' | 'onChoose'>) {
  const accent = useAccent();
  return (
    <ScrollView {...sideways} style={styles.tabRow} contentContainerStyle={styles.tabRoom}>
      <View role="tablist" style={styles.tabs}>
        {Object.entries(FEED_TABS).map(([key, label]) => {
          // `Object.entries` gives its keys as plain strings, hence the cast when the key goes to
          // `onChoose`.
          const isChosen = key === tab;
          return (
            <Pressable
              key={key}
              onPress={() => onChoose(key as FeedTab)}
              role="tab"
              aria-selected={isChosen}
              style={[styles.tab, { borderBottomColor: isChosen ? accent : 'transparent' }]}
            >
              <Text style={[styles.label, isChosen && styles.chosen]}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
    </ScrollView>
  );
}

/**
 * The layer needs its own background, as posts scroll beneath it. The tab's border is always 2
 * wide and only changes colour, so choosing one does not move the labels.
 */
const styles = StyleSheet.create({
  top: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1, backgroundColor: colors.bg },
  tabRow: { flexGrow: 0, flexShrink: 0, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  tabRoom: { flexGrow: 1 },
  tabs: { flexGrow: 1, flexDirection: 'row' },
  tab: { ...layout.centred, flexGrow: 1, minHeight: 44, paddingHorizontal: 14, borderBottomWidth: 2 },
  label: { ...type.body, fontSize: 14.5, color: colors.textSubtle },
  chosen: { fontWeight: '700', color: colors.text },
});
