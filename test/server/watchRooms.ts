/*
 * Holds the shared viewing sessions in memory, under one key for each conversation or room, and
 * gives each person their own view of them. An action finds its session, passes the check of
 * rights, changes the stored state and then raises the version, which also wakes the phones
 * waiting on a conversation. No timer runs: a position is stored with the moment and rate it holds
 * for, and settled works out what time has done whenever a session is looked up. The history of
 * played films is kept apart and outlives the session.
 */
import type { WatchConfig } from '@/api/records/chat';
import type { RoomView } from '@/api/records/spaces';
import type {
  WatchAction,
  WatchControl,
  WatchHistoryItem,
  WatchProvider,
  WatchQueueItem,
  WatchSession,
} from '@/api/records/watch';
import { controlPlayback, freshReactions, newReaction } from '@/demo/watch/playback';
import { parseMedia, shortHash } from '@/watch/sources/mediaLinks';
import { Refusal } from './core.ts';
import { iso } from './views.ts';
import type { Account, World } from './world.ts';

/** Where people watch together, and what the asking one is there. */
export interface WatchPlace {
  account: Account;
  /** A conversation's id, or minus the id of a space's room. */
  key: number;
  /**
   * Decided by the caller. Nothing here compares it with the conversation or room.
   */
  admin: boolean;
}

/** What phones learn of how watching works here. */
export const WATCH_CONFIG = {
  enabled: true,
  heartbeat_seconds: 20,
  viewer_ttl_seconds: 60,
  countdown_seconds: 3,
  queue_max: 20,
} satisfies WatchConfig;

/**
 * Leaves out what depends on who asks or when; view adds those fields for each answer. The seen
 * map stays on the server and is turned into viewers.
 */
type Stored = Omit<WatchSession, 'is_host' | 'can_control' | 'server_ms' | 'viewers'> & {
  queue: WatchQueueItem[];
  /** When each viewer was last heard of. */
  seen: Map<number, number>;
};

interface Media extends WatchHistoryItem {
  provider: WatchProvider;
  video_id: string;
  /** Where the link begins, in seconds. */
  start: number;
}

/** A film of the test's own server, which no real link leads to. */
function filmNearby(link: string): Media | null {
  // The link must end in .mp4 or .webm, so one with a query after the name does not match. The
  // title is the decoded last part of the path: 'my%20film.mp4' becomes 'my film.mp4'.
  const { url, name } =
    /^(?<url>http:\/\/(?:127\.0\.0\.1|localhost):\d+\/.*?(?<name>[^/]+\.(?:mp4|webm)))$/.exec(link)?.groups ?? {};
  if (!url || !name) return null;
  return {
    url,
    title: decodeURIComponent(name),
    thumb: null,
    site: null,
    provider: 'file',
    video_id: shortHash(url),
    start: 0,
  };
}

/**
 * The link comes from a request and may be of another type, which is treated like an empty text.
 * Known links are tried first, then the local film, and what is left is refused with 422. Since it
 * throws before its callers store anything, a bad link leaves the session as it was.
 */
function mediaOf(link: unknown): Media {
  const typed = typeof link === 'string' ? link : '';
  const known = parseMedia(typed);
  if (known) {
    const { id, label, ...media } = known;
    return { ...media, video_id: id, title: label };
  }
  const film = filmNearby(typed);
  if (film) return film;
  const message = 'Bu bağlantı izlenemez.';
  throw new Refusal(422, message, 'validation_failed', { url: [message] });
}

/** What people watch together: one session at most for each conversation or room. */
export class WatchRooms {
  private readonly sessions = new Map<number, Stored>();
  /**
   * Newest first and at most 20 for each key. Ending a session does not clear it.
   */
  private readonly played = new Map<number, WatchHistoryItem[]>();
  private readonly world: World;
  readonly now: () => number;

  constructor(world: World, now = () => Date.now()) {
    this.world = world;
    this.now = now;
  }

  /** The session as one person sees it. */
  view({ account, key }: WatchPlace): WatchSession | null {
    const session = this.settled(key);
    if (!session) return null;
    // Takes the map out of the answer. The copy is shallow, so the queue in it is still the stored
    // array and must not be changed by whoever receives it.
    const { seen, ...shared } = session;
    const isHost = session.host.id === account.id;
    const now = this.now();
    // The can_control flag speaks of playing, pausing, seeking and rate, as in checkRight. Being
    // an admin does not set it, although admins may do other things.
    return {
      ...shared,
      server_ms: now,
      reactions: freshReactions(session.reactions, now),
      viewers: [...seen.keys()].map((id) => {
        const { name, avatar } = this.world.account(id);
        return { id, name, avatar };
      }),
      is_host: isHost,
      can_control: isHost || session.control === 'all',
    };
  }

  /** What a room or a list says about it. */
  inBrief(key: number): NonNullable<RoomView['watch']> | null {
    const session = this.settled(key);
    return session && { title: session.title, provider: session.provider, viewers: session.seen.size };
  }

  /** Time lets silent viewers go, and ends what has played to its end. */
  private settled(key: number): Stored | null {
    const session = this.sessions.get(key);
    if (!session) return null;
    const now = this.now();
    // Exactly 60 seconds of silence is still allowed. Deleting from a Map while walking through it
    // is permitted in JavaScript.
    for (const [id, at] of session.seen) if (now - at > WATCH_CONFIG.viewer_ttl_seconds * 1000) session.seen.delete(id);
    const { state, duration, position, rate, updated_ms, queue } = session;
    // Position 40, 61 seconds at rate 2 and a duration of 60 give 162, which is over. During a
    // countdown updated_ms lies ahead, so the elapsed time is negative and counts against the end.
    // An unknown duration never ends.
    const isOver = duration && position + ((now - updated_ms) / 1000) * rate >= duration;
    // With films waiting, the state is left for a 'next' to change. The version is raised here
    // without tell, so a mere look wakes nobody, and the new state 'ended' keeps this from
    // happening twice.
    if (state === 'playing' && isOver && !queue.length)
      Object.assign(session, { state: 'ended', position: duration, updated_ms: now, version: session.version + 1 });
    return session;
  }

  private running({ key }: WatchPlace): Stored {
    const session = this.settled(key);
    if (!session) throw new Refusal(404, 'Birlikte İzle oturumu bitti.', 'not_found');
    return session;
  }

  /**
   * Belongs after the change, so that a woken phone finds the new state under the new version.
   */
  private changed(session: Stored): void {
    session.version += 1;
    this.tell(session.conversation_id);
  }

  /** Waiting phones hear of a conversation; those in a room ask by themselves. */
  private tell(key: number): void {
    // A room's key is negative and finds no conversation, so nothing is touched for it.
    const conversation = this.world.conversations.get(key);
    if (conversation) this.world.touch(conversation);
  }

  private load(session: Stored, { url, start, ...media }: Media, state: 'playing' | 'paused'): void {
    // The duration must go, or the old film's length could end the new one. A countdown still
    // running is dropped, while the rate stays as people had set it.
    Object.assign(session, { ...media, duration: null, state, position: start, starts_at_ms: null });
    // YouTube sessions go by their video_id; the link itself is kept for the history below.
    session.url = media.provider === 'youtube' ? null : url;
    session.updated_ms = this.now();
    const known = this.played.get(session.conversation_id) ?? [];
    const { title, thumb, provider, site } = media;
    const item = { url, title, thumb, provider, site };
    // A film played again moves to the front instead of appearing twice: loading B into [A, B]
    // gives [B, A].
    this.played.set(session.conversation_id, [item, ...known.filter((one) => one.url !== url)].slice(0, 20));
  }

  start(place: WatchPlace, link: unknown, control: WatchControl): WatchSession | null {
    const media = mediaOf(link);
    const { key, account } = place;
    // An ended session still counts, since only the 'end' action removes it.
    if (this.sessions.has(key)) throw new Refusal(409, 'Bu sohbette zaten bir Birlikte İzle oturumu var.', 'conflict');
    const now = this.now();
    // The empty title and video_id are filled by load, and changed lifts the version from 0 to 1
    // before anybody sees it.
    const session: Stored = {
      id: this.world.nextId(),
      version: 0,
      conversation_id: key,
      status: 'active',
      video_id: '',
      title: '',
      state: 'paused',
      position: 0,
      rate: 1,
      updated_ms: now,
      control,
      host: { id: account.id, name: account.name },
      reactions: [],
      started_at: iso(now),
      queue: [],
      seen: new Map([[account.id, now]]),
    };
    this.sessions.set(key, session);
    this.load(session, media, 'paused');
    this.changed(session);
    return this.view(place);
  }

  control(place: WatchPlace, action: WatchAction): WatchSession | null {
    const session = this.running(place);
    this.checkRight(place, session, action);
    switch (action.action) {
      case 'end':
        this.sessions.delete(place.key);
        // No version is left to raise once the session is gone, so waiting phones are told
        // directly.
        this.tell(place.key);
        return null;
      case 'video':
        this.load(session, mediaOf(action.url), 'paused');
        break;
      case 'next':
        this.next(session);
        break;
      case 'queue_add':
        this.enqueue(session, place.account, action.url);
        break;
      case 'queue_remove':
        session.queue.splice(action.index, 1);
        break;
      case 'meta':
        if (session.provider === 'web' && action.title) session.title = action.title;
        // A missing, zero or negative duration is ignored and the known one kept.
        if (action.duration && action.duration > 0) session.duration = action.duration;
        break;
      default:
        controlPlayback(session, action, this.now(), WATCH_CONFIG.countdown_seconds * 1000);
    }
    this.changed(session);
    return this.view(place);
  }

  private next(session: Stored): void {
    const item = session.queue.shift();
    if (item) {
      // The queue holds the link without video_id or start, so it is read again here. The film
      // begins playing at once, unlike one set by 'video', which waits paused.
      this.load(session, mediaOf(item.url), 'playing');
      return;
    }
    // Pausing first fixes the position at this moment; the state it sets is then replaced by
    // 'ended'.
    controlPlayback(session, { action: 'pause' }, this.now());
    session.state = 'ended';
  }

  private enqueue(session: Stored, { id, name }: Account, link: string): void {
    // The twentieth film still fits, and the next one is refused until a place is free.
    if (session.queue.length >= WATCH_CONFIG.queue_max) throw new Refusal(422, 'Sıra dolu.', 'validation_failed');
    const { url, title, thumb, provider, site } = mediaOf(link);
    session.queue.push({ url, title, thumb, provider, site, by: name, by_id: id });
  }

  /** Playing is for the host or for everybody, the rest for the host and the conversation's admins. */
  private checkRight(place: WatchPlace, session: Stored, action: WatchAction): void {
    const isHost = session.host.id === place.account.id;
    const isManager = isHost || place.admin;
    const allowed = () => {
      switch (action.action) {
        case 'play':
        case 'pause':
        case 'seek':
        case 'rate':
          return isHost || session.control === 'all';
        case 'queue_add':
          return true;
        case 'queue_remove':
          // An index beyond the queue finds no owner, so a plain member is refused there, too.
          return isManager || session.queue[action.index]?.by_id === place.account.id;
        case 'meta':
          return isHost;
        default:
          return isManager;
      }
    };
    if (!allowed()) throw new Refusal(403, 'Bunu yalnızca oturumu yönetenler yapabilir.', 'forbidden');
  }

  presence(place: WatchPlace, leaves: boolean): WatchSession | null {
    const session = this.settled(place.key);
    if (!session) return null;
    const { id } = place.account;
    const wasHere = session.seen.has(id);
    if (leaves) session.seen.delete(id);
    else session.seen.set(id, this.now());
    // True in two of four cases: a newcomer arrives (false, false) or a viewer leaves (true,
    // true). A repeated heartbeat or the leaving of somebody absent renews or removes nothing
    // others need to hear of, so the version stays.
    if (wasHere === leaves) this.changed(session);
    return this.view(place);
  }

  react(place: WatchPlace, emoji: string): void {
    const session = this.running(place);
    const now = this.now();
    // Filters on writing as well as in view, so that old reactions don't pile up in the stored
    // session.
    session.reactions = freshReactions([...session.reactions, newReaction(place.account.id, emoji, now)], now);
    this.changed(session);
  }

  /**
   * As an arrow property it keeps its this when handed on as a bare function.
   */
  history = (key: number): WatchHistoryItem[] => this.played.get(key) ?? [];
}
