import { apiWithCurrentToken } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { actionSheet } from '@/ui/actionSheets';
import { LogOut } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { unregisterPush } from './pushRegistration';

/** A silent server hears of the sign-out later, or never. */
const SERVER_LIMIT_MS = 5000;

async function tellServer(): Promise<void> {
  const api = apiWithCurrentToken();
  await unregisterPush(api);
  await api.logout();
}

export async function signOut(): Promise<void> {
  await within(SERVER_LIMIT_MS, tellServer()).catch(() => {
    // The phone signs out whatever the server says.
  });
  await useSession.getState().signOut();
}

/** Asks first. */
export function logout(): void {
  actionSheet.show({
    title: 'Çıkış yapılsın mı?',
    message: 'Bu telefondaki oturum kapanır; bildirimler gelmez.',
    options: [
      {
        label: 'Çıkış yap',
        icon: <LogOut size={20} color={colors.danger} />,
        destructive: true,
        onPress: signOut,
      },
    ],
  });
}
