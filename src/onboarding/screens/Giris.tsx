import { Redirect, router, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInputInstance, View } from 'react-native';
import { appVersion, deviceInfo } from '@/api/appConfig';
import { ApiError, errorMessage } from '@/api/errors';
import { introStep } from '@/api/introFlags';
import { passwordResetAddress, serverLabel } from '@/api/serverNames';
import { useSession } from '@/api/sessionStore';
import { openWebPage } from '@/services/openWebPage';
import { useChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { playChatSound } from '@/ui/chatSounds';
import { FlaskConical, Globe, ShieldCheck } from '@/ui/icons';
import { NewVersionButton } from '@/ui/NewVersionButton';
import { layout } from '@/ui/theme';
import { ShowPasswordButton } from '../core/accountFields';
import { enterDemo, entranceApi, openSession } from '../core/openSession';
import { ErrorCard, FormPage, OtherWay } from '../formParts';
import { BackChevron, Blob, Float, GlowButton, MMark, ON, OnbField, onbBack, Rise, TextLink } from '../Onboard';
import { checkSignIn, type SignInFieldErrors, signInErrorText, signInFieldErrors } from '../signInRules';

export default function Giris() {
  const intro = introStep();
  return intro ? <Redirect href={intro} /> : <GirisForm />;
}

function GirisForm() {
  const navigation = useNavigation();
  const server = useSession((session) => session.server);
  const signOutReason = useSession((session) => session.signOutReason);
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [shown, setShown] = useState(false);
  const [banner, setBanner] = useState<string | null>(null);
  const [outdated, setOutdated] = useState(false);
  const [errors, setErrors] = useState<SignInFieldErrors>({});
  const passwordInput = useRef<TextInputInstance>(null);

  const signIn = useChange({
    send: async () => (await entranceApi(server)).login(email, password, deviceInfo()),
    async done(answer) {
      if (answer.kind === '2fa') {
        // Whoever has gone on to another page meanwhile is not taken away from it.
        if (!navigation.isFocused()) return;
        router.push({ pathname: '/dogrulama', params: { challenge: answer.challenge, email: email.trim() } });
      } else {
        playChatSound('reward');
        await openSession(server, answer);
      }
    },
    failure(_, error) {
      playChatSound('error');
      setErrors((known) => signInFieldErrors(error) ?? known);
      setBanner(signInErrorText(error, server));
      setOutdated(error instanceof ApiError && error.status === 426);
    },
  });

  function submit() {
    // The keyboard's "go" can come while a request runs.
    if (signIn.busy) return;
    setBanner(null);
    const found = checkSignIn(email, password);
    setErrors(found);
    if (found.email || found.password) {
      playChatSound('error');
      return;
    }
    signIn.run();
  }

  function openHiddenMenu() {
    actionSheet.show({
      title: `Sunucu: ${serverLabel(server)}`,
      message: `Sürüm ${appVersion}`,
      options: [
        {
          label: 'Sunucu adresini değiştir',
          icon: Globe,
          onPress: () => router.push('/sunucu'),
        },
        {
          label: 'Tanıtım modunu aç',
          icon: FlaskConical,
          onPress: () => {
            enterDemo().catch((error) => setBanner(errorMessage(error)));
          },
        },
      ],
    });
  }

  return (
    <FormPage lights={<Lights />}>
      <View style={styles.header}>
        <BackChevron onPress={() => onbBack()} />
      </View>

      <Rise delay={50} style={styles.welcome}>
        <Float amp={-6} rotA={0} rotB={-4} duration={5000} style={styles.mark}>
          <Pressable accessible={false} tabIndex={-1} delayLongPress={700} onLongPress={openHiddenMenu}>
            <MMark size={52} />
          </Pressable>
        </Float>
        <Text role="heading" style={styles.title}>
          Tekrar hoş geldin
        </Text>
        <Text style={styles.subtitle}>İşletme ve kişisel hesaplar aynı yerden girer.</Text>
      </Rise>

      <Rise delay={200} style={styles.fields}>
        {signOutReason ? <ErrorCard text={signOutReason} /> : null}
        {banner ? <ErrorCard text={banner} /> : null}
        {banner && outdated ? <NewVersionButton /> : null}
        <OnbField
          label="E-posta"
          value={email}
          onChangeText={(text) => {
            setEmail(text);
            setErrors((known) => ({ ...known, email: undefined }));
          }}
          error={errors.email}
          placeholder="ornek@eposta.com"
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => passwordInput.current?.focus()}
        />
        <OnbField
          label="Şifre"
          labelRight={
            <TextLink
              title="Şifremi unuttum"
              onPress={() => void openWebPage(passwordResetAddress(server))}
              style={styles.forgot}
            />
          }
          inputRef={passwordInput}
          value={password}
          onChangeText={(text) => {
            setPassword(text);
            setErrors((known) => ({ ...known, password: undefined }));
          }}
          error={errors.password}
          placeholder="••••••••"
          secureTextEntry={!shown}
          autoCapitalize="none"
          autoComplete="current-password"
          returnKeyType="go"
          onSubmitEditing={submit}
          right={<ShowPasswordButton shown={shown} onToggle={() => setShown(!shown)} />}
        />
        <GlowButton title="Giriş yap" loading={signIn.busy} onPress={submit} style={styles.submit} />
      </Rise>

      <Rise delay={350} style={styles.note}>
        <ShieldCheck size={18} color={ON.green} />
        <Text style={styles.noteText}>İki adımlı doğrulama açıksa bir sonraki adımda kodu soracağız.</Text>
      </Rise>

      <View style={layout.fill} />
      <OtherWay
        question="Hesabın yok mu?"
        link="Hesap aç"
        onPress={() => {
          playChatSound('tap');
          router.push('/kayit');
        }}
      />
    </FormPage>
  );
}

function Lights() {
  return (
    <>
      <Blob x={-60} y={-280} size={510} color="#7c3aed" alpha={0.32} duration={30_000} />
      <Blob x={160} y={-80} size={320} color="#7c3aed" alpha={0.4} dx={-30} dy={40} scale={1.15} duration={15_000} />
      <Blob x={-120} y={520} size={300} color="#ec4899" alpha={0.2} dx={40} dy={-20} duration={18_000} />
    </>
  );
}

const styles = StyleSheet.create({
  header: { height: 56, justifyContent: 'center' },
  welcome: { marginTop: 4 },
  mark: { alignSelf: 'flex-start' },
  title: { marginTop: 22, color: ON.text, fontSize: 30, lineHeight: 36, fontWeight: '800', letterSpacing: -0.6 },
  subtitle: { marginTop: 8, color: ON.muted, fontSize: 15, lineHeight: 21 },
  fields: { marginTop: 12, gap: 18 },
  forgot: { color: ON.link, fontSize: 13 },
  submit: { marginTop: 6 },
  note: {
    ...layout.row,
    gap: 10,
    marginTop: 4,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(110,231,183,0.18)',
    backgroundColor: 'rgba(110,231,183,0.06)',
  },
  noteText: { flex: 1, color: ON.soft, fontSize: 13, lineHeight: 18 },
});
