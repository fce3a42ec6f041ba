import type { Message } from '@/api/records/chatMessages';
import type { ConversationKind } from '@/api/records/conversations';
import type { WatchAction, WatchQueueItem, WatchReaction, WatchSession } from '@/api/records/watch';
import { expectedPosition, isNewer } from './serverClock';

const WATCH_KINDS: ReadonlySet<string> = new Set<ConversationKind>(['direct', 'direct_x', 'group', 'group_x']);

/** Whether people of such a conversation can watch something together. */
export const watchAllowedKind = (kind: string | null | undefined): boolean => WATCH_KINDS.has(kind ?? '');

/** Equal for two sessions that play the same thing in the same way. */
export function playbackKey(session: WatchSession | null): string {
  if (!session) return '';
  const { id, provider = 'youtube', video_id, url, state, position, rate, updated_ms } = session;
  return [id, provider, video_id, url ?? '', state, position, rate, updated_ms].join('|');
}

/**
 * The session to keep when one comes in. Answers arrive in any order, so the highest version counts. An answer of the
 * same version brings news of people and queue, but its playback is no newer than ours.
 */
export function mergeSession(current: WatchSession | null, incoming: WatchSession | null): WatchSession | null {
  if (!incoming || !current || isNewer(incoming, current)) return incoming;
  if (incoming.version < current.version) return current;
  const { title, thumb, queue, site, control, host, is_host, can_control, viewers, reactions, server_ms } = incoming;
  return {
    ...current,
    ...{ title, thumb, queue, site, control, host, is_host, can_control, viewers, reactions, server_ms },
    duration: incoming.duration ?? current.duration,
  };
}

/** The session as it will be after an action at a server time. */
export function applyOptimistic(
  session: WatchSession,
  action: WatchAction,
  serverMs: number,
  countdownSeconds = 3,
): WatchSession {
  const expected = expectedPosition(session, serverMs);
  switch (action.action) {
    case 'play': {
      const startsAt = action.countdown ? serverMs + countdownSeconds * 1000 : null;
      return {
        ...session,
        state: 'playing',
        position: action.position ?? expected,
        updated_ms: startsAt ?? serverMs,
        starts_at_ms: startsAt,
      };
    }
    case 'pause':
      return { ...session, state: 'paused', position: action.position ?? expected, updated_ms: serverMs };
    case 'seek':
      return {
        ...session,
        state: session.state === 'ended' ? 'paused' : session.state,
        position: Math.max(0, action.position ?? expected),
        updated_ms: serverMs,
      };
    case 'rate':
      return { ...session, position: expected, rate: action.rate > 0 ? action.rate : 1, updated_ms: serverMs };
    case 'control':
      return { ...session, control: action.control === 'all' ? 'all' : 'host' };
    default:
      return session;
  }
}

/** Seconds that an action may have taken to the server. */
const ON_ITS_WAY_S = 5;

/**
 * Whether the server has done an action of that time whose answer got lost. Others change the session too, so only what
 * was wished tells.
 */
export function isDone(
  action: WatchAction,
  at: number,
  before: WatchSession,
  now: WatchSession | null,
  userId: number,
): boolean {
  if (now?.id !== before.id) return action.action === 'end';
  /** How many more of these items wait than before. */
  const added = (fits: (item: WatchQueueItem) => boolean) =>
    (now.queue ?? []).filter(fits).length - (before.queue ?? []).filter(fits).length;
  switch (action.action) {
    case 'end':
    case 'meta':
      return false;
    case 'next':
    case 'video':
      // The next film may be the same again.
      return added(() => true) < 0 || now.video_id !== before.video_id || now.url !== before.url;
    case 'queue_add':
      // The server has a form of its own for each address.
      return added(({ by_id }) => by_id === userId) > 0;
    case 'queue_remove':
      return added(({ url }) => url === before.queue?.[action.index]?.url) < 0;
    default: {
      // What only sets something would change nothing now.
      const again = applyOptimistic(now, action, at);
      const distance = expectedPosition(again, now.server_ms) - expectedPosition(now, now.server_ms);
      const isSame = again.state === now.state && again.rate === now.rate && again.control === now.control;
      return isSame && Math.abs(distance) < ON_ITS_WAY_S;
    }
  }
}

/** Whether the user may change the film, the queue and who controls, and end the session. */
export const canManage = (session: WatchSession | null, isAdmin: boolean | undefined): boolean =>
  session !== null && (session.is_host || isAdmin === true);

const REACTION_FRESH_MS = 6000;
const ECHO_WAIT_MS = 8000;
const SEEN_KEPT = 200;

/** A reaction of the user that floats already, and whose copy the server will send. */
export interface Echo {
  emoji: string;
  /** Server time in milliseconds. */
  at: number;
}

interface ReactionNews {
  /** To be shown now. */
  fresh: WatchReaction[];
  seen: string[];
  echoes: Echo[];
}

/** Finds out which reactions of a session are new. Each one floats once, the user's own ones at the tap. */
export function pickReactions(
  reactions: readonly WatchReaction[],
  seenBefore: readonly string[],
  echoesBefore: readonly Echo[],
  userId: number | null,
  serverMs: number,
): ReactionNews {
  const seen = new Set(seenBefore);
  const echoes = echoesBefore.filter(({ at }) => serverMs - at < ECHO_WAIT_MS);
  const fresh = reactions.filter((reaction) => {
    if (!reaction.id || seen.has(reaction.id)) return false;
    seen.add(reaction.id);
    const echo = reaction.user_id === userId ? echoes.findIndex(({ emoji }) => emoji === reaction.emoji) : -1;
    if (echo >= 0) {
      echoes.splice(echo, 1);
      return false;
    }
    return serverMs - reaction.at_ms <= REACTION_FRESH_MS;
  });
  return { fresh, seen: [...seen].slice(-SEEN_KEPT), echoes };
}

/** Whether a player that offers these rates can play at this one. */
export const supportsRate = (offered: readonly number[] | null | undefined, rate: number): boolean =>
  offered?.some((one) => Math.abs(one - rate) < 0.011) ?? false;

const CLOSED = 'Bu video başka sitelerde oynatılmaya kapalı.';
const NOT_OPENED = 'YouTube oynatıcısı bu videoyu açamadı.';
const PLAYER_ERRORS: Record<number, string> = {
  [-1]: "YouTube'a bağlanılamadı. İnternet bağlantınızı kontrol edin.",
  2: 'Video bağlantısı geçersiz.',
  5: 'Bu video bu cihazda oynatılamıyor.',
  100: 'Video bulunamadı ya da gizli.',
  101: CLOSED,
  150: CLOSED,
  152: NOT_OPENED,
  153: NOT_OPENED,
};

/** What to tell when a player reports an error; all players use the same numbers. */
export const ytErrorMessage = (code: number): string => PLAYER_ERRORS[code] ?? 'Video oynatılamadı.';

/** Where a player is now, from its last report. Times are local, in milliseconds. */
export const extrapolate = (
  position: number,
  reportedMs: number,
  nowMs: number,
  isPlaying: boolean,
  rate: number,
): number => (isPlaying ? position + (Math.max(0, nowMs - reportedMs) / 1000) * (rate || 1) : position);

export const rateLabel = (rate: number): string => (rate === 1 ? 'Normal' : `${String(rate).replace('.', ',')}×`);

/** The newest message that somebody else wrote, or 0. */
export function latestOtherId(messages: readonly Message[] | null | undefined, userId: number | null): number {
  const latest = messages?.findLast(
    ({ user_id, type, pending }) => user_id !== userId && type !== 'system' && !pending,
  );
  return latest?.id ?? 0;
}
