import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { useSession } from '@/api/sessionStore';
import { realtime } from '@/chat/engine/realtime/realtime';
import { doubt, placeOf, type WatchPlace, watchedPlaces } from './watchPlaces';
import { fetchWatch, timed } from './watchRequests';
import { clearFloating, ingest } from './watchStore';

/** Least time between two polls of a session. */
const POLL_MS = 3000;
const TICK_MS = 1000;
/** A tick that comes a little early would otherwise put a poll off until the next one. */
const EARLY_MS = TICK_MS / 2;
/** One player may give way to another: the screen's to the mini player's. */
const LEAVE_AFTER_MS = 1500;
/** Whoever was announced so recently is not announced again. */
const ANNOUNCED_MS = 5000;
const HEARTBEAT_S = 20;

/** Seconds between two signs of life, by conversation key. */
const heartbeats = new Map<number, number>();
const heartbeatMs = (key: number) => (heartbeats.get(key) ?? HEARTBEAT_S) * 1000;

let timer: ReturnType<typeof setInterval> | undefined;

/** Tells the server that the user is watching. */
async function tellPresence(key: number): Promise<void> {
  const place = placeOf(key);
  place.presenceAt = Date.now();
  doubt(key);
  try {
    const { answer, timing } = await timed(key, () => getApi().watchPresence(key));
    ingest(key, answer, timing);
  } catch (error) {
    // Whoever was removed from the group watches no more.
    if (error instanceof ApiError && (error.status === 403 || error.status === 404)) ingest(key, null);
    // The server soon forgets silent viewers, so this does not wait for the next sign of life.
    place.presenceAt -= heartbeatMs(key) - POLL_MS;
  }
}

function tick(): void {
  const watched = watchedPlaces();
  if (!watched.length) {
    clearInterval(timer);
    timer = undefined;
  }
  // Somebody may have set the phone's clock back.
  const since = (at: number) => (Date.now() < at ? Number.POSITIVE_INFINITY : Date.now() - at);
  for (const [key, { presenceAt, fetchedAt, doubtfulSince }] of watched) {
    // A long poll has nothing to tell when all that changed is what this phone shows.
    const isTold = key === realtime.activeConversation && doubtfulSince === null && !realtime.isCutOff;
    if (since(presenceAt) >= heartbeatMs(key)) {
      void tellPresence(key);
    } else if (!isTold && since(fetchedAt) >= POLL_MS - EARLY_MS) {
      // The next poll asks again.
      fetchWatch(key).catch(() => {});
    }
  }
}

function leave(key: number, place: WatchPlace): void {
  place.presenceAt = 0;
  clearFloating(key);
  if (!useSession.getState().token || !place.told) return;
  place.presenceAt = Date.now();
  // The server lets silent viewers go by itself.
  getApi()
    .watchPresence(key, true)
    .catch(() => {});
}

/**
 * Counts a player of the key: while there is one, the user is announced as a viewer and the session is kept current.
 * Gives the function that ends it.
 */
export function attachPlayer(key: number, heartbeatSeconds?: number): () => void {
  if (heartbeatSeconds && heartbeatSeconds > 0) heartbeats.set(key, heartbeatSeconds);
  const place = placeOf(key);
  clearTimeout(place.leaving);
  place.players += 1;
  if (place.players === 1 && Date.now() - place.presenceAt >= ANNOUNCED_MS) void tellPresence(key);
  timer ??= setInterval(tick, TICK_MS);

  let isAttached = true;
  return () => {
    if (!isAttached) return;
    isAttached = false;
    place.players -= 1;
    // After a sign-out the place belongs to nobody.
    if (place.players || placeOf(key) !== place) return;
    place.leaving = setTimeout(() => leave(key, place), LEAVE_AFTER_MS);
  };
}
