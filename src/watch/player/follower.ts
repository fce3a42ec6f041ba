import { AppState } from 'react-native';
import type { WatchSession } from '@/api/records/watch';
import { hasTakenSound } from '@/platform/callSound';
import { isSending } from '@/services/sendInOrder';
import { DRIFT_SEEK_S, expectedPosition, PAUSED_SEEK_S } from '../core/serverClock';
import { doubt, isCutOff, placeOf, rememberJumps, type WatchPlace } from '../core/watchPlaces';
import { controlWatch, fetchWatch, inQueueOrder } from '../core/watchRequests';
import { ytErrorMessage } from '../core/watchRules';
import { serverNow, useWatch } from '../core/watchStore';
import { PlayerTrack } from './playerTrack';
import { SecondTries } from './secondTries';
import { mediaKey, type Source, sourceOf } from './source';
import { Steering, type Thresholds } from './steering';
import { PlayerState, type PlayerTime, type SitePlayerEvents, type UserAction, type WatchPlayer } from './watchPlayer';

const PASS_MS = 1000;
/** A start that lies further ahead is a countdown. */
const COUNTDOWN_MS = 30;
const AFTER_COUNTDOWN_MS = 20;
/** A player that has not started by then needs a start without sound, or a tap. */
const START_LIMIT_MS = 2500;
const ASK_AGAIN_MS = 3000;
/** Two phones of one host ask at different moments. */
const SPREAD_MS = 1500;
/** The viewer's own jump on a web site counts from here on. Seconds. */
const USER_SEEK_S = 1.5;
const META_REST_MS = 8000;
/** Within this time a web site goes on after a pause for a commercial, and after the end of one. */
const COMMERCIAL_BEGINS_MS = 2000;
const FILM_BEGINS_MS = 4000;
/** What is no longer may be a commercial before the film. Seconds. */
const COMMERCIAL_S = 120;
/** The length of a film stays the same. Of a live channel, many players tell how long it is so far. */
const LENGTH_STAYS_MS = 15_000;
/** What has grown so often is a live channel, also when it stands still for a while. */
const GROWS_OFTEN = 3;
/**
 * What a web site tells of its video: title, length in whole seconds, and how often that has grown by a little. And the
 * title that was passed on last, and when.
 */
const NO_META = { title: '', length: 0, grown: 0, told: '', at: Number.NEGATIVE_INFINITY };
/** A provider's script, or the film itself, did not come. */
const NOT_REACHED = -1;
const NOT_LOADED = 100;

/** What is drawn over the player. */
interface PlayerCover {
  /** The player takes commands. */
  ready: boolean;
  error: string | null;
  /** The phone refuses to start without a tap. */
  blocked: boolean;
  /** The page of a web site holds no video. */
  noVideo: boolean;
  /** Whole seconds until everybody starts. */
  countdown: number | null;
}

export interface FollowerView extends PlayerCover {
  source: Source | null;
  /** Started without sound, because the phone refused to start with it. */
  silenced: boolean;
  /** The film stands still, and the server cannot be reached either. */
  waitsForLine: boolean;
}

/** What the screen around the player gets to know. Times are in seconds. */
export interface PlayerInfo extends PlayerCover {
  time: number;
  /** 0 while unknown. */
  duration: number;
  playing: boolean;
  /** It has played to its end. */
  ended: boolean;
  /** Nobody knows what the others do now. */
  cutOff: boolean;
  buffering: boolean;
  rates: readonly number[];
  muted: boolean;
}

interface FollowerOptions extends Thresholds {
  onInfo?: (info: PlayerInfo) => void;
}

/** Makes one player play what the session of a conversation says. Every step reads the session afresh. */
export class Follower implements SitePlayerEvents {
  view: FollowerView;
  private options: FollowerOptions = {};
  private media: string;
  private readonly place: WatchPlace;
  private readonly track: PlayerTrack;
  private readonly steering: Steering;
  private readonly listeners = new Set<() => void>();
  private isFollowing = false;
  private startTimer: ReturnType<typeof setTimeout> | undefined;
  /** By `performance.now()`; 0 while no start is waited for. */
  private playAskedAt = 0;
  private triedSilent = false;
  private isQuiet = false;
  /** The next film of the queue is being asked for. */
  private isAsking = false;
  /** A web site shows a commercial now. */
  private isCommercial = false;
  /** Seconds that the site's video takes: another length, another video. */
  private siteLength = 0;
  /** Runs after a pause on a web site, until it shows whose it was: also when the film goes on in another player. */
  private pauseTimer: ReturnType<typeof setTimeout> | undefined;
  private meta = { ...NO_META };
  /** Runs while the length may still change. */
  private lengthTimer: ReturnType<typeof setTimeout> | undefined;
  private readonly tries = new SecondTries(() => this.openAgain());

  constructor(private readonly conv: number) {
    const { session } = this;
    this.place = placeOf(conv);
    this.track = new PlayerTrack(this.place.jumpTimes);
    this.steering = new Steering(this.track);
    this.media = mediaKey(session);
    const source = session && sourceOf(session, this.expected(session), 1);
    this.track.begin(source?.start ?? 0, performance.now());
    this.view = {
      ...{ source, ready: false, error: null, blocked: false, silenced: false, noVideo: false, countdown: null },
      waitsForLine: false,
    };
  }

  /** Follows the session until the function it gives is called. */
  follow(): () => void {
    const revision = () => useWatch.getState().convs[this.conv]?.rev;
    let seen = revision();
    const unsubscribe = useWatch.subscribe(() => {
      if (revision() === seen) return;
      seen = revision();
      this.align();
    });
    const timer = setInterval(this.pass, PASS_MS);
    this.isFollowing = true;
    this.align();
    return () => {
      this.isFollowing = false;
      rememberJumps(this.place);
      unsubscribe();
      clearInterval(timer);
      clearTimeout(this.startTimer);
      clearTimeout(this.lengthTimer);
      this.tries.cancel();
    };
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  setOptions(options: FollowerOptions): void {
    this.options = options;
  }

  /** Plays on without sound, because the viewer talks to somebody else. */
  setQuiet(isQuiet: boolean): void {
    if (isQuiet === this.isQuiet) return;
    this.isQuiet = isQuiet;
    this.player?.mute(isQuiet || this.triedSilent);
    this.pass();
  }

  /** Spotify's player cannot be muted, so its song stands still while the viewer talks. */
  private get isSilenced(): boolean {
    return this.isQuiet && this.view.source?.provider === 'spotify';
  }

  setPlayer = (player: WatchPlayer | null): void => {
    this.steering.player = player;
  };

  private get player(): WatchPlayer | null {
    return this.view.ready ? this.steering.player : null;
  }

  /** The second of the film that the viewer sees. */
  time = (): number => this.track.at(performance.now());
  duration = (): number => this.track.duration;

  /**
   * Where its length is known, a film ends for everybody at once, whatever this player does: it may show a commercial,
   * stand still during a call, or wait for the line.
   */
  isOver = (): boolean => {
    const { session, track } = this;
    // What a web site's player tells may be the length of a commercial.
    const duration = (session?.provider !== 'web' && track.duration) || session?.duration;
    if (session?.state !== 'playing' || !duration) return this.hasEnded || session?.state === 'ended';
    return expectedPosition({ ...session, duration }, serverNow(this.conv)) >= duration;
  };

  /** This player has played to its end. */
  private get hasEnded(): boolean {
    return this.track.state === PlayerState.ended;
  }

  private get session(): WatchSession | null {
    return useWatch.getState().convs[this.conv]?.session ?? null;
  }

  private draw(changes: Partial<FollowerView>): void {
    const names = Object.keys(changes) as (keyof FollowerView)[];
    if (names.every((name) => changes[name] === this.view[name])) return;
    this.view = { ...this.view, ...changes };
    for (const listener of this.listeners) listener();
    this.report();
  }

  private report(): void {
    const { ready, error, blocked, noVideo, countdown } = this.view;
    const { duration, rates, muted, isPlaying, state } = this.track;
    this.options.onInfo?.({
      ...{ ready, error, blocked, noVideo, countdown, duration, rates, muted },
      time: this.time(),
      playing: isPlaying,
      ended: this.isOver(),
      cutOff: isCutOff(this.conv),
      buffering: state === PlayerState.buffering,
    });
  }

  onReady = (rates: number[]): void => {
    this.track.rates = rates.length ? rates : [1];
    this.draw({ ready: true, error: null });
    // Another video follows, so the site itself has paused the one before.
    this.forgetPause();
    if (this.isQuiet) this.player?.mute(true);
    this.align();
  };

  onState = (state: number): void => {
    this.track.state = state;
    if (this.hasEnded) this.pass();
    if (!this.track.isBusy) return;
    this.playAskedAt = 0;
    this.draw(this.track.isPlaying ? { blocked: false, error: null } : { blocked: false });
  };

  onTime = (time: PlayerTime): void => {
    this.track.take(this.withoutCommercial(time), performance.now());
    this.draw({ silenced: this.triedSilent && time.muted });
    // The first seconds after a change are the ones in which people compare their phones.
    if (this.steering.isSettling) this.steer();
    this.report();
  };

  onError = (code: number): void => {
    this.draw({ error: ytErrorMessage(code), blocked: false, waitsForLine: isCutOff(this.conv) });
    // It was not the sound that the phone refused, and the same player shows the next film.
    if (this.triedSilent) this.player?.mute(this.isQuiet);
    this.triedSilent = false;
    // YouTube itself says 100 of a film that is gone.
    const isYouTube = this.view.source?.provider === 'youtube';
    if (code === NOT_REACHED || (code === NOT_LOADED && !isYouTube)) this.tries.plan();
  };

  onNoVideo = (noVideo: boolean): void => this.draw({ noVideo });

  /**
   * A video that ends before the place where everybody is, is not the film. It counts as a broadcast in that place, so
   * it is played and paused, and moves nobody.
   */
  private withoutCommercial(time: PlayerTime): PlayerTime {
    const { session } = this;
    if (session?.provider !== 'web') return time;
    const place = expectedPosition(session, serverNow(this.conv));
    // Judged when it begins: the others may go on after the film's end.
    if (time.d !== this.siteLength) this.isCommercial = time.d > 0 && time.d < place - DRIFT_SEEK_S;
    this.siteLength = time.d;
    if (!this.isCommercial) return time;
    // After its end, the film is still to come.
    return { ...time, t: place, d: 0, s: time.s === PlayerState.ended ? PlayerState.buffering : time.s };
  }

  onUser = (action: UserAction, position: number): void => {
    // On a slow line our own jump ends late. It must not throw everybody else back.
    if (this.isCommercial || this.track.isJumping) return;
    if (action !== 'seek') this.forgetPause();
    if (action !== 'pause') this.share(action, position);
    // A call that begins stops the film on this phone. Nobody has paused it.
    else if (hasTakenSound()) this.align();
    else
      this.pauseTimer = setTimeout(() => {
        this.pauseTimer = undefined;
        if (!this.track.isPlaying) this.share(action, this.time());
      }, COMMERCIAL_BEGINS_MS);
  };

  private forgetPause(): void {
    clearTimeout(this.pauseTimer);
    this.pauseTimer = undefined;
  }

  /** What the viewer did on a web site happens to everybody, if the viewer may control the film. */
  private share(action: UserAction, position: number): void {
    const { session } = this;
    if (!session?.can_control) {
      this.align();
      return;
    }
    const isNews =
      action === 'seek'
        ? !this.track.isLive && Math.abs(position - expectedPosition(session, serverNow(this.conv))) > USER_SEEK_S
        : (action === 'play') !== (session.state === 'playing');
    if (isNews) void controlWatch(this.conv, action, { position });
  }

  onMeta = (title: string, duration: number): void => {
    const { session } = this;
    if (!session?.is_host || session.provider !== 'web' || this.isCommercial) return;
    const { length, grown, told, at } = this.meta;
    const more = Math.round(duration) - length;
    const now = performance.now();
    this.meta.title = title;
    if (title !== told && now - at >= META_REST_MS) {
      this.meta.at = now;
      this.tellMeta();
    }
    if (!more) return;
    clearTimeout(this.lengthTimer);
    const hasGrown = length > COMMERCIAL_S && more > 0 && more < COMMERCIAL_S;
    Object.assign(this.meta, { length: length + more, grown: hasGrown ? grown + 1 : 0 });
    // The server would end the film with the commercial before it.
    if (duration <= COMMERCIAL_S) return;
    // It may have been told the length of a longer one.
    if (session.duration) this.tellMeta(duration);
    else if (this.meta.grown < GROWS_OFTEN) this.tellLengthSoon(duration);
  };

  private tellLengthSoon(duration: number): void {
    this.lengthTimer = setTimeout(() => {
      // A live channel may grow no longer either while it is paused, or without a line.
      const standsStill = this.track.state >= PlayerState.paused || isCutOff(this.conv);
      if (standsStill || this.isCommercial) this.tellLengthSoon(duration);
      else this.tellMeta(duration);
    }, LENGTH_STAYS_MS);
  }

  private tellMeta(duration?: number): void {
    const { title } = this.meta;
    this.meta.told = title;
    void controlWatch(this.conv, 'meta', { title, duration }, { quiet: true });
  }

  /** Where the player should be. */
  private expected(session: WatchSession): number {
    const duration = this.track.duration || session.duration;
    return expectedPosition({ ...session, duration }, serverNow(this.conv));
  }

  /** Milliseconds until everybody starts; 0 when there is no countdown. */
  private countdownLeft({ state, updated_ms }: WatchSession): number {
    const left = updated_ms - serverNow(this.conv);
    return state === 'playing' && left > COUNTDOWN_MS ? left : 0;
  }

  /** Shows the seconds until everybody starts, and gives the milliseconds. */
  private countDown(session: WatchSession): number {
    const left = this.countdownLeft(session);
    clearTimeout(this.startTimer);
    if (left) this.startTimer = setTimeout(this.align, left > 1000 ? left % 1000 || 1000 : left + AFTER_COUNTDOWN_MS);
    this.draw({ countdown: left ? Math.ceil(left / 1000) : null });
    return left;
  }

  /** Playback has changed, or the player is ready for it. */
  private align = (): void => {
    const { session } = this;
    if (!session) return;
    const media = mediaKey(session);
    if (media !== this.media) {
      this.media = media;
      this.changeFilm(session);
      return;
    }
    const left = this.countDown(session);
    if (!this.player) return;
    this.steering.settle();
    const expected = this.expected(session);
    const distance = Math.abs(this.time() - expected);
    const rate = session.rate || 1;
    if (!left) this.steering.setRate(rate);

    if (session.state === 'playing' && !left) {
      const isStanding = this.isStanding(expected);
      // A song that stands still during a call tells its length only when it is sent somewhere.
      const isUnknown = this.isSilenced && !this.track.duration;
      if (isUnknown || distance > (this.options.driftSeek ?? DRIFT_SEEK_S)) this.steering.jump(expected, rate);
      if (isStanding) this.play();
    } else {
      this.playAskedAt = 0;
      if (this.track.isBusy) this.player.pause();
      if (distance > PAUSED_SEEK_S) this.steering.jump(expected, 0);
    }
  };

  private changeFilm(session: WatchSession): void {
    const now = performance.now();
    const before = this.view.source;
    const start = expectedPosition(session, serverNow(this.conv));
    const source = sourceOf(session, start, (before?.edition ?? 0) + 1);
    this.steering.settle();
    this.steering.rest();
    this.tries.cancel();
    this.playAskedAt = 0;
    // One page plays one YouTube video after the other.
    if (this.player && source.provider === 'youtube' && before?.provider === 'youtube') {
      const isPlaying = session.state === 'playing' && !this.countdownLeft(session);
      this.track.load(start, isPlaying ? session.rate || 1 : 0, now);
      this.player.load(source.videoId, start, isPlaying);
      this.draw({ error: null, noVideo: false });
      if (isPlaying) this.playAskedAt = now;
    } else {
      this.draw({ error: null });
      this.renew(source);
    }
    this.countDown(session);
  }

  /** Shows the film in a new player. */
  private renew(source: Source): void {
    this.track.begin(source.start, performance.now());
    this.triedSilent = false;
    this.forgetPause();
    clearTimeout(this.lengthTimer);
    this.meta = { ...NO_META };
    this.draw({ source, ready: false, noVideo: false });
  }

  /** What has failed is told until the new player is ready. */
  private openAgain(): void {
    const { session } = this;
    const { source } = this.view;
    if (session && source) this.renew(sourceOf(session, this.expected(session), source.edition + 1));
  }

  /** The player does not play, though it should. */
  private isStanding(expected: number): boolean {
    const { isBusy, duration } = this.track;
    // A film that is over would begin anew.
    const isOver = duration > 0 && (this.hasEnded ? this.isEnd(expected) : expected >= duration);
    return !isBusy && !this.pauseTimer && !this.isSilenced && !isOver;
  }

  private isEnd = (position: number): boolean => position > this.track.duration - DRIFT_SEEK_S;

  private play(): void {
    this.player?.play();
    this.playAskedAt ||= performance.now();
  }

  /** Looks once a second whether the player does what it should. */
  private pass = (): void => {
    const { session, track } = this;
    const { ready, error } = this.view;
    const isLoading = !ready || track.state === PlayerState.buffering;
    if (isLoading && !error) doubt(this.conv);
    this.draw({ waitsForLine: (isLoading || error !== null) && isCutOff(this.conv) });
    if (!session || this.countdownLeft(session)) return;
    if (session.is_host && session.queue?.length && !this.isAsking && this.isOver()) void this.askForNext(session);
    if (!this.player) return;

    if (session.state === 'playing' && !this.isSilenced) {
      // What has failed is not started again and again. During a call the app runs on when it is left, but the phone
      // stops a film that nobody sees.
      if (!track.isBusy && (error || AppState.currentState === 'background')) {
        this.playAskedAt = 0;
        return;
      }
      if (!track.isBusy && this.playAskedAt && performance.now() - this.playAskedAt > START_LIMIT_MS) {
        this.startSilently();
        return;
      }
      const expected = this.expected(session);
      if (!this.hasEnded && this.isStanding(expected)) this.play();
      // A clock that somebody set has led it to the end.
      if (this.hasEnded && track.duration > 0 && !this.isEnd(expected)) this.align();
    } else if (track.isPlaying) {
      this.player.pause();
    }
    this.steer();
  };

  /** Brings the player closer to its place, if its position can be judged now. */
  private steer(): void {
    const { session, track } = this;
    if (!session || !this.player || this.countdownLeft(session)) return;
    const isSteady = session.state === 'playing' ? track.isPlaying : track.state !== PlayerState.buffering;
    if (isSteady) this.steering.correct(session, this.expected(session), this.options);
  }

  /** The phone may refuse to start with sound. If it refuses without it too, the viewer has to tap. */
  private startSilently(): void {
    if (this.triedSilent) {
      this.draw({ blocked: true });
      return;
    }
    this.triedSilent = true;
    this.playAskedAt = performance.now();
    this.player?.mute(true);
    this.player?.play();
  }

  /** The viewer has tapped, so the phone lets the player start with sound. */
  unblock = (): void => {
    this.triedSilent = false;
    this.playAskedAt = performance.now();
    this.draw({ blocked: false, silenced: false });
    this.player?.mute(this.isQuiet);
    if (this.session?.state === 'playing') this.player?.play();
  };

  /** Another phone of the host sees the same end, and an answer may get lost: a second "next" would skip a film. */
  private async askForNext({ provider, updated_ms }: WatchSession): Promise<void> {
    this.isAsking = true;
    // An album may go on with its next song, on this phone or a slower one.
    const mayGoOn = provider === 'web' || this.track.isLive;
    await wait(SPREAD_MS * Math.random() + (mayGoOn ? FILM_BEGINS_MS : 0));
    const session = this.isFollowing ? await fetchWatch(this.conv).catch(() => null) : null;
    // The answer also sets the clock right, which somebody may have put forward.
    const isDue = session?.updated_ms === updated_ms && Boolean(session.queue?.length) && this.isOver();
    // What the host has chosen meanwhile may still wait for the line.
    if (isDue && !isSending(`watch:${this.conv}`)) {
      // Whoever taps "next" meanwhile waits in the same line, and then sees that it is done.
      await inQueueOrder(this.conv, () => controlWatch(this.conv, 'next', undefined, { quiet: true }));
      // The same film may come again, and a player takes its time to begin.
      await wait(ASK_AGAIN_MS);
    }
    this.isAsking = false;
  }
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
