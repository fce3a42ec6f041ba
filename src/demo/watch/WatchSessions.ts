/*
 * Keeps the demo's watch sessions in memory, in a map under the key of their conversation or room.
 * A session begins in start, is then changed in place by control, react and presence, and leaves
 * the map with the action 'end'. Sessions that go out to a caller pass through stamp, which drops
 * old reactions and adds the current time. The clock and the callback for changes come from
 * whoever creates the object.
 */
import { WatchConflictError } from '@/api/errors';
import type { WatchAction, WatchAnswer, WatchControl, WatchSession } from '@/api/records/watch';
import { parseYouTube, youTubeThumb } from '@/chat/engine/messages/youTubeLinks';
import { copied, invalid, isoTime, notFound } from '../answering';
import { CHEF } from '../personas';
import { controlPlayback, freshReactions, newReaction } from './playback';

/** How soon somebody joins the user. */
const COMPANY_AFTER_MS = 4000;

/** The media of a link, at the place where the link begins. */
function mediaOf(link: string, field?: string) {
  // A link that cannot be parsed stops the caller here, before any session is touched. `field`
  // travels with the error: start names its url input, control names none.
  const video = parseYouTube(link);
  if (!video) throw invalid('Şimdilik yalnızca YouTube bağlantıları destekleniyor.', field);
  return {
    provider: 'youtube',
    video_id: video.id,
    title: 'YouTube videosu',
    thumb: youTubeThumb(video.id),
    duration: null,
    state: 'paused',
    position: video.start,
  } as const;
}

/** What the user watches with others: one session at most for each conversation or room of a space. */
export class WatchSessions {
  private readonly sessions = new Map<number, WatchSession>();
  private nextId = 1;

  constructor(
    private readonly onChange: () => void,
    private readonly now: () => number,
  ) {}

  watch(key: number): WatchAnswer {
    return { watch: this.forRealtime(key), server_ms: this.now() };
  }

  /** The session as the long poll tells about it. */
  forRealtime(key: number): WatchSession | null {
    const session = this.sessions.get(key);
    return session ? this.stamp(session) : null;
  }

  /** Players count on from `updated_ms`, so reading leaves the position where it is. */
  private stamp(session: WatchSession): WatchSession {
    const now = this.now();
    // The shortened list is stored too, so reactions do not pile up. With now at 20,000 a reaction
    // from 10,000 is dropped and one from 10,001 stays.
    session.reactions = freshReactions(session.reactions, now);
    return copied({ ...session, server_ms: now });
  }

  start(key: number, link: string, host: WatchSession['host'], control: WatchControl = 'host'): WatchSession {
    const media = mediaOf(link, 'url');
    const running = this.forRealtime(key);
    // The error carries the running session, already stamped, so the caller can go on with that
    // one.
    if (running) throw new WatchConflictError('Bu sohbette zaten bir Birlikte İzle oturumu var.', running);
    const now = this.now();
    const session: WatchSession = {
      id: this.nextId,
      version: 1,
      conversation_id: key,
      status: 'active',
      ...media,
      rate: 1,
      updated_ms: now,
      server_ms: now,
      control,
      host,
      is_host: true,
      can_control: true,
      viewers: [{ ...host, avatar: null }],
      reactions: [],
      started_at: isoTime(now),
    };
    this.nextId += 1;
    this.sessions.set(key, session);
    setTimeout(() => this.bringCompany(key, session), COMPANY_AFTER_MS);
    return this.stamp(session);
  }

  private bringCompany(key: number, session: WatchSession): void {
    // Within the four seconds the session may have ended, and another may have begun under the
    // same key. Comparing the object rather than the key keeps the guest out of that newer one,
    // which has its own timer. This relies on changes being made in place.
    if (this.sessions.get(key) !== session) return;
    session.viewers.push({ id: CHEF.id, name: CHEF.name, avatar: null });
    session.reactions.push(newReaction(CHEF.id, '😂', this.now()));
    session.version += 1;
    // This runs from a timer, outside any operation, so it has to report the change itself.
    this.onChange();
  }

  private running(key: number): WatchSession {
    const session = this.sessions.get(key);
    if (!session) throw notFound('Birlikte İzle oturumu bitti.');
    return session;
  }

  control(key: number, action: WatchAction): WatchSession | null {
    const session = this.running(key);
    if (action.action === 'end') {
      this.sessions.delete(key);
      return null;
    }
    // Parsed before anything changes, so a refused link leaves position and version as they were.
    const media = action.action === 'video' ? mediaOf(action.url ?? '') : null;
    // The time played so far is counted with the old state and rate before the action applies:
    // playing from 10 at rate 2, a pause without a position five seconds later stops at 20.
    controlPlayback(session, action, this.now());
    // Does nothing for actions other than 'video', where media is null. A new video replaces the
    // position just counted with the start of its own link, and waits paused.
    Object.assign(session, media);
    session.version += 1;
    return this.stamp(session);
  }

  presence(key: number, leave: boolean): WatchSession | null {
    const session = this.sessions.get(key);
    // Only the host's entry goes; the session runs on for whoever is left, and even with nobody.
    if (session && leave) session.viewers = session.viewers.filter(({ id }) => id !== session.host.id);
    return this.forRealtime(key);
  }

  react(key: number, userId: number, emoji: string): void {
    const session = this.running(key);
    session.reactions.push(newReaction(userId, emoji, this.now()));
    session.version += 1;
  }
}
