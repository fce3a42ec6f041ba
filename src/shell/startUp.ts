import { useGroupLive } from '@/calls/groupCallStore';
import { realtime } from '@/chat/engine/realtime';
import { holdSplash } from '@/platform/splash';
import { crashMessage } from './crashMessage';
import { installGlobalErrorHandler, logError } from './errorLog';
import { loadCalls, loadGroupCalls } from './loadCalls';
import { MireloNative } from './nativeBridge';
import { toast } from './toastStore';

/** What has to stand before the first screen is drawn. Runs once, when the root is loaded. */
export function startUp(): void {
  installGlobalErrorHandler(() =>
    toast.error('Bir şey ters gitti', 'İşlem tamamlanamadı. Uygulama çalışmaya devam ediyor.'),
  );

  const crash = MireloNative.takeLastCrash();
  if (crash) logError('native', crashMessage(crash.text), { stack: crash.text });

  void holdSplash();
  realtime.onRing = (records) => loadCalls().onRing(records);
  realtime.onGroupCalls = (live) => {
    const known = Object.keys(useGroupLive.getState().byConv).length > 0;
    if (live?.length || known) loadGroupCalls().onLive(live);
  };
}
