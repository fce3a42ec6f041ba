import { useEffect, useState } from 'react';
import { errorMessage } from '@/api/errors';
import { downsampleLevels, meterToLevel, WAVE_MIN } from '@/api/voiceWaveform';
import { within } from '@/api/within';
import { askMicrophone, type RecordedAudio, startRecording, type VoiceRecorder } from '@/platform/audio';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';

/** The longest recording, in seconds. */
export const VOICE_MAX_S = 120;

const SHORTEST_MS = 800;
const LONGEST_REPORTED_MS = 122_000;
const SAMPLE_MS = 120;
const STOP_LIMIT_MS = 3000;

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

const IDLE: LiveRecording = { recording: false, ms: 0, recent: [] };
const ignore = () => {};

const finish = (recorder: VoiceRecorder): Promise<RecordedAudio | null> =>
  within(STOP_LIMIT_MS, recorder.stop(), 'Mikrofonla bağlantı koptu.').finally(recorder.release);

/** One recording at a time, from the microphone's permission to the finished file. */
class RecordingSession {
  private phase: 'idle' | 'starting' | 'recording' = 'idle';
  private recorder: VoiceRecorder | null = null;
  private levels: number[] = [];
  private elapsed = 0;
  private sampling: ReturnType<typeof setInterval> | undefined;
  private limit: ReturnType<typeof setTimeout> | undefined;
  private autoStopListener: AutoStopListener | null = null;
  /** The last recorder sets the audio mode back when it closes, which must not reach into the next recording. */
  private closing: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly show: (live: LiveRecording) => void,
    private readonly options: Required<VoiceRecorderOptions>,
  ) {}

  start = async (): Promise<boolean> => {
    if (this.phase !== 'idle') return false;
    this.phase = 'starting';
    try {
      await this.closing;
      if (!(await askMicrophone())) {
        this.phase = 'idle';
        toast.error('Mikrofon izni gerekli', 'Ayarlar → Uygulamalar → Mirelo → İzinler');
        return false;
      }
      const recorder = await startRecording();
      if (!this.isStarting()) {
        // The screen went away meanwhile.
        finish(recorder).catch(ignore);
        return false;
      }
      this.begin(recorder);
      return true;
    } catch (error) {
      this.phase = 'idle';
      toast.error('Kayıt başlatılamadı', errorMessage(error));
      return false;
    }
  };

  /** Keeps the recording, or discards it. */
  stop = async (send: boolean): Promise<VoiceRecording | null> => {
    const { recorder, levels, elapsed } = this;
    if (!recorder) return null;
    this.clear();
    this.show(IDLE);
    const closed = finish(recorder);
    this.closing = closed.catch(ignore);
    let file: RecordedAudio | null = null;
    let failure = 'Kaydedilen dosya okunamadı.';
    try {
      file = await closed;
    } catch (error) {
      failure = errorMessage(error);
    }

    const duration = Math.max(elapsed, file?.durationMs ?? 0);
    if (!send || !file || duration < SHORTEST_MS) {
      playChatSound('record_cancel');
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

  /** Names who gets the recording when the time limit ends it. */
  onAutoStop = (listener: AutoStopListener): void => {
    this.autoStopListener = listener;
  };

  /** The screen goes away: nothing is kept, and nobody is told. */
  abandon = (): void => {
    const { recorder } = this;
    this.clear();
    if (recorder) finish(recorder).catch(ignore);
  };

  private isStarting = () => this.phase === 'starting';

  private begin(recorder: VoiceRecorder): void {
    this.phase = 'recording';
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
    this.show({ recording: true, ms: this.elapsed, recent: this.levels.slice(-this.options.recentLevels) });
  };

  private stopAtLimit = async (): Promise<void> => {
    const listener = this.autoStopListener;
    const result = await this.stop(true);
    listener?.(result);
  };

  private clear(): void {
    clearInterval(this.sampling);
    clearTimeout(this.limit);
    this.phase = 'idle';
    this.recorder = null;
    this.autoStopListener = null;
  }
}

/** Records voice messages for a composer. The options of its first drawing hold. */
export function useVoiceRecorder(options?: VoiceRecorderOptions) {
  const [live, setLive] = useState(IDLE);
  const [session] = useState(() => new RecordingSession(setLive, { ...DEFAULTS, ...options }));
  useEffect(() => session.abandon, [session]);
  return { ...live, start: session.start, stop: session.stop, onAutoStop: session.onAutoStop };
}
