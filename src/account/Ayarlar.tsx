/*
 * Draws the settings screen: who is signed in, what can be done with the account, the app's
 * version and the way to sign out. The screen itself holds no state. Its two upper parts read the
 * session store on their own, the card adding the profile and the account section the account
 * type, so each follows its own data. Rows either open another route, sign out or merely inform.
 */
import { router } from 'expo-router';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAccountType } from '@/api/accountHooks';
import { appBuild, appVersion } from '@/api/appConfig';
import { handleLine } from '@/api/displayNames';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { Avatar } from '@/ui/avatars';
import { Building2, ChevronRight, Info, LogOut, Smartphone, UserX } from '@/ui/icons';
import { colors, radius, type } from '@/ui/theme';
import { Header, Row, Section } from '@/ui/uiKit';
import { useMyProfile } from './core/ownProfile';
import { logout } from './core/signOut';

/**
 * Shared by the rows that open another screen; rows without it only inform or act at once.
 */
const chevron = <ChevronRight size={18} color={colors.textFaint} />;

export function Ayarlar({ back = false }: { back?: boolean }) {
  // The list ends with the device's lower inset plus 120, so an inset of 34 leaves 154 below the
  // last row.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={styles.page}>
      <Header title="Ayarlar" large back={back} onBack={safeBack} />
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + 120 }}>
        <AccountCard />
        <AccountSection />
        <Section title="Uygulama">
          <Row
            icon={<Info size={18} color={colors.text} />}
            title="Sürüm"
            subtitle={`Mirelo ${appVersion}${appBuild && ` (${appBuild})`}`}
            last
          />
        </Section>
        <Section>
          <Row icon={<LogOut size={18} color={colors.danger} />} title="Çıkış yap" danger onPress={logout} last />
        </Section>
      </ScrollView>
    </View>
  );
}

/**
 * Draws nothing without a signed-in user. The profile may still be absent, so whatever comes from
 * it is optional here and the session's data fills in.
 */
function AccountCard() {
  const me = useSession((session) => session.me);
  const { data: profile } = useMyProfile();
  if (!me) return null;
  // With `||`, an empty chat name falls back to the account's name as well, not just a missing
  // one.
  const name = profile?.chat_name || me.user.name;
  // Takes the place of the tenant's name below, so a platform owner who has a tenant sees the
  // tenant instead.
  const owner = me.user.platform_owner ? 'Mirelo platform sahibi' : null;
  // Empty parts are dropped before joining, so a lone part stands without a stray dot.
  const about = [handleLine(name, profile?.username), me.user.role_label].filter(Boolean).join(' · ');
  // With neither tenant, owner label nor branch this is an empty string, and the card leaves the
  // line out.
  const place = [me.tenant?.name ?? owner, me.branch?.name].filter(Boolean).join(' · ');
  return (
    <View style={styles.card}>
      <Avatar uri={profile?.avatar} name={name} size={60} seed={me.user.id} />
      <View style={styles.person}>
        <Text numberOfLines={1} style={type.heading}>
          {name}
        </Text>
        <Text numberOfLines={1} style={type.small}>
          {about}
        </Text>
        {place ? (
          <Text numberOfLines={1} style={type.caption}>
            {place}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

function AccountSection() {
  const account = useAccountType();
  // Only an explicit `false` forbids deletion; a session without this field still allows it.
  const deletable = useSession(({ me }) => me?.account?.deletable !== false);
  // Deletion needs a personal account, so its row and the business explanation never appear
  // together. Whichever is shown closes the section; when neither is, as for a personal account
  // that may not be deleted, the devices row is marked last.
  const canDelete = account === 'personal' && deletable;
  return (
    <Section title="Hesap">
      <Row
        icon={<Smartphone size={18} color={colors.text} />}
        title="Oturumlar ve cihazlar"
        subtitle="Hesabınızın açık olduğu cihazlar"
        right={chevron}
        onPress={() => router.push('/cihazlar')}
        last={!canDelete && account !== 'business'}
      />
      {canDelete ? (
        <Row
          icon={<UserX size={18} color={colors.danger} />}
          title="Hesabımı sil"
          subtitle="Profilin, mesajların ve oturumların kalıcı olarak silinir"
          right={chevron}
          danger
          onPress={() => router.push('/hesap-sil')}
          last
        />
      ) : null}
      {account === 'business' ? (
        <Row
          icon={<Building2 size={18} color={colors.textMuted} />}
          title="Hesabı silme"
          subtitle="İşletme hesapları panelden yönetilir. Hesabınızın silinmesi için işletme yöneticinizle görüşün."
          last
        />
      ) : null}
    </Section>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    marginHorizontal: 16,
    marginTop: 8,
    padding: 16,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  person: { flex: 1, gap: 2 },
});
