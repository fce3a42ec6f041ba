import { useFocusEffect } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { CommunityGate } from '@/community/core/communityGate';
import { CommunityNotificationsList } from '@/community/core/notifications/CommunityNotificationsList';
import { layout } from '@/ui/theme';
import { Header, ListSkeleton } from '@/ui/uiKit';

/** What happened to a private person in the community. Every visit to the tab reads it anew. */
export function PersonalNotifications() {
  const [visit, setVisit] = useState(0);
  useFocusEffect(() => setVisit((count) => count + 1));
  return (
    <View style={layout.screen}>
      <Header title="Bildirimler" large back={false} />
      <CommunityGate loading={<ListSkeleton rows={8} />}>
        <CommunityNotificationsList key={visit} />
      </CommunityGate>
    </View>
  );
}
