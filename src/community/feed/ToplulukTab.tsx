/*
 * Shows the community's home: a header, then, inside the gate, the posts of one tab and a floating
 * button that opens the composer. The tab is state of the top component, begun from the route
 * parameter or the stored choice, and it goes down together with one callback through which taps
 * are stored. The posts part keeps the measured heights of what stands above the list and turns
 * scroll offsets into a raised or lowered top.
 */
import { type Href, router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { Plus } from '@/ui/icons';
import { layout, textOn } from '@/ui/theme';
import { CommunityGate } from '../core/communityGate';
import { useColumn } from '../core/communityKit';
import { CommunityRoutes } from '../core/communityRoutes';
import { useCommunityUnread } from '../core/communityStores';
import { Feed } from './Feed';
import { FeedHeader } from './FeedHeader';
import { FeedTop } from './FeedTop';
import { type FeedTab, initialTab, isFeedTab, keepTab } from './feedTabs';
import { Nearby } from './Nearby';
import { useSpacesAbove } from './useSpacesAbove';

/** The community's home. */
export default function ToplulukTab() {
  const { sekme } = useLocalSearchParams<{ sekme?: string }>();
  const [tab, setTab] = useState(() => initialTab(sekme));
  // Holds the last parameter acted on, so one link turns the tab once. If 'kesfet' was followed
  // and the user then taps 'yakin', later renders with 'kesfet' change nothing.
  const [followed, setFollowed] = useState(sekme);
  // A link turns to its tab; what the next start opens is the user's own choice.
  if (sekme !== followed) {
    // Setting state while rendering makes React render again at once. This line must run for
    // unusable parameters too, or the condition would stay true and the renders would loop.
    setFollowed(sekme);
    if (isFeedTab(sekme)) setTab(sekme);
  }
  const choose = (chosen: FeedTab) => {
    setTab(chosen);
    keepTab(chosen);
  };

  return (
    <View style={layout.screen}>
      <FeedHeader />
      <CommunityGate>
        <Posts tab={tab} onChoose={choose} />
        <ComposeButton />
      </CommunityGate>
    </View>
  );
}

function Posts({ tab, onChoose }: { tab: FeedTab; onChoose: (tab: FeedTab) => void }) {
  const accent = useAccent();
  const column = useColumn();
  const requests = useCommunityUnread((store) => store.requests);
  // Both start at 0 until measured. A measurement may bring one of the two, so it is merged into
  // the old pair.
  const [heights, setHeights] = useState({ spaces: 0, whole: 0 });
  /** The tab whose posts have been scrolled so far that they need the room of the spaces. */
  const [raisedBy, setRaisedBy] = useState<FeedTab>();
  // Compared with the current tab because a link changes the tab without passing through the tap
  // handler below; the new tab then starts lowered. With a spaces height of 100, an offset of 101
  // raises, 50 lowers, and 70 keeps what was.
  const isRaised = raisedBy === tab;
  const hasSpaces = useSpacesAbove(!isRaised);

  return (
    <View style={styles.posts}>
      <FeedTop
        hasSpaces={hasSpaces ?? false}
        tab={tab}
        onChoose={(chosen) => {
          // Forgets the raised tab on a tap; otherwise coming back to it would show it raised
          // before any scrolling.
          setRaisedBy(undefined);
          onChoose(chosen);
        }}
        heights={heights}
        onHeights={(measured) => setHeights((old) => ({ ...old, ...measured }))}
        isRaised={isRaised}
      />
      {tab === 'yakin' ? (
        <Nearby width={column.width} side={column.side} top={heights.whole} accent={accent} />
      ) : (
        <Feed
          key={tab}
          kind={tab}
          isWaiting={hasSpaces === undefined}
          column={column}
          top={heights.whole}
          requests={requests}
          onExplore={() => onChoose('kesfet')}
          onScroll={(y) => {
            // A little way back keeps what a small movement has just changed.
            if (y > heights.spaces) setRaisedBy(tab);
            else if (y <= heights.spaces / 2) setRaisedBy(undefined);
          }}
        />
      )}
    </View>
  );
}

function ComposeButton() {
  const accent = useAccent();
  return (
    <Pressable
      onPress={() => router.push(CommunityRoutes.compose as Href)}
      role="button"
      aria-label="Gönderi paylaş"
      style={({ pressed }) => [styles.compose, { backgroundColor: accent, transform: [{ scale: pressed ? 0.95 : 1 }] }]}
    >
      <Plus size={26} strokeWidth={2.4} color={textOn(accent)} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  posts: { flex: 1, overflow: 'hidden' },
  compose: {
    ...layout.centred,
    position: 'absolute',
    right: 16,
    bottom: 14,
    width: 56,
    height: 56,
    borderRadius: 28,
    elevation: 8,
  },
});
