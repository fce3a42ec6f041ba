import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/theme';
import { Header, ListSkeleton } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { CommunityNotificationsList } from '../core/notifications/CommunityNotificationsList';

/** The community's notifications on a page of their own. */
export default function ToplulukBildirimleri() {
  return (
    <View style={styles.screen}>
      <Header title="Bildirimler" subtitle="Topluluk" />
      <CommunityGate loading={<ListSkeleton />}>
        <CommunityNotificationsList />
      </CommunityGate>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
