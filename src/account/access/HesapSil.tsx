/*
 * Lets the owner of a personal account delete it for good, and sends everybody else to their
 * business manager. The form asks for the password and a ticked consent before its button works.
 * Pressing it runs `deleteAccountOnce`, which may try more than once while there is no line.
 * Success clears the push registration, signs out and thanks the user; failure ends up either
 * beneath the password field or in a banner.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import { accountType } from '@/api/accountRules';
import { useSession } from '@/api/sessionStore';
import { AccountPage } from '@/onboarding/core/AccountPage';
import { deleteAccountErrorText } from '@/onboarding/core/accountErrorTexts';
import { Checkbox, ShowPasswordButton } from '@/onboarding/core/accountFields';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useMountedRef } from '@/services/useMountedRef';
import { Building2, TriangleAlert, UserX } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner, Field, Header, haptic } from '@/ui/uiKit';
import { forgetPushLocally } from '../core/pushRegistration';
import { deleteAccountOnce } from './deleteAccountOnce';

/**
 * Each line also serves as its own React key in the list, so no two may be the same.
 */
const CONSEQUENCES = [
  'Profilin (kullanıcı adı, fotoğraf, hakkımda, gizlilik ayarları) silinir; kullanıcı adın başkası tarafından alınabilir.',
  'Yazdığın bütün mesajlar ve gönderdiğin dosyalar silinir. Karşı tarafta "Bu mesaj silindi" görünür.',
  'Bütün sohbet ve gruplardan çıkarsın. Kurduğun gruplar en eski üyeye geçer.',
  'Mesaj istekleri, engellediklerin, bildirim ayarların ve tüm oturumların kapanır.',
  'Birebir sohbetlerinde adın "Silinmiş kullanıcı" olarak görünür.',
];
/**
 * Kept without a full stop: the visible text adds one, while the accessibility label uses the
 * sentence as it stands.
 */
const CONSENT = 'Hesabımın ve mesajlarımın kalıcı olarak silineceğini anladım';

export default function HesapSil() {
  // Only an explicit `false` from the server forbids deletion. A personal account whose
  // `deletable` is absent still gets the form.
  const deletable = useSession(({ me }) => accountType(me) === 'personal' && me?.account?.deletable !== false);
  return deletable ? <DeletionForm /> : <ManagedElsewhere />;
}

function ManagedElsewhere() {
  return (
    <View style={layout.screen}>
      <Header title="Hesabı silme" />
      <EmptyState
        icon={<Building2 size={30} color={colors.textMuted} />}
        title="İşletme hesapları panelden yönetilir"
        text="İşletme hesapları uygulamadan silinemez. Hesabınızın silinmesi için işletme yöneticinizle görüşün."
        action={<Button title="Geri dön" variant="secondary" size="md" onPress={safeBack} />}
      />
    </View>
  );
}

/**
 * The two kinds of failure have separate states, because they are shown in different places and
 * cleared at different moments: the password error on the next keystroke, the banner on the next
 * attempt.
 */
function DeletionForm() {
  const [password, setPassword] = useState('');
  const [shown, setShown] = useState(false);
  const [consent, setConsent] = useState(false);
  const [passwordError, setPasswordError] = useState<string | null>(null);
  const [banner, setBanner] = useState<string | null>(null);
  // Read through a ref so that the callback given to `deleteAccountOnce` sees the present state,
  // not that of the render that started it. Leaving the screen stops further attempts, but does
  // not recall a request already sent.
  const mounted = useMountedRef();
  const deletion = useChange({
    async send() {
      // Remembered before the wait, since the session may change while the deletion is under way.
      // The comparison below needs the token with which it began.
      const { token } = useSession.getState();
      await deleteAccountOnce(password, () => mounted.current);
      // The long poll may have heard first that the session is over, and signed out. `done` would then not run.
      const now = useSession.getState();
      // A different token means that somebody has signed in again meanwhile, and signing out now
      // would end that new session. A null token passes: the old session is already over, but the
      // push registration and the farewell are still to be dealt with.
      if (now.token !== null && now.token !== token) return;
      haptic.success();
      forgetPushLocally();
      await now.signOut();
      toast.success('Hesabın silindi', "Mirelo'yu kullandığın için teşekkürler.");
    },
    // `deleteAccountErrorText` returns an object with either `password` or `banner`, and the key
    // decides where the text goes. The form stays filled in, so the user can correct the password
    // and try again.
    failure(_, error) {
      haptic.error();
      const found = deleteAccountErrorText(error);
      if ('password' in found) setPasswordError(found.password);
      else setBanner(found.banner);
    },
  });

  return (
    <AccountPage title="Hesabımı sil">
      <View style={styles.warning}>
        <View style={styles.warningHead}>
          <TriangleAlert size={20} color={colors.danger} />
          <Text role="heading" style={styles.warningTitle}>
            Bu işlem geri alınamaz
          </Text>
        </View>
        <Text style={styles.warningText}>Hesabın hemen ve kalıcı olarak silinir:</Text>
        {CONSEQUENCES.map((line) => (
          <View key={line} style={styles.line}>
            <Text style={styles.warningText}>•</Text>
            <Text style={[styles.warningText, layout.fill]}>{line}</Text>
          </View>
        ))}
      </View>
      {banner && <ErrorBanner inPage text={banner} />}
      <Field
        label="Şifren"
        placeholder="Onay için şifreni yaz"
        value={password}
        onChangeText={(text) => {
          setPassword(text);
          // The error was about the previous text, so it goes with the first change to it.
          setPasswordError(null);
        }}
        error={passwordError}
        secureTextEntry={!shown}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="current-password"
        returnKeyType="done"
        onSubmitEditing={() => Keyboard.dismiss()}
        right={<ShowPasswordButton shown={shown} onToggle={() => setShown(!shown)} />}
      />
      <Checkbox checked={consent} onChange={setConsent} accessibilityLabel={CONSENT}>
        <Text style={type.body}>{CONSENT}.</Text>
      </Checkbox>
      <Button
        title="Hesabımı kalıcı olarak sil"
        variant="danger"
        icon={<UserX size={19} color={colors.white} />}
        disabled={password === '' || !consent}
        loading={deletion.busy}
        onPress={() => {
          // Removes the message of the last attempt, which would otherwise stand above the button
          // while the new one is running.
          setBanner(null);
          deletion.run();
        }}
      />
      <Button title="Vazgeç" variant="ghost" size="md" onPress={safeBack} />
    </AccountPage>
  );
}

const styles = StyleSheet.create({
  warning: {
    gap: 8,
    padding: 16,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: 'rgba(239,68,68,0.35)',
    backgroundColor: colors.dangerSoft,
  },
  warningHead: { ...layout.row, gap: 10 },
  warningTitle: { ...type.heading, flex: 1 },
  warningText: { ...type.small, color: '#fecaca', lineHeight: 19 },
  line: { flexDirection: 'row', gap: 8 },
});
