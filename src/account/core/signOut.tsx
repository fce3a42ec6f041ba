import { giveUpSession, lastingApi } from '@/api/apiFactory';
import { sessionGuard } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';
import { leaveCalls } from '@/calls/core/loadCalls';
import { actionSheet } from '@/ui/actionSheets';
import { LogOut } from '@/ui/icons';
import { unregisterPush } from './pushRegistration';

/** A silent server hears of the sign-out later, or never. */
const SERVER_LIMIT_MS = 5000;

async function tellServer(): Promise<void> {
  const api = lastingApi();
  giveUpSession();
  // Calls are hung up while the server still accepts the session.
  leaveCalls();
  await unregisterPush(api);
  await api.logout();
}

export async function signOut(): Promise<void> {
  const isCurrent = sessionGuard();
  await within(SERVER_LIMIT_MS, tellServer()).catch(() => {
    // The phone signs out whatever the server says.
  });
  // A second tap may have ended the session already, and somebody else may have signed in since.
  if (isCurrent()) await useSession.getState().signOut();
}

/** Asks before it calls `leave`. */
export function askToSignOut(leave: () => void): void {
  actionSheet.show({
    title: 'Çıkış yapılsın mı?',
    message: 'Bu telefondaki oturum kapanır; bildirimler gelmez.',
    options: [
      {
        label: 'Çıkış yap',
        icon: LogOut,
        destructive: true,
        onPress: leave,
      },
    ],
  });
}
