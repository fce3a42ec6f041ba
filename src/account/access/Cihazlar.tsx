/*
 * Lists the devices on which the account is signed in and lets the user end each session. The page
 * reads the list through one cached query, and every row owns the request that revokes its
 * session. A tap on a row's button first opens an action sheet, and only the choice made there
 * starts the request. Afterwards the list is fetched again, unless the session was this device's
 * own, in which case the app signs out.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { formatRelative } from '@/api/formatters';
import type { DeviceSession } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { AccountPage } from '@/onboarding/core/AccountPage';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { LogOut, Monitor, Smartphone } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, Header, ListSkeleton, Row, Section } from '@/ui/uiKit';
import { isPhone, sessionSummary } from './sessionTexts';

/**
 * Shared by the query and by the invalidation after a revoke. If the two differed, an ended
 * session would stay in the list.
 */
const SESSIONS_KEY = ['sessions'];
const TITLE = 'Oturumlar ve cihazlar';

export default function Cihazlar() {
  // The empty default keeps the page drawable when the first load fails: no section, just the
  // explanation and the error. If a later refetch fails, the cached rows stay and the error
  // appears beneath them.
  const {
    data: sessions = [],
    isPending,
    error,
  } = useQuery({ queryKey: SESSIONS_KEY, queryFn: () => getApi().sessions() });
  if (isPending) {
    return (
      <View style={layout.screen}>
        <Header title={TITLE} />
        <ListSkeleton rows={3} avatar={36} />
      </View>
    );
  }
  return (
    <AccountPage title={TITLE}>
      <Text style={styles.explanation}>
        Mobil uygulamada hesabınızın açık olduğu cihazlar. Tanımadığınız bir cihaz görürseniz oturumunu kapatın ve web
        panelinden şifrenizi değiştirin.
      </Text>
      {sessions.length > 0 && (
        <Section style={styles.section}>
          {sessions.map((session, place) => (
            <SessionRow key={session.id} session={session} last={place === sessions.length - 1} />
          ))}
        </Section>
      )}
      {error ? <Text style={styles.error}>{errorMessage(error)}</Text> : null}
    </AccountPage>
  );
}

function SessionRow({ session, last }: { session: DeviceSession; last: boolean }) {
  // Each row has its own change, so only the button of the session being ended shows the spinner.
  // `done` and `failure` follow the spread and therefore win over anything `removal` sets under
  // those names.
  const end = useChange({
    ...removal<void>(() => getApi().revokeSession(session.id)),
    async done() {
      // This device's own session has just been revoked, so refetching the list with it would be
      // pointless. Signing out takes the place of both the toast and the refetch.
      if (session.current) return useSession.getState().signOut();
      toast.success('Oturum kapatıldı');
      await queryClient.invalidateQueries({ queryKey: SESSIONS_KEY });
    },
    failure: 'Kapatılamadı',
  });
  const Icon = isPhone(session.platform) ? Smartphone : Monitor;
  return (
    <Row
      icon={<Icon size={18} color={colors.text} />}
      title={session.current ? `${session.name} (bu cihaz)` : session.name}
      subtitle={sessionSummary(session, formatRelative)}
      right={
        <Button
          title="Kapat"
          variant="secondary"
          size="md"
          loading={end.busy}
          onPress={() => askToEnd(session, () => end.run())}
        />
      }
      last={last}
    />
  );
}

/**
 * Nothing is revoked until the option is pressed, as `onEnd` is called from nowhere else. The
 * message depends on `current`, because ending one's own session signs this phone out.
 */
function askToEnd(session: DeviceSession, onEnd: () => void): void {
  actionSheet.show({
    title: `${session.name} oturumu kapatılsın mı?`,
    message: session.current ? 'Bu telefondan çıkış yapılır.' : 'O cihaz yeniden giriş yapmak zorunda kalır.',
    options: [
      {
        label: 'Oturumu kapat',
        icon: LogOut,
        destructive: true,
        onPress: onEnd,
      },
    ],
  });
}

const styles = StyleSheet.create({
  explanation: { ...type.body, color: colors.textMuted },
  // The section brings its own margin, which the page already has.
  section: { marginTop: 0, marginHorizontal: -16 },
  error: { ...type.small, color: colors.danger },
});
