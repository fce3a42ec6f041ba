import { type Href, router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { SpacesStrip } from '@/spaces/core/SpacesStrip';
import { useAccent } from '@/ui/accent';
import { Plus } from '@/ui/icons';
import { colors, textOn, type } from '@/ui/theme';
import { CommunityGate } from '../core/communityGate';
import { useColumn } from '../core/communityKit';
import { useCommunityMe } from '../core/communityQueries';
import { CommunityRoutes } from '../core/communityRoutes';
import { Feed } from './Feed';
import { FeedHeader } from './FeedHeader';
import { FEED_TABS, type FeedTab, initialTab, isFeedTab, keepTab } from './feedTabs';
import { Nearby } from './Nearby';

/** The community's home. */
export default function ToplulukTab() {
  const { sekme } = useLocalSearchParams<{ sekme?: string }>();
  const [tab, setTab] = useState(() => initialTab(sekme));
  const [followed, setFollowed] = useState(sekme);
  // A link turns to its tab; what the next start opens is the user's own choice.
  if (sekme !== followed) {
    setFollowed(sekme);
    if (isFeedTab(sekme)) setTab(sekme);
  }
  const choose = (chosen: FeedTab) => {
    setTab(chosen);
    keepTab(chosen);
  };

  return (
    <View style={styles.screen}>
      <FeedHeader />
      <CommunityGate>
        <SpacesStrip />
        <TabRow tab={tab} onChoose={choose} />
        <Posts tab={tab} onExplore={() => choose('kesfet')} />
        <ComposeButton />
      </CommunityGate>
    </View>
  );
}

function Posts({ tab, onExplore }: { tab: FeedTab; onExplore: () => void }) {
  const accent = useAccent();
  const column = useColumn();
  const requests = useCommunityMe().data?.requests ?? 0;
  if (tab === 'yakin') return <Nearby width={column.width} side={column.side} accent={accent} />;
  return <Feed key={tab} kind={tab} column={column} requests={requests} onExplore={onExplore} />;
}

function TabRow({ tab, onChoose }: { tab: FeedTab; onChoose: (tab: FeedTab) => void }) {
  const accent = useAccent();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.tabRow}
      contentContainerStyle={styles.tabRoom}
    >
      <View role="tablist" style={styles.tabs}>
        {Object.entries(FEED_TABS).map(([key, label]) => {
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
  screen: { flex: 1, backgroundColor: colors.bg },
  tabRow: { flexGrow: 0, flexShrink: 0, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  tabRoom: { flexGrow: 1 },
  tabs: { flexGrow: 1, flexDirection: 'row' },
  tab: {
    flexGrow: 1,
    minHeight: 44,
    paddingHorizontal: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
  },
  label: { ...type.body, fontSize: 14.5, color: colors.textSubtle },
  chosen: { fontWeight: '700', color: colors.text },
  compose: {
    position: 'absolute',
    right: 16,
    bottom: 14,
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    elevation: 8,
  },
});
