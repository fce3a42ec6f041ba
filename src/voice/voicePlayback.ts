import { AppState } from 'react-native';
import { create } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { errorMessage } from '@/api/errors';
import { type AudioState, createPlayer, type SoundPlayer } from '@/platform/audio';
import { pageAddress } from '@/platform/files';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';

/** A message paused this close to its end starts again, in seconds. */
const RESTART_MARGIN_S = 0.2;
const RATES = [1, 1.5, 2];

interface NowPlaying {
  key: string | null;
  set(key: string | null): void;
}

/** The one voice message that plays in the whole app. */
export const useVoiceNowPlaying = create<NowPlaying>()((set) => ({ key: null, set: (key) => set({ key }) }));

/** Whoever was to be heard last, while their message is being fetched: another one may have overtaken it. */
let wanted: VoicePlayback | null = null;

export function pauseVoice(): void {
  wanted = null;
  useVoiceNowPlaying.getState().set(null);
}

export interface PlaybackState {
  loading: boolean;
  playing: boolean;
  /** Seconds. */
  position: number;
  duration: number;
  rate: number;
}

const ignore = () => {};

/** Plays one voice message. Its sound is loaded at the first play and kept until `close`. */
export class VoicePlayback {
  readonly store;
  private player: SoundPlayer | null = null;
  /** Its key while it plays, or null. */
  private activeKey: string | null = null;
  private unsubscribe = ignore;
  /** Incremented by `close`, so that a late download does not start to play. */
  private visit = 0;

  constructor(private readonly knownDuration: number) {
    this.store = createStore<PlaybackState>(() => ({
      loading: false,
      playing: false,
      position: 0,
      duration: knownDuration,
      rate: 1,
    }));
  }

  async toggle(key: string, findFile: () => Promise<string>): Promise<void> {
    const { loading, playing, position, duration } = this.store.getState();
    if (loading) {
      wanted = this;
      return;
    }
    if (!this.player) return this.open(key, findFile);
    if (playing) {
      this.rest();
      useVoiceNowPlaying.getState().set(null);
      return;
    }
    if (duration > 0 && position >= duration - RESTART_MARGIN_S) await this.moveTo(0);
    this.play(key);
  }

  /** Moves to a part of the message, from 0 to 1. */
  seek(fraction: number): void {
    const { duration } = this.store.getState();
    if (this.player && duration > 0) this.moveTo(Math.min(1, Math.max(0, fraction)) * duration);
  }

  nextRate(): void {
    const rate = RATES[(RATES.indexOf(this.store.getState().rate) + 1) % RATES.length]!;
    this.store.setState({ rate });
    try {
      this.player?.setRate(rate);
    } catch {
      // The speed stays as it was.
    }
  }

  close(): void {
    this.visit += 1;
    this.unsubscribe();
    this.unsubscribe = ignore;
    if (this.activeKey) this.player?.pause();
    this.activeKey = null;
    this.player?.release();
    this.player = null;
    this.store.setState({ loading: false, playing: false });
  }

  private async open(key: string, findFile: () => Promise<string>): Promise<void> {
    const { visit } = this;
    wanted = this;
    this.store.setState({ loading: true });
    try {
      const file = await findFile();
      if (visit !== this.visit || wanted !== this || AppState.currentState === 'background') return;
      const player = createPlayer({ uri: pageAddress(file) });
      const stopListening = player.subscribe(this.follow);
      const stopWatching = useVoiceNowPlaying.subscribe((now) => {
        if (this.activeKey && now.key !== this.activeKey) this.rest();
      });
      // The phone would play on by itself whenever the app comes back, perhaps the next morning and among others.
      const changes = AppState.addEventListener('change', (state) => {
        if (state === 'background' && this.activeKey) pauseVoice();
      });
      this.player = player;
      this.unsubscribe = () => {
        stopListening();
        stopWatching();
        changes.remove();
      };
      this.play(key);
    } catch (error) {
      if (visit !== this.visit) return;
      this.close();
      toast.error('Sesli mesaj açılamadı', errorMessage(error));
    } finally {
      if (visit === this.visit) this.store.setState({ loading: false });
    }
  }

  private play(key: string): void {
    if (!this.player) return;
    playChatSound('voice_play');
    this.activeKey = key;
    wanted = null;
    useVoiceNowPlaying.getState().set(key);
    this.player.play();
    this.store.setState({ playing: true });
  }

  private rest(): void {
    this.activeKey = null;
    this.player?.pause();
    this.store.setState({ playing: false });
  }

  private async moveTo(position: number): Promise<void> {
    this.store.setState({ position });
    try {
      await this.player?.seek(position * 1000);
    } catch {
      // The player reports its real position.
    }
  }

  private follow = ({ playing, positionMs, durationMs, finished }: AudioState): void => {
    if (finished || (durationMs > 0 && positionMs >= durationMs)) {
      // The end is reported more than once.
      if (this.activeKey) this.finish();
      return;
    }
    this.store.setState({
      playing,
      position: positionMs / 1000,
      ...(durationMs > 0 && !this.knownDuration && { duration: durationMs / 1000 }),
    });
  };

  private finish(): void {
    this.rest();
    this.moveTo(0);
    useVoiceNowPlaying.getState().set(null);
    playChatSound('voice_finish');
  }
}
