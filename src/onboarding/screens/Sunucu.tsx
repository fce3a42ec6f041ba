/*
 * Lets the user pick the server the app talks to and stores the address only after that server has
 * answered a config request. One function serves the save button, the keyboard and the reset
 * button: it normalises the text, probes the server, then either switches the session store and
 * goes back or shows an error. Probes are numbered, and after waiting only the newest one on a
 * mounted screen may change anything.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { apiFor, loadDemo } from '@/api/apiFactory';
import { DEFAULT_SERVER, normalizeServer } from '@/api/appConfig';
import { errorMessage } from '@/api/errors';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { useMountedRef } from '@/services/useMountedRef';
import { CircleCheck } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, ErrorBanner, Field, haptic } from '@/ui/uiKit';
import { AccountPage } from '../core/AccountPage';

/**
 * Compared exactly: an answer with another version, or with none, is treated as not being a Mirelo
 * server.
 */
const API_VERSION = 'v1';
/** Long enough to read which server answered. */
const BACK_AFTER_MS = 700;
const NOT_OURS = 'Bu adres bir Mirelo sunucusu değil.';

/** The address answers, but not as the API; a web page, for example. */
const isOtherAnswer = (message: string) => /beklenmeyen yanıt|bad_json/i.test(message);

export default function Sunucu() {
  // Read once without subscribing, so a later change in the store does not overwrite what is being
  // typed.
  const [address, setAddress] = useState(() => useSession.getState().server);
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [success, setSuccess] = useState<string | null>(null);
  const mounted = useMountedRef();
  const newestProbe = useRef(0);

  // Takes the text as an argument, so the reset button can probe the default address without
  // putting it in the field first. The field changes only on success; after a failure the typed
  // text stays for correction.
  async function save(typed: string) {
    const server = normalizeServer(typed);
    newestProbe.current += 1;
    // If probe 1 is still waiting when probe 2 starts, its number no longer matches and it returns
    // early. It also leaves the loading state alone, which probe 2 ends itself.
    const probe = newestProbe.current;
    // After leaving the screen the user may have signed in: the server of a session must not change.
    const counts = () => mounted.current && probe === newestProbe.current;
    setLoading(true);
    setError(null);
    setSuccess(null);
    try {
      if (server === 'demo') await loadDemo();
      const config = await apiFor(server).config();
      if (!counts()) return;
      if (config?.api?.version !== API_VERSION) {
        setError(NOT_OURS);
      } else {
        useSession.getState().setServer(server);
        setAddress(server);
        setSuccess(`${config.server?.name || 'Mirelo'} sunucusuna bağlanıldı.`);
        haptic.success();
        // Checked again when the timer fires: leaving the screen or starting another probe within
        // the 700 ms stops the automatic return.
        setTimeout(() => counts() && safeBack(), BACK_AFTER_MS);
      }
    } catch (failure) {
      if (!counts()) return;
      haptic.error();
      const message = errorMessage(failure);
      setError(isOtherAnswer(message) ? NOT_OURS : message);
    }
    setLoading(false);
  }

  return (
    <AccountPage title="Sunucu adresi" subtitle="Gelişmiş ayar">
      <Text style={styles.explanation}>
        Çoğu işletme için doğru adres {DEFAULT_SERVER.replace('https://', '')}'dır. Kendi sunucunuzu kullanıyorsanız
        adresini yazın (ör. https://panel.isletmeniz.com ya da yerel ağda 192.168.1.20).
      </Text>
      {error && <ErrorBanner inPage text={error} />}
      {success ? (
        <View role="status" accessibilityLiveRegion="polite" style={styles.success}>
          <CircleCheck size={20} color={colors.success} />
          <Text style={styles.successText}>{success}</Text>
        </View>
      ) : null}
      <Field
        label="Adres"
        value={address}
        onChangeText={setAddress}
        placeholder={DEFAULT_SERVER}
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="go"
        onSubmitEditing={() => save(address)}
      />
      <Button title="Kaydet ve dene" variant="brand" loading={loading} onPress={() => save(address)} />
      {address === DEFAULT_SERVER ? null : (
        <Button title="Varsayılana dön" variant="secondary" onPress={() => save(DEFAULT_SERVER)} />
      )}
    </AccountPage>
  );
}

const styles = StyleSheet.create({
  explanation: { ...type.body, color: colors.textMuted },
  success: { ...layout.row, gap: 10 },
  successText: { ...type.bodyStrong, flex: 1, color: colors.success },
});
