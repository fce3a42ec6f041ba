import { router } from 'expo-router';
import { View } from 'react-native';
import { usePersonal } from '@/api/accountHooks';
import { CommunityGate } from '@/community/core/communityGate';
import { useCommunityMe } from '@/community/core/communityQueries';
import { useCommunityEnabled } from '@/community/core/communityStores';
import { ProfileView } from '@/community/core/profile/ProfileView';
import { Settings } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Header, IconButton } from '@/ui/uiKit';
import { Ayarlar } from './Ayarlar';

/** A private person's tab is their community profile, whose gear leads to the settings. Everybody else finds these. */
export default function AyarlarTab() {
  const personal = usePersonal();
  const community = useCommunityEnabled(({ on }) => on);
  return personal && community ? <OwnProfile /> : <Ayarlar />;
}

/** Whoever the community does not let in, or cannot show, still needs the settings. */
const chrome = (
  <Header
    title="Profil"
    back={false}
    right={
      <IconButton label="Ayarlar" onPress={() => router.push('/hesap')}>
        <Settings size={22} color={colors.text} />
      </IconButton>
    }
  />
);

function OwnProfile() {
  const username = useCommunityMe().data?.profile.username;
  return (
    <View style={layout.screen}>
      <CommunityGate chrome={chrome}>
        {username ? <ProfileView username={username} asTab chrome={chrome} /> : chrome}
      </CommunityGate>
    </View>
  );
}
