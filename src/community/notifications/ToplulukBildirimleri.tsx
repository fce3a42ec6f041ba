/*
 * Puts the notification list under a header and inside the community gate, which gets a list
 * skeleton to show while loading, so the page holds no data or state itself.
 */
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { Header, ListSkeleton } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { CommunityNotificationsList } from '../core/notifications/CommunityNotificationsList';

/** The community's notifications on a page of their own. */
export default function ToplulukBildirimleri() {
  return (
    <View style={layout.screen}>
      <Header title="Bildirimler" subtitle="Topluluk" />
      <CommunityGate loading={<ListSkeleton />}>
        <CommunityNotificationsList />
      </CommunityGate>
    </View>
  );
}
