import { startDrawing } from '@/api/firstFrame';
import { withCalls, withGroupCalls } from '@/calls/core/loadCalls';
import { realtime } from '@/chat/engine/realtime/realtime';
import { unsent } from '@/chat/engine/threads/threadSending';
import { MireloNative } from '@/platform/mireloNative';
import { holdSplash } from '@/platform/splash';
import { crashMessage } from '@/services/crashMessage';
import { installGlobalErrorHandler, logError } from '@/services/errorLog';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';
import { newMessageToast } from './newMessageToast';
import { unsentToast } from './unsentToast';

/** Prepares the app before the first screen is drawn. Runs once. */
export function startUp(): void {
  startDrawing();
  installGlobalErrorHandler(() =>
    toast.error('Bir şey ters gitti', 'İşlem tamamlanamadı. Uygulama çalışmaya devam ediyor.'),
  );

  const crash = MireloNative.takeLastCrash();
  if (crash) logError('native', crashMessage(crash.text), { stack: crash.text });

  void holdSplash();
  realtime.onNewMessage = (message) => toast.show(newMessageToast(message));
  unsent.tell = (message) => {
    // The long poll may hang on the same dead line. It tells when the server is back, and the message goes out.
    realtime.resync();
    // On its own screen the message itself says so.
    if (message.conversation_id !== realtime.activeConversation) toast.show(unsentToast(message));
  };
  realtime.onMessageHere = () => playChatSound('receive');
  realtime.onRing = (records) => withCalls((calls) => calls.onRing(records));
  let hasHeard = false;
  realtime.onGroupCalls = (live) => {
    // Until there is one, nothing of calls is loaded.
    hasHeard ||= Boolean(live?.length);
    if (hasHeard) withGroupCalls((groupCalls) => groupCalls.onLive(live));
  };
}
