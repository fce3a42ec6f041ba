import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { errorMessage } from '@/api/errors';
import { downsampleLevels, meterToLevel, WAVE_MIN } from '@/api/voiceWaveform';
import type { RecordedAudio, VoiceRecorder } from '@/platform/audio';
import { useIsInFront } from '@/services/screenInFront';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';
import { dropRecording, Microphone, SHORTEST_MS } from './microphone';

/** The longest recording, in seconds. */
export const VOICE_MAX_S = 120;

const LONGEST_REPORTED_MS = 122_000;
const SAMPLE_MS = 120;

export interface VoiceRecording {
  uri: string;
  mime: string;
  duration_ms: number;
  /** Levels from 0 to 255; absent when nothing was to be heard. */
  waveform?: number[];
}

/** What a composer shows while it records. */
interface LiveRecording {
  recording: boolean;
  /** It has ended while the user did something else, and waits to be sent or thrown away. */
  held: boolean;
  /** Recorded so far. */
  ms: number;
  /** The newest levels, oldest first. */
  recent: readonly number[];
}

/** What composers want differently. */
export interface VoiceRecorderOptions {
  /** Levels in `recent`. */
  recentLevels?: number;
  /** Most levels handed over with a recording. */
  sentLevels?: number;
  /** Tells how to record, after a recording that was too short. */
  shortHint?: string;
}

const DEFAULTS: Required<VoiceRecorderOptions> = {
  recentLevels: 24,
  sentLevels: 48,
  shortHint: 'Mikrofona dokunup konuş, bitince gönder.',
};

type AutoStopListener = (result: VoiceRecording | null) => void;

const IDLE: LiveRecording = { recording: false, held: false, ms: 0, recent: [] };

/** A voice message while it is recorded, with its levels. */
class RecordingSession {
  private readonly microphone = new Microphone();
  private recorder: VoiceRecorder | null = null;
  /** The file of a recording that has ended, and is not sent yet. */
  private held: Promise<RecordedAudio | null> | null = null;
  private levels: number[] = [];
  private elapsed = 0;
  private sampling: ReturnType<typeof setInterval> | undefined;
  private limit: ReturnType<typeof setTimeout> | undefined;
  private autoStopListener: AutoStopListener | null = null;

  constructor(
    private readonly show: (live: LiveRecording) => void,
    private readonly options: Required<VoiceRecorderOptions>,
  ) {}

  start = async (): Promise<boolean> => {
    const recorder = await this.microphone.open();
    if (recorder) this.begin(recorder);
    return recorder !== null;
  };

  /** Keeps the recording, or discards it. */
  stop = async (send: boolean): Promise<VoiceRecording | null> => {
    const { recorder, held, levels, elapsed } = this;
    if (!recorder) return null;
    this.clear();
    this.show(IDLE);
    let file: RecordedAudio | null = null;
    let failure = 'Kaydedilen dosya okunamadı.';
    try {
      file = await (held ?? this.microphone.close());
    } catch (error) {
      failure = errorMessage(error);
    }

    const duration = Math.max(elapsed, file?.durationMs ?? 0);
    if (!send || !file || duration < SHORTEST_MS) {
      playChatSound('record_cancel');
      void dropRecording(file?.uri);
      // Phones write no file for the shortest recordings.
      if (send && duration < SHORTEST_MS) toast.info('Çok kısa', this.options.shortHint);
      else if (send) toast.error('Kayıt gönderilemedi', failure);
      return null;
    }
    playChatSound('record_stop');
    const isHeard = levels.length >= WAVE_MIN && levels.some((level) => level > 0);
    return {
      uri: file.uri,
      mime: file.mime,
      duration_ms: Math.min(duration, LONGEST_REPORTED_MS),
      ...(isHeard && { waveform: downsampleLevels(levels, this.options.sentLevels) }),
    };
  };

  /** Ends the recording, because the user does something else. What was said can still be sent. */
  hold = (): void => {
    if (!this.recorder || this.held) return;
    this.stopTimers();
    this.held = this.microphone.close();
    // Told when the user wants to send it.
    this.held.catch(() => {});
    this.show({ recording: true, held: true, ms: this.elapsed, recent: [] });
  };

  /** Names who gets the recording when the time limit ends it. */
  onAutoStop = (listener: AutoStopListener): void => {
    this.autoStopListener = listener;
  };

  /** The screen goes away: nothing is kept, and nobody is told. */
  abandon = (): void => {
    this.held?.then((file) => dropRecording(file?.uri)).catch(() => {});
    this.clear();
    void this.microphone.discard();
  };

  private begin(recorder: VoiceRecorder): void {
    this.recorder = recorder;
    this.levels = [];
    this.elapsed = 0;
    this.show({ ...IDLE, recording: true });
    this.sampling = setInterval(this.sample, SAMPLE_MS);
    this.limit = setTimeout(this.stopAtLimit, VOICE_MAX_S * 1000);
    playChatSound('record_start');
  }

  private sample = (): void => {
    try {
      if (!this.recorder?.isRecording()) return;
      this.elapsed = this.recorder.durationMs();
      const decibels = this.recorder.level();
      if (decibels !== null) this.levels.push(meterToLevel(decibels));
    } catch {
      // One reading less.
      return;
    }
    this.show({
      recording: true,
      held: false,
      ms: this.elapsed,
      recent: this.levels.slice(-this.options.recentLevels),
    });
  };

  private stopAtLimit = async (): Promise<void> => {
    const listener = this.autoStopListener;
    const result = await this.stop(true);
    listener?.(result);
  };

  private stopTimers(): void {
    clearInterval(this.sampling);
    clearTimeout(this.limit);
  }

  private clear(): void {
    this.stopTimers();
    this.recorder = null;
    this.held = null;
    this.autoStopListener = null;
  }
}

/** Records voice messages for a composer. The options of its first drawing hold. */
export function useVoiceRecorder(options?: VoiceRecorderOptions) {
  const [live, setLive] = useState(IDLE);
  const [session] = useState(() => new RecordingSession(setLive, { ...DEFAULTS, ...options }));
  useEffect(() => session.abandon, [session]);
  // Nobody wants to send what they say in a call.
  const isInFront = useIsInFront(String(live.recording));
  useEffect(() => (isInFront ? undefined : session.hold()), [isInFront, session]);
  useEffect(() => {
    const changes = AppState.addEventListener('change', (state) => {
      if (state === 'background') session.hold();
    });
    return () => changes.remove();
  }, [session]);
  return { ...live, start: session.start, stop: session.stop, onAutoStop: session.onAutoStop };
}
