import { useLocalSearchParams } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ApiError, errorMessage, isUnanswered } from '@/api/errors';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { useChange } from '@/services/useChange';
import { useMountedRef } from '@/services/useMountedRef';
import { ShieldCheck } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, ErrorBanner, Field, haptic } from '@/ui/uiKit';
import { AccountPage } from '../core/AccountPage';
import { entranceApi, openSession } from '../core/openSession';

const CODE_LENGTH = 6;
/** Long enough to read why. */
const BACK_AFTER_MS = 1800;

const onlyDigits = (text: string) => text.replace(/\D/g, '').slice(0, CODE_LENGTH);

export default function Dogrulama() {
  const { challenge, email } = useLocalSearchParams<{ challenge?: string; email?: string }>();
  const server = useSession((session) => session.server);
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<string | null>(null);
  const mounted = useMountedRef();
  /** The server may have taken an earlier code, whose answer never came. */
  const lost = useRef(false);
  const verify = useChange({
    send: async (digits: string) => (await entranceApi(server)).verifyTwoFactor(String(challenge ?? ''), digits),
    async done(answer) {
      if (answer.kind !== 'ok') return;
      haptic.success();
      await openSession(server, answer);
    },
    failure(_, error) {
      haptic.error();
      setBanner(failureText(error, lost.current));
      lost.current ||= isUnanswered(error);
      setCode('');
      if (isExpired(error)) setTimeout(() => mounted.current && safeBack(), BACK_AFTER_MS);
    },
  });

  function submit(digits: string) {
    if (verify.busy) return;
    if (digits.length !== CODE_LENGTH) {
      setBanner('6 haneli kodu yazın.');
      return;
    }
    setBanner(null);
    verify.run(digits);
  }

  return (
    <AccountPage title="İki adımlı doğrulama">
      <View style={styles.badge}>
        <ShieldCheck size={34} color={colors.brand} />
      </View>
      <Text style={styles.explanation}>
        {email ? `${email} hesabı` : 'Hesabınız'} için doğrulama uygulamasındaki (Google Authenticator) 6 haneli kodu
        yazın.
      </Text>
      {banner && <ErrorBanner inPage text={banner} />}
      <Field
        aria-label="6 haneli kod"
        value={code}
        onChangeText={(text) => {
          const digits = onlyDigits(text);
          setCode(digits);
          if (digits.length === CODE_LENGTH) submit(digits);
        }}
        placeholder="000000"
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        // Copied codes may have a blank in the middle.
        maxLength={CODE_LENGTH + 1}
        style={styles.code}
      />
      <Button title="Doğrula" variant="brand" loading={verify.busy} onPress={() => submit(code)} />
    </AccountPage>
  );
}

const isExpired = (error: unknown) => error instanceof ApiError && error.code === 'challenge_invalid';

function failureText(error: unknown, lost: boolean): string {
  if (isExpired(error)) return `${lost ? 'Bağlantı koptu' : 'Doğrulama süresi doldu'}. Lütfen yeniden giriş yapın.`;
  return (error instanceof ApiError && error.fields?.code?.[0]) || errorMessage(error);
}

const styles = StyleSheet.create({
  badge: {
    ...layout.centred,
    alignSelf: 'center',
    width: 76,
    height: 76,
    marginTop: 12,
    borderRadius: 38,
    backgroundColor: colors.brandSoft,
  },
  explanation: { ...type.body, color: colors.textMuted, textAlign: 'center', marginBottom: 4 },
  code: {
    fontSize: 28,
    fontWeight: '700',
    letterSpacing: 10,
    paddingLeft: 10,
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
  },
});
