import { ApiError } from '@/api/errors';
import { whenSignedOut } from '@/api/sessionStore';
import { within } from '@/api/within';
import { Lifetime } from './lifetime';

/** The longest that a call rings, in seconds. */
export const RING_S = 45;

const STEP_MS = 350;
/** How often a request goes out at which the server itself fails. */
const ATTEMPTS = 4;

/** A second try may succeed. */
const isTemporary = (error: unknown) => !(error instanceof ApiError) || error.status === 0 || error.status >= 500;

/** Repeats a request of a call, `attempts` times in all, waiting a little longer each time. */
export async function retry<T>(request: () => Promise<T>, attempts: number, life?: Lifetime): Promise<T> {
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await request();
    } catch (error) {
      if (attempt >= attempts || !isTemporary(error)) throw error;
      await new Promise<void>((wake) => {
        if (life) life.after(STEP_MS * attempt, wake);
        else setTimeout(wake, STEP_MS * attempt);
      });
    }
  }
}

/** As `retry`, but without a network it goes on for as long as `life` lasts. */
export async function retryUntilReached<T>(request: () => Promise<T>, life: Lifetime): Promise<T> {
  try {
    return await life.ifWanted(retry(request, ATTEMPTS, life));
  } catch (error) {
    if (error instanceof ApiError && error.isNetwork) return retryUntilReached(request, life);
    throw error;
  }
}

/** What `sendFarewell` has not got to the server yet. */
const unsent = new Set<() => Promise<void>>();

/**
 * Hangs up or refuses on the server, after the call has ended on this phone. Without a network it waits for as long as
 * the other phone could still ring.
 */
export function sendFarewell(request: () => Promise<void>): void {
  const life = new Lifetime();
  const end = () => life.end();
  unsent.add(request);
  life.own(() => unsent.delete(request));
  life.after(RING_S * 1000, end);
  life.own(whenSignedOut(end));
  retryUntilReached(request, life).then(end, end);
}

/** Milliseconds for which a new call waits for them. A request may hang on a network that the phone has left. */
const FAREWELL_LIMIT_MS = 8000;

/** Before a new call: while the server takes the last one for ringing, both sides count as busy. */
export const sendFarewellsNow = (): Promise<unknown> =>
  Promise.allSettled([...unsent].map((request) => within(FAREWELL_LIMIT_MS, request())));
