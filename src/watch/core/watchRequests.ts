import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, isUnanswered, WatchConflictError } from '@/api/errors';
import type { WatchAction, WatchControl, WatchSession } from '@/api/records/watch';
import { useSession } from '@/api/sessionStore';
import { realtime } from '@/chat/engine/realtime/realtime';
import { lookedFor, orFound } from '@/services/repeated';
import { newestGuard, sendInOrder } from '@/services/sendInOrder';
import { toast } from '@/services/toastStore';
import { doubt, isCutOff, placeOf } from './watchPlaces';
import { isDone } from './watchRules';
import { addFloating, ingest, showActions, type Timing } from './watchStore';

const userId = (): number => useSession.getState().me?.user.id ?? 0;

/** Sends a question and notes the times that set the clock. */
export async function timed<T>(key: number, ask: () => Promise<T>): Promise<{ answer: T; timing: Timing }> {
  const sent = Date.now();
  const answer = await ask();
  const timing = { sent, arrived: Date.now() };
  // The long poll rests longer between its tries, or still waits on the dead line.
  if (isCutOff(key)) realtime.resync();
  return { answer, timing };
}

export async function fetchWatch(key: number): Promise<WatchSession | null> {
  placeOf(key).fetchedAt = Date.now();
  doubt(key);
  const { answer, timing } = await timed(key, () => getApi().watch(key));
  const session = answer.watch ?? null;
  if (!session && answer.server_ms) placeOf(key).clock.add(answer.server_ms, timing.sent, timing.arrived);
  ingest(key, session, timing);
  return session;
}

/** Fails with a `WatchConflictError` when a session runs already; the store then holds that one. */
export async function startWatch(key: number, link: string, control?: WatchControl): Promise<WatchSession> {
  try {
    const { answer, timing } = await timed(key, () => getApi().startWatch(key, link, control));
    ingest(key, answer, timing);
    return answer;
  } catch (error) {
    if (error instanceof WatchConflictError) ingest(key, error.watch);
    throw error;
  }
}

const SHOWN_AT_ONCE: ReadonlySet<WatchAction['action']> = new Set(['play', 'pause', 'seek', 'rate', 'control']);

/** A step that has waited longer for the one before it is tried once only. */
const WAITED_MS = 2000;

interface Answer {
  answer: WatchSession | null;
  timing?: Timing;
}

type Fields<A extends WatchAction['action']> = Omit<Extract<WatchAction, { action: A }>, 'action'>;

/** Whole milliseconds. */
const rounded = (action: WatchAction): WatchAction =>
  'position' in action && action.position !== undefined
    ? { ...action, position: Math.round(action.position * 1000) / 1000 }
    : action;

/**
 * Changes the session for everybody; `quiet` for what the app does by itself. Gives whether it was done, and has told
 * the user if not. Playback changes show at once and go out in the order of the taps.
 */
export async function controlWatch<A extends WatchAction['action']>(
  key: number,
  name: A,
  fields?: Fields<A>,
  { quiet = false } = {},
): Promise<boolean> {
  const place = placeOf(key);
  const before = place.told;
  const action = { action: name, ...fields } as WatchAction;
  const at = place.clock.now();
  const shown = SHOWN_AT_ONCE.has(name) && before && { sessionId: before.id, action, at };
  if (shown) {
    place.underWay.push(shown);
    showActions(key);
  }
  const tapped = performance.now();
  const run = (moving: () => void): Promise<Answer> => {
    // A pause and a jump replace one another, once both have gone out.
    const isNewest = newestGuard(`watch:${key}:${'position' in action ? 'position' : name}`);
    const send = () => {
      moving();
      return timed(key, () => getApi().watchControl(key, rounded(action)));
    };
    const find = async () => {
      const now = await fetchWatch(key);
      if ((shown && !isNewest()) || (before && isDone(action, at, before, now, userId()))) return { answer: now };
      // Somebody has chosen something else since: this must not undo it.
      if (!now || now.updated_ms >= at) throw new Error('The session has changed');
      return null;
    };
    // What has waited for the step before it, while that one had no line, has had its patience.
    return performance.now() - tapped > WAITED_MS ? orFound(send(), find) : lookedFor(send, find);
  };
  try {
    const { answer, timing } = await sendInOrder(`watch:${key}`, run).finally(() => {
      place.underWay = place.underWay.filter((one) => one !== shown);
    });
    ingest(key, answer, timing);
    return true;
  } catch (error) {
    if (error instanceof ApiError && error.status === 404) {
      ingest(key, null);
      return false;
    }
    if (!quiet) toast.error('Yapılamadı', errorMessage(error));
    // Shows what the server has instead. Without an answer, it is asked until there is one.
    if (isUnanswered(error)) doubt(key);
    else await fetchWatch(key).catch(() => {});
    return false;
  }
}

/** Milliseconds that a change of the queue may keep the next one waiting: a late "next" would skip a film. */
const QUEUE_TURN_MS = 15_000;

/** Changes of the queue wait for one another: each moves the places of the others. */
export const inQueueOrder = (key: number, act: () => Promise<unknown> | undefined) =>
  sendInOrder(`watch-queue:${key}`, async () => act(), QUEUE_TURN_MS);

/** Sends an emoji that floats over the film on every phone, here at once. */
export function reactWatch(key: number, emoji: string): void {
  const { clock, echoes } = placeOf(key);
  const at = clock.now();
  echoes.push({ emoji, at });
  const tail = Math.random().toString(36).slice(2, 7).padEnd(5, '0');
  addFloating(key, { id: `yerel-${at}-${tail}`, user_id: userId(), emoji, at_ms: at });
  getApi()
    .watchReact(key, emoji)
    .catch((error) =>
      // Without an answer it may float on all the others' screens.
      toast.error(isUnanswered(error) ? 'Tepki ulaşmamış olabilir' : 'Tepki gönderilemedi', errorMessage(error)),
    );
}
