/*
 * Collects a name, username, e-mail and password and opens an account on the session's server.
 * Each input takes its value, error and change handler from one helper over the shared form state,
 * while a separate check follows the username as it is typed. Submitting validates locally, adds
 * the verdict of that check and sends the request only if no error remains. A good answer opens
 * the session; a failure is spread over the fields and a banner. The server's config can close
 * sign-up and supplies the legal addresses.
 */
import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInputInstance, type TextInputProps, View } from 'react-native';
import {
  mapRegisterFieldErrors,
  NAME_MAX,
  normalizeUsernameInput,
  type RegisterErrors,
  USERNAME_MAX,
  validateRegister,
} from '@/api/accountRules';
import { deviceInfo, installId } from '@/api/appConfig';
import { ApiError } from '@/api/errors';
import { legalAddress } from '@/api/legalAddress';
import { serverLabel } from '@/api/serverNames';
import { useSession } from '@/api/sessionStore';
import { openWebPage } from '@/services/openWebPage';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { playChatSound } from '@/ui/chatSounds';
import { layout } from '@/ui/theme';
import { registerErrorText } from '../core/accountErrorTexts';
import { entranceApi, openSession } from '../core/openSession';
import { useServerConfig } from '../core/serverFacts';
import { ErrorCard, FormPage, OtherWay } from '../formParts';
import { BackChevron, Blob, GlowButton, ON, OnbField, onbBack, Rise } from '../Onboard';
import { registerOnce } from '../registerOnce';
import { StepProgress, StrengthMeter, TermsRow, UsernameVerdict } from '../signupParts';
import { useSignupUsername } from '../useSignupUsername';

const BUTTON_COLORS = ['#a78bfa', '#7c3aed', '#db2777'] as const;
const FIELD_HEIGHT = 48;
/**
 * The keys also type the field names that the helper accepts, so a new input has to start here.
 */
const EMPTY = { name: '', username: '', email: '', password: '' };

const emailInput: TextInputProps = {
  keyboardType: 'email-address',
  autoCapitalize: 'none',
  autoCorrect: false,
  autoComplete: 'email',
  placeholder: 'ornek@eposta.com',
  maxLength: 255,
};

/**
 * The sign-in link at the bottom uses dismissTo, which returns to a sign-in page already in the
 * stack instead of putting a second one on top.
 */
export default function Kayit() {
  const server = useSession((session) => session.server);
  const { data: config } = useServerConfig();
  // Only an explicit false closes sign-up. While the config is loading, or when it lacks the
  // feature, the form stays usable.
  const closed = config?.features?.signup === false;
  const [form, setForm] = useState(EMPTY);
  const [accepted, setAccepted] = useState(false);
  const [errors, setErrors] = useState<RegisterErrors>({});
  const [banner, setBanner] = useState<string | null>(null);
  // Gets the normalised name from the form, the same text that is later sent.
  const check = useSignupUsername(form.username, server);
  const usernameInput = useRef<TextInputInstance>(null);
  const emailField = useRef<TextInputInstance>(null);
  const passwordInput = useRef<TextInputInstance>(null);

  /** What every field of the form has in common. */
  const field = (name: keyof typeof EMPTY, next?: { current: TextInputInstance | null }) => ({
    height: FIELD_HEIGHT,
    value: form[name],
    error: errors[name],
    // Both updates build on the latest state, so quick changes in two fields do not overwrite each
    // other. The username is normalised before it is stored, which keeps the input, the check and
    // the request on one spelling. Only the edited field loses its error; the others keep theirs.
    onChangeText: (text: string) => {
      setForm((known) => ({ ...known, [name]: name === 'username' ? normalizeUsernameInput(text) : text }));
      setErrors((known) => ({ ...known, [name]: undefined }));
    },
    ...(next && {
      returnKeyType: 'next' as const,
      submitBehavior: 'submit' as const,
      // With the "submit" behaviour the current input does not blur by itself, so focus passes
      // straight to the next one and the keyboard stays up. The password field gets no next input,
      // so these props are left out and its own "done" key remains.
      onSubmitEditing: () => next.current?.focus(),
    }),
  });

  const register = useChange({
    async send() {
      // A name of blanks trims to an empty string and is left out of the request altogether. The
      // e-mail is trimmed too, but the password goes out exactly as typed.
      const name = form.name.trim();
      const answer = await registerOnce(
        await entranceApi(server),
        server,
        {
          ...(name && { name }),
          email: form.email.trim(),
          password: form.password,
          password_confirmation: form.password,
          username: form.username,
          accept_terms: true,
        },
        { ...deviceInfo(), device_id: installId() },
      );
      // Turns any other kind of answer into a failure and narrows the type, so done can rely on a
      // successful one.
      if (answer.kind !== 'ok') throw new Error('Beklenmeyen yanıt.');
      return answer;
    },
    async done(answer) {
      playChatSound('reward');
      // Awaited before the toast, so the welcome appears only once the session is open. If opening
      // rejects, the toast is not reached.
      await openSession(server, answer);
      toast.success('Hesabın hazır', `Hoş geldin, ${form.username ? `@${form.username}` : form.name.trim()}!`);
    },
    failure: (_, error) => showFailure(error),
  });

  // Old banner and errors are replaced on each attempt. There is one password input, so its text
  // also serves as the confirmation, both here and in the request. The terms tick is checked at
  // this point, which is why send can pass accept_terms as a plain true.
  function submit() {
    if (register.busy) return;
    setBanner(null);
    const found = validateRegister({ ...form, passwordConfirmation: form.password, acceptTerms: accepted });
    // A bad verdict replaces whatever the local rules said about the username. Any other state,
    // such as a check still under way, does not hold the form back, and the server has the last
    // word.
    if (check.state === 'bad' && check.message) found.username = check.message;
    setErrors(found);
    if (Object.keys(found).length > 0) {
      playChatSound('error');
      return;
    }
    register.run();
  }

  // Messages that belong to an input go under that input, and the rest are joined into the banner,
  // one per line. The general text comes last: when there is one it takes the banner, and when
  // there is none the joined messages stay.
  function showFailure(error: unknown) {
    playChatSound('error');
    if (error instanceof ApiError && error.fields) {
      const mapped = mapRegisterFieldErrors(error.fields);
      setErrors(mapped.errors);
      if (mapped.other.length > 0) setBanner(mapped.other.join('\n'));
    }
    const text = registerErrorText(error, serverLabel(server));
    if (text) setBanner(text);
  }

  // An error from submitting comes before the live verdict. Typing sets it to undefined, and the
  // check then speaks again. The JSX passes this after the shared props, so it overrides the plain
  // error among them.
  const usernameError = errors.username ?? (check.state === 'bad' ? check.message : null);
  return (
    <FormPage lights={<Lights />} header={<SignupHeader />}>
      <Rise delay={50} style={styles.welcome}>
        <Text role="heading" style={styles.title}>
          Hesabını aç
        </Text>
        <Text style={styles.subtitle}>Bir sonraki adımda fotoğrafını ekleyeceksin.</Text>
      </Rise>
      {closed ? <ErrorCard text="Bu sunucuda şu anda yeni hesap açılamıyor. Daha sonra yeniden deneyin." /> : null}
      {banner ? <ErrorCard text={banner} /> : null}

      <Rise delay={150}>
        <OnbField label="Adın" autoComplete="name" maxLength={NAME_MAX} {...field('name', usernameInput)} />
      </Rise>
      <Rise delay={250}>
        <OnbField
          label="Kullanıcı adın"
          prefix="@"
          inputRef={usernameInput}
          autoCapitalize="none"
          autoCorrect={false}
          // Browsers know no name for a new one.
          autoComplete={process.env.EXPO_OS === 'web' ? 'username' : 'username-new'}
          keyboardType="visible-password"
          maxLength={USERNAME_MAX}
          {...field('username', emailField)}
          error={usernameError}
          hint={check.state === 'ok' ? 'Kullanılabilir · arkadaşların seni bununla bulur' : null}
          hintColor={ON.green}
          right={<UsernameVerdict state={check.state} />}
        />
      </Rise>
      <Rise delay={350}>
        <OnbField label="E-posta" inputRef={emailField} {...emailInput} {...field('email', passwordInput)} />
      </Rise>
      <Rise delay={450}>
        <OnbField
          label="Şifre"
          inputRef={passwordInput}
          secureTextEntry
          autoCapitalize="none"
          autoComplete="new-password"
          placeholder="En az 8 karakter"
          returnKeyType="done"
          {...field('password')}
        />
        <StrengthMeter password={form.password} />
      </Rise>

      <Rise delay={550} style={styles.end}>
        <TermsRow
          accepted={accepted}
          onToggle={() => {
            // Ticking or unticking removes just the terms error; the inputs keep theirs.
            setAccepted(!accepted);
            setErrors((known) => ({ ...known, accept_terms: undefined }));
          }}
          error={errors.accept_terms}
          onTerms={() => void openWebPage(legalAddress('terms', server, config?.legal?.terms))}
          onPrivacy={() =>
            void openWebPage(legalAddress('privacy', server, config?.legal?.kvkk, config?.legal?.privacy))
          }
        />
        <GlowButton title="Devam" colors={BUTTON_COLORS} loading={register.busy} disabled={closed} onPress={submit} />
      </Rise>
      <View style={layout.fill} />
      <OtherWay question="Hesabın var mı?" link="Giriş yap" onPress={() => router.dismissTo('/giris')} />
    </FormPage>
  );
}

function SignupHeader() {
  return (
    <View style={styles.header}>
      <BackChevron onPress={() => onbBack('/giris')} />
      <StepProgress />
      <Text style={styles.counter}>1/2</Text>
    </View>
  );
}

/**
 * The first two blobs are larger and fainter and are given no drift; the last two are smaller,
 * stronger and do drift.
 */
function Lights() {
  return (
    <>
      <Blob x={150} y={-200} size={470} color="#ec4899" alpha={0.2} duration={30_000} />
      <Blob x={-120} y={-150} size={430} color="#7c3aed" alpha={0.24} duration={30_000} />
      <Blob x={180} y={-90} size={320} color="#ec4899" alpha={0.3} dx={-30} dy={40} scale={1.15} duration={15_000} />
      <Blob x={-130} y={460} size={300} color="#7c3aed" alpha={0.3} dx={40} dy={-30} duration={18_000} />
    </>
  );
}

/**
 * The header repeats the 480 limit and centring for itself. Tabular digits give the counter's
 * numbers equal width.
 */
const styles = StyleSheet.create({
  header: {
    ...layout.row,
    gap: 12,
    width: '100%',
    maxWidth: 480,
    alignSelf: 'center',
    marginTop: 16,
    paddingHorizontal: 24,
  },
  counter: { color: ON.muted, fontSize: 13, fontVariant: ['tabular-nums'] },
  welcome: { marginTop: 12 },
  title: { color: ON.text, fontSize: 28, lineHeight: 34, fontWeight: '800', letterSpacing: -0.6 },
  subtitle: { marginTop: 6, color: ON.muted, fontSize: 15, lineHeight: 21 },
  end: { gap: 16 },
});
