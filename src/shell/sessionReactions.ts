import { router } from 'expo-router';
import { refreshMe } from '@/api/apiFactory';
import { queryClient } from '@/api/serverCache';
import { clearCache } from '@/chat/engine/attachmentFiles';
import { realtime } from '@/chat/engine/realtime';
import { useThreads } from '@/chat/engine/threads';
import { takePendingInvite } from './inviteStore';
import { registerPush, syncNativeSession } from './pushService';

/** Lets the signed-in screens settle before the invitation opens above them. */
const INVITE_DELAY_MS = 900;

const ignore = () => {};

/** Ties the app's life to the session: runs once at the start and whenever the token changes. */
export function reactToSession(signedIn: boolean): void {
  if (!signedIn) {
    realtime.stop();
    useThreads.getState().reset();
    queryClient.clear();
    clearCache().catch(ignore);
    syncNativeSession();
    return;
  }
  const code = takePendingInvite();
  if (code) setTimeout(() => router.push({ pathname: '/t/[code]', params: { code } }), INVITE_DELAY_MS);
  realtime.start();
  syncNativeSession();
  registerPush().catch(ignore);
  // The account kept on the phone serves until the server answers.
  refreshMe().catch(ignore);
}
