/*
 * Takes the username from the route, with an empty string where it is missing, and hands it to
 * ProfileView once the gate lets its children render.
 */
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { CommunityGate } from '../core/communityGate';
import { ProfileView } from '../core/profile/ProfileView';

/** A member's profile, opened by the name in the address. */
export default function ProfilEkrani() {
  const { username = '' } = useLocalSearchParams<{ username: string }>();
  return (
    <View style={layout.screen}>
      <CommunityGate>
        <ProfileView username={username} />
      </CommunityGate>
    </View>
  );
}
