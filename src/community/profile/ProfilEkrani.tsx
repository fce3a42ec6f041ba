import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/theme';
import { CommunityGate } from '../core/communityGate';
import { ProfileView } from '../core/profile/ProfileView';

/** A member's profile, opened by the name in the address. */
export default function ProfilEkrani() {
  const { username = '' } = useLocalSearchParams<{ username: string }>();
  return (
    <View style={styles.screen}>
      <CommunityGate>
        <ProfileView username={username} />
      </CommunityGate>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
