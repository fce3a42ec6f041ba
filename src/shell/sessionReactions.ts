import { Image } from 'expo-image';
import { router } from 'expo-router';
import { registerPush, syncNativeSession } from '@/account/core/pushRegistration';
import { refreshMe } from '@/api/apiFactory';
import { queryClient } from '@/api/serverCache';
import { clearCache } from '@/chat/engine/files/attachmentFiles';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useThreads } from '@/chat/engine/threads/threads';
import { SERVER_CONFIG } from '@/onboarding/serverFacts';
import { deleteChosenFiles } from '@/platform/files';
import { takePendingInvite } from '@/services/inviteStore';
import { useToast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';

/** Lets the signed-in screens settle before the invitation opens above them. */
const INVITE_DELAY_MS = 900;

const ignore = () => {};

/** What the last account downloaded, looked at or chose to send. */
function forgetFiles(): void {
  for (const forget of [clearCache, deleteChosenFiles, Image.clearMemoryCache, Image.clearDiskCache]) {
    forget().catch(ignore);
  }
}

/** A menu or a new message of the last account would otherwise stay above the sign-in screen. */
function hideNews(): void {
  actionSheet.hide();
  const { current, hide } = useToast.getState();
  if (current?.kind === 'message') hide();
}

/** Signed-out pages ask for the server's own facts before this runs, and those belong to no account. */
function forgetAnswers(): void {
  queryClient.removeQueries({ predicate: ({ queryKey }) => queryKey[0] !== SERVER_CONFIG });
  queryClient.getMutationCache().clear();
}

/** Ties the app's life to the session: runs once at the start and whenever the token changes. */
export function reactToSession(signedIn: boolean): void {
  if (!signedIn) {
    realtime.stop();
    useThreads.getState().reset();
    forgetAnswers();
    forgetFiles();
    hideNews();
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
