import { getApi } from '@/api/apiFactory';
import { kv } from '@/api/storage';

const RUNNING = 'call.running';

/** Notes a call until the function given back is called, for the case that the phone ends the app before. */
export function noteRunningCall(id: number): () => void {
  kv.set(RUNNING, String(id));
  return () => kv.remove(RUNNING);
}

/** Hangs up the call in which the app was ended, so that the other side does not wait for this phone. */
export function hangUpLostCall(): void {
  const id = Number(kv.getString(RUNNING));
  if (!id) return;
  kv.remove(RUNNING);
  getApi()
    .hangupCall(id)
    .catch(() => {
      // The server ends it, too, only later.
    });
}
