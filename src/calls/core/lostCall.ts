import { getApi } from '@/api/apiFactory';
import { kv } from '@/api/storage';
import { useCall } from './callStore';

const RUNNING = 'call.running';

/** Notes a running call, in case the phone ends the app during it. The function given back deletes the note. */
export function noteRunningCall(id: number): () => void {
  kv.set(RUNNING, String(id));
  return () => kv.remove(RUNNING);
}

/** Hangs up a call during which the phone has ended the app, so that the other side need not wait. */
export function hangUpLostCall(): void {
  const id = Number(kv.getString(RUNNING));
  // A phone may close and open the app's window while the call goes on.
  if (!id || id === useCall.getState().id) return;
  kv.remove(RUNNING);
  getApi()
    .hangupCall(id)
    .catch(() => {
      // The server ends it by itself a little later.
    });
}
