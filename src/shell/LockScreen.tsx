import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { type SessionLock, useSession } from '@/api/sessionStore';
import { openAddress } from '@/platform/links';
import { Download } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { unregisterPush } from './pushService';

const ignore = () => {};

/** The server names where the new version lies; its update page serves when it does not. */
async function openNewVersion(server: string): Promise<void> {
  let url = `${server}/uygulama`;
  try {
    const download = (await getApi().config())?.app?.download_url;
    if (download && /^https?:\/\//i.test(download)) url = download;
  } catch {
    // Without an answer the update page is the way.
  }
  await openAddress(url);
}

function signOut(): void {
  // None of the requests may hold the sign-out up: the server refuses this version anyway.
  unregisterPush().catch(ignore);
  getApi().logout().catch(ignore);
  useSession.getState().signOut().catch(ignore);
}

/** Covers the whole app while the server refuses its version. */
export function LockScreen({ lock }: { lock: SessionLock }) {
  const insets = useSafeAreaInsets();
  const server = useSession((session) => session.server);
  return (
    <View style={[styles.screen, { paddingTop: insets.top + 40, paddingBottom: insets.bottom + 24 }]}>
      <View style={styles.circle}>
        <Download size={34} color={colors.brand} />
      </View>
      <Text style={[type.title, styles.centred]}>Güncelleme gerekli</Text>
      <Text style={[type.body, styles.centred, styles.muted]}>{lock.message}</Text>
      <View style={styles.space} />
      <Button title="Yeni sürümü indir" variant="brand" onPress={() => openNewVersion(server).catch(ignore)} />
      <Button title="Çıkış yap" variant="ghost" onPress={signOut} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, backgroundColor: colors.bg, paddingHorizontal: 24, gap: 12 },
  circle: {
    width: 80,
    height: 80,
    borderRadius: 40,
    backgroundColor: colors.surface2,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 12,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  space: { flex: 1 },
});
