import { create } from 'zustand';
import type { WatchReaction, WatchSession } from '@/api/records/watch';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { watchBus } from '@/chat/engine/realtime/watchBus';
import type { ClockSync } from './serverClock';
import { doubt, placeOf, type WatchPlace } from './watchPlaces';
import { applyOptimistic, mergeSession, pickReactions, playbackKey } from './watchRules';

const FLOATING_MAX = 30;

interface ConvWatch {
  /** With the user's own actions applied, also those that the server has not answered yet. */
  session: WatchSession | null;
  /** Whether the server has been heard. */
  loaded: boolean;
  /** Rises whenever playback changed. */
  rev: number;
  /** Reactions over the player, oldest first. */
  floating: WatchReaction[];
}

interface WatchState {
  /** By conversation key: a conversation's id, or minus the id of a space room. */
  convs: Record<string, ConvWatch>;
  /** The conversation key that the mini player shows. */
  mini: number | null;
}

const NOTHING: WatchState = { convs: {}, mini: null };
const EMPTY: ConvWatch = { session: null, loaded: false, rev: 0, floating: [] };

export const useWatch = create<WatchState>()(() => NOTHING);

whenSignedOut(() => useWatch.setState(NOTHING));

const recordOf = (key: number) => useWatch.getState().convs[key] ?? EMPTY;

export const useConvWatch = (key: number): ConvWatch => useWatch(({ convs }) => convs[key] ?? EMPTY);

function change(key: number, changes: Partial<ConvWatch>): void {
  useWatch.setState(({ convs }) => ({ convs: { ...convs, [key]: { ...(convs[key] ?? EMPTY), ...changes } } }));
}

export const clockFor = (key: number): ClockSync => placeOf(key).clock;

/** The estimated server time in milliseconds. */
export const serverNow = (key: number): number => clockFor(key).now();

/** Local milliseconds of a question and its answer. */
export interface Timing {
  sent: number;
  arrived: number;
}

function setClock({ clock }: WatchPlace, { server_ms }: WatchSession, timing: Timing | 'realtime'): void {
  if (timing === 'realtime') clock.hear(server_ms, Date.now());
  else clock.add(server_ms, timing.sent, timing.arrived);
}

/** The session with the actions that the server has not answered yet. */
function shownSession({ told, underWay }: WatchPlace): WatchSession | null {
  let shown = told;
  for (const { sessionId, action, at } of underWay) {
    if (shown?.id === sessionId) shown = applyOptimistic(shown, action, at);
  }
  return shown;
}

/** Shows what the user has just done, before the server has answered. */
export function showActions(key: number): void {
  change(key, { session: shownSession(placeOf(key)), rev: recordOf(key).rev + 1 });
}

/** Takes in what the server told about a session, or that there is none. */
export function ingest(key: number, incoming: WatchSession | null, timing?: Timing | 'realtime'): void {
  const place = placeOf(key);
  place.doubtfulSince = null;
  if (incoming && timing) setClock(place, incoming, timing);
  const told = mergeSession(place.told, incoming);
  if (told?.id !== place.told?.id) {
    if (timing && timing !== 'realtime' && timing.sent < place.settledAt) return;
    place.settledAt = Date.now();
  }

  const { reactions = [] } = incoming ?? {};
  const userId = useSession.getState().me?.user.id ?? null;
  const { fresh, seen, echoes } = pickReactions(reactions, place.seen, place.echoes, userId, place.clock.now());
  Object.assign(place, { told, seen, echoes });

  const { session: before, rev, floating } = recordOf(key);
  const session = shownSession(place);
  change(key, {
    session,
    loaded: true,
    rev: playbackKey(session) === playbackKey(before) ? rev : rev + 1,
    // Without a player there is nothing to float over.
    floating: place.players && fresh.length ? [...floating, ...fresh].slice(-FLOATING_MAX) : floating,
  });
}

watchBus.listen((conversationId, session) => {
  const { told, players } = placeOf(conversationId);
  // This answer may have been written before the film was started, so the server is asked.
  if (!session && told && players) doubt(conversationId);
  else ingest(conversationId, session, 'realtime');
});

export const addFloating = (key: number, reaction: WatchReaction): void =>
  change(key, { floating: [...recordOf(key).floating, reaction].slice(-FLOATING_MAX) });

/** A reaction has risen. */
export function dropFloating(key: number, reactionId: string): void {
  const { floating } = recordOf(key);
  const left = floating.filter(({ id }) => id !== reactionId);
  if (left.length < floating.length) change(key, { floating: left });
}

export function clearFloating(key: number): void {
  if (recordOf(key).floating.length) change(key, { floating: [] });
}

export function setMini(key: number | null): void {
  if (useWatch.getState().mini !== key) useWatch.setState({ mini: key });
}
