/*
 * Puts the settings page together from its sections and ends it with the row to sign out. The
 * session decides on the sections: a platform owner gets PlatformSection, and everybody else
 * PrivacySection. Signing out runs through useChange, whose busy flag locks the row and shows a
 * wheel until it is done. A TapShield lies over the page and is renewed when the tenant changes.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePersonal } from '@/api/accountHooks';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { useChange } from '@/services/useChange';
import { Building2, LogOut } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, type } from '@/ui/theme';
import { Header, Row, Section } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { askToSignOut, signOut } from '../core/signOut';
import { AccountCard } from './AccountCard';
import { AccountSection, PrivacySection } from './AccountSections';
import { AppSection } from './AppSection';
import { NotificationSection } from './NotificationSection';
import { PlatformSection } from './PlatformSection';

/** The account's control panel. As a page of its own it has a back button. */
export function Ayarlar({ back = false }: { back?: boolean }) {
  const { bottom } = useSafeAreaInsets();
  // Affects nothing but the slogan at the foot.
  const personal = usePersonal();
  const ofPlatform = useSession(({ me }) => me?.user.platform_owner === true);
  // Serves as the key of TapShield: a new value makes React mount a fresh shield, so it starts
  // over just when the rows change places under the user's finger.
  const tenant = useSession(({ tenantOverride }) => tenantOverride);
  // Signing out takes a few seconds where the server is slow to hear of it.
  const leaving = useChange({ send: signOut });
  return (
    <View style={layout.screen}>
      <Header title="Ayarlar" large back={back} onBack={safeBack} />
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + 120 }}>
        <AccountCard />
        <AccountSection />
        {!ofPlatform && <PrivacySection />}
        <NotificationSection />
        {ofPlatform && <PlatformSection />}
        <AppSection />
        <Section>
          <Row
            icon={<LogOut size={18} color={colors.danger} />}
            title="Çıkış yap"
            danger
            onPress={() => askToSignOut(leaving.run)}
            disabled={leaving.busy}
            right={leaving.busy && <Wheel size="small" color={colors.danger} />}
            last
          />
        </Section>
        <View style={styles.foot}>
          <Building2 size={14} color={colors.textSubtle} />
          <Text style={type.caption}>
            {personal ? 'Mirelo · sohbetlerin cebinde' : 'Mirelo · işletmeniz cebinizde'}
          </Text>
        </View>
      </ScrollView>
      {/* The row that leaves a business goes with it, and another one takes its place. */}
      <TapShield key={tenant} />
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { ...layout.row, justifyContent: 'center', gap: 6, marginTop: 24, paddingHorizontal: 16 },
});
