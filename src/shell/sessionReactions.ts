import { Image } from 'expo-image';
import { router } from 'expo-router';
import { forgetPushLocally, registerPush, syncNativeSession } from '@/account/core/pushRegistration';
import { refreshMe, refreshMeSoon } from '@/api/apiFactory';
import { queryClient } from '@/api/serverCache';
import { hangUpLostCall } from '@/calls/core/lostCall';
import { clearCache } from '@/chat/engine/files/attachmentFiles';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useThreads } from '@/chat/engine/threads/threads';
import { SERVER_CONFIG } from '@/onboarding/core/serverFacts';
import { deleteChosenFiles } from '@/platform/files';
import { brokenErrand, type CameraErrand, forgetErrand } from '@/services/cameraErrand';
import { pendingInvite } from '@/services/inviteStore';
import { useToast } from '@/services/toastStore';
import { whenBack } from '@/services/whenBack';
import { actionSheet } from '@/ui/actionSheets';

/** Lets the signed-in screens mount before another one opens over them. */
const OPEN_DELAY_MS = 900;
/** People look at their phones all day, and seldom get another role. */
const ACCOUNT_FRESH_MS = 60_000;

const ignore = () => {};

/** Deletes downloaded, cached and chosen files of the last account. */
function forgetFiles(): void {
  for (const forget of [clearCache, deleteChosenFiles, Image.clearMemoryCache, Image.clearDiskCache]) {
    forget().catch(ignore);
  }
}

/** Closes the menu of the last account, and a toast that tells its news. Why it was signed out stays. */
function closeMenuAndToast(): void {
  actionSheet.hide();
  const { current, hide } = useToast.getState();
  if (current?.kind === 'message' || current?.onPress) hide();
}

/** Deletes cached answers, except the server's configuration: it belongs to no account, and signed-out pages use it. */
function forgetAnswers(): void {
  queryClient.removeQueries({ predicate: ({ queryKey }) => queryKey[0] !== SERVER_CONFIG });
  queryClient.getMutationCache().clear();
}

function openInvite(): void {
  const code = pendingInvite();
  if (code) router.push({ pathname: '/t/[code]', params: { code } });
}

/** Its photo waits in the conversation from which the camera was opened. */
const returnFrom = ({ conversationId }: CameraErrand) =>
  router.navigate({ pathname: '/sohbet/[id]', params: { id: String(conversationId) } });

/** Runs once at the start and whenever the token changes. */
export function reactToSession(signedIn: boolean): void {
  if (!signedIn) {
    realtime.stop();
    useThreads.getState().reset();
    forgetAnswers();
    forgetFiles();
    forgetErrand();
    closeMenuAndToast();
    // Another phone may have ended the session: the notices in this one's bar still show messages.
    forgetPushLocally();
    return;
  }
  if (pendingInvite()) setTimeout(openInvite, OPEN_DELAY_MS);
  const errand = brokenErrand();
  if (errand) setTimeout(returnFrom, OPEN_DELAY_MS, errand);
  hangUpLostCall();
  realtime.start();
  useThreads.getState().sendUnsent();
  syncNativeSession();
  registerPush().catch(ignore);
  // The stored account is shown until the server answers.
  refreshMe().catch(ignore);
}

/** Reads the account again for who comes back to the app. Returns the function that ends it. */
export const renewAccountOnReturn = () => whenBack(() => refreshMeSoon(ACCOUNT_FRESH_MS));
