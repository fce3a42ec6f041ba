import type { WatchAction, WatchSession } from '@/api/records/watch';
import { whenSignedOut } from '@/api/sessionStore';
import { getJSON, setJSON } from '@/api/storage';
import { realtime } from '@/chat/engine/realtime/realtime';
import { clearPageCookies } from '@/platform/pageCookies';
import { ClockSync } from './serverClock';
import type { Echo } from './watchRules';

/** `start` is one from a standstill, after which the player has to begin, and `load` one in a film not played yet. */
export type JumpKind = 'short' | 'long' | 'start' | 'load';

/** An action that shows already, while the server has not answered yet. */
interface SentAction {
  sessionId: number;
  action: WatchAction;
  /** Server time in milliseconds. */
  at: number;
}

/** What the app remembers of a conversation or room in which people watch, besides what screens show. */
export interface WatchPlace {
  clock: ClockSync;
  /** The session as the server last told it, without the actions under way. */
  told: WatchSession | null;
  /** In the order of the taps. */
  underWay: SentAction[];
  /** Answers to earlier questions do not know yet that the session has begun or ended. Local milliseconds. */
  settledAt: number;
  seen: string[];
  echoes: Echo[];
  /** Since when the session may be another one than told: a question waits for its answer, or the film for its data. */
  doubtfulSince: number | null;
  /** How many players are on screen. */
  players: number;
  /** Seconds that the last jump of each kind took on this phone: its next player takes as long. */
  jumpTimes: Partial<Record<JumpKind, number>>;
  /** Local milliseconds of the last request of each kind. */
  fetchedAt: number;
  presenceAt: number;
  leaving: ReturnType<typeof setTimeout> | undefined;
}

const JUMP_KEY = 'watch.jump.v1';
/** A jump that took more seconds has waited for the line, which will be another one. */
const OWN_JUMP_MAX_S = 2;

/** Keeps what a jump takes on this phone: the next room's first one is then right, and also the next evening's. */
export function rememberJumps({ jumpTimes: { short } }: WatchPlace): void {
  if (short !== undefined && short < OWN_JUMP_MAX_S) setJSON(JUMP_KEY, short);
}

const places = new Map<number, WatchPlace>();

/** By conversation key: a conversation's id, or minus the id of a space room. */
export function placeOf(key: number): WatchPlace {
  const known = places.get(key);
  if (known) return known;
  const place: WatchPlace = {
    clock: new ClockSync(),
    told: null,
    underWay: [],
    settledAt: 0,
    seen: [],
    echoes: [],
    doubtfulSince: null,
    players: 0,
    jumpTimes: { short: getJSON<number | undefined>(JUMP_KEY, undefined) },
    fetchedAt: 0,
    presenceAt: 0,
    leaving: undefined,
  };
  places.set(key, place);
  return place;
}

export const watchedPlaces = (): [number, WatchPlace][] => [...places].filter(([, { players }]) => players > 0);

/** The line is dead if nothing has been heard for so long. The long poll notices it later. */
const SILENCE_MS = 8000;

export function isCutOff(key: number): boolean {
  const { doubtfulSince } = placeOf(key);
  return realtime.isCutOff || (doubtfulSince !== null && Date.now() - doubtfulSince > SILENCE_MS);
}

/** Has the session asked for soon, whoever else brings it. */
export function doubt(key: number): void {
  placeOf(key).doubtfulSince ??= Date.now();
}

// The next account starts afresh; whoever still holds an old place changes nothing any more.
whenSignedOut(() => {
  for (const { leaving } of places.values()) clearTimeout(leaving);
  places.clear();
  // The next one must not watch with this one's subscriptions.
  clearPageCookies();
});
