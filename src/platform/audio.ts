import {
  type AudioMode,
  AudioModule,
  type AudioPlayer,
  createAudioPlayer,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import { fileSize } from './files';

/** How often a running player or recorder tells its state, in milliseconds. */
const STATUS_INTERVAL = 80;

export interface RecordedAudio {
  uri: string;
  mime: string;
  durationMs: number;
}

export interface VoiceRecorder {
  /** False while the phone holds the recording, as during a call. */
  isRecording(): boolean;
  /** Loudness in decibels below full scale (0 is the loudest), or null when the phone does not measure. */
  level(): number | null;
  durationMs(): number;
  /**
   * Null if there is no readable file. Never answers if the microphone has gone away, so use a time limit, and release
   * the recorder in any case.
   */
  stop(): Promise<RecordedAudio | null>;
  release(): Promise<void>;
}

let inCall = false;
/** The voice messages that play now. */
const heard = new Set<AudioPlayer>();
let recording = false;

/** Whether the microphone hears what the phone plays. */
export const isRecording = (): boolean => recording;

let turns: Promise<unknown> = Promise.resolve();

/** The phone has one mode for all sounds. Each change of it waits for the one before. */
export function inTurn<T>(change: () => T | Promise<T>): Promise<T> {
  const done = turns.then(change);
  turns = done.catch(() => {
    // Who asked for the change is told of its failure.
  });
  return done;
}

/**
 * A phone on silent plays the voice messages that its user has asked for, and none of the app's own sounds. During a call
 * nothing changes: every change would move the call to the loudspeaker and end its mode.
 */
const setAudioMode = (mode: Partial<AudioMode>): Promise<void> =>
  inTurn(async () => {
    if (!inCall) await setAudioModeAsync({ playsInSilentMode: heard.size > 0, ...mode });
  });

/**
 * Sets the phone's sound mode up for a call, or for none, and whether everything is heard at the ear. A step for
 * `inTurn`. In a call, voice messages are heard on a silent phone, too.
 */
export async function switchCallMode(isInCall: boolean, shouldRouteThroughEarpiece = false): Promise<void> {
  inCall = isInCall;
  const playsInSilentMode = inCall || heard.size > 0;
  const mode = { playsInSilentMode, shouldRouteThroughEarpiece, interruptionMode: 'mixWithOthers' } as const;
  await setAudioModeAsync(mode).catch(() => {
    // A call works in the wrong mode, too.
  });
}

export async function askMicrophone(): Promise<boolean> {
  return (await requestRecordingPermissionsAsync()).granted;
}

export interface RecorderOptions {
  sampleRate?: number;
  channels?: number;
  bitRate?: number;
}

/** The package's recorder has another name in its browser version. */
const Recorder =
  AudioModule.AudioRecorder ??
  (AudioModule as unknown as { AudioRecorderWeb: typeof AudioModule.AudioRecorder }).AudioRecorderWeb;

/** MPEG-4, which every phone plays; browsers that cannot record it use their own format. */
const RECORDED_TYPE =
  typeof MediaRecorder === 'undefined' || MediaRecorder.isTypeSupported('audio/mp4') ? 'audio/mp4' : 'audio/webm';

function openRecorder(options: RecorderOptions = {}) {
  const preset = RecordingPresets.HIGH_QUALITY;
  return new Recorder({
    ...preset,
    // The recorder expects the platform's options beside the common ones.
    ...preset?.android,
    ...{ ...preset?.web, mimeType: RECORDED_TYPE },
    sampleRate: options.sampleRate ?? preset?.sampleRate,
    numberOfChannels: options.channels ?? 1,
    bitRate: options.bitRate ?? preset?.bitRate,
    isMeteringEnabled: true,
  });
}

/** Whether a wireless headset is there that could be talked through. Browsers choose the output themselves. */
export function hasWirelessHeadset(): boolean {
  if (!AudioModule.AudioRecorder) return false;
  try {
    const recorder = openRecorder();
    const inputs = recorder.getAvailableInputs();
    recorder.release();
    return inputs.some(({ type }) => type === 'BluetoothSCO');
  } catch {
    // A call works without knowing of the headset.
    return false;
  }
}

export async function startRecording(options: RecorderOptions = {}): Promise<VoiceRecorder> {
  await setAudioMode({ allowsRecording: true, playsInSilentMode: true });
  const recorder = openRecorder(options);
  const release = async () => {
    recording = false;
    recorder.release();
    await setAudioMode({ allowsRecording: false }).catch(() => {
      // The next playback sets the mode again.
    });
  };
  try {
    await recorder.prepareToRecordAsync();
    recorder.record();
    recording = true;
  } catch (error) {
    await release();
    throw error;
  }
  const startedAt = Date.now();
  return {
    isRecording: () => recorder.getStatus().isRecording,
    level: () => recorder.getStatus().metering ?? null,
    durationMs: () => recorder.getStatus().durationMillis || Date.now() - startedAt,
    async stop() {
      const durationMs = recorder.getStatus().durationMillis || Date.now() - startedAt;
      await recorder.stop();
      const { uri } = recorder;
      return uri && (await fileSize(uri)) ? { uri, mime: RECORDED_TYPE, durationMs } : null;
    },
    release,
  };
}

export interface AudioState {
  loaded: boolean;
  playing: boolean;
  positionMs: number;
  durationMs: number;
  finished: boolean;
}

export interface SoundSource {
  uri: string;
  headers?: Record<string, string>;
}

export interface SoundPlayer {
  play(): void;
  pause(): void;
  seek(positionMs: number): Promise<void>;
  setRate(rate: number): void;
  subscribe(listener: (state: AudioState) => void): () => void;
  release(): void;
}

export function createPlayer(source: SoundSource): SoundPlayer {
  const player: AudioPlayer = createAudioPlayer(source, { updateInterval: STATUS_INTERVAL });
  return {
    play() {
      heard.add(player);
      // A phone on silent plays nothing before the mode allows it.
      void setMode('duckOthers').then(() => {
        if (heard.has(player)) player.play();
      });
    },
    pause() {
      heard.delete(player);
      player.pause();
      void leaveOthersPlaying();
    },
    seek: (positionMs) => player.seekTo(positionMs / 1000),
    setRate: (rate) => player.setPlaybackRate(rate, 'high'),
    subscribe(listener) {
      const subscription = player.addListener('playbackStatusUpdate', (status) =>
        listener({
          loaded: status.isLoaded,
          playing: status.playing,
          positionMs: status.currentTime * 1000,
          durationMs: Number.isFinite(status.duration) ? status.duration * 1000 : 0,
          finished: status.didJustFinish,
        }),
      );
      return () => subscription.remove();
    },
    release() {
      heard.delete(player);
      // On the phone, a player that was only removed plays on.
      player.release();
    },
  };
}

const setMode = (interruptionMode: 'duckOthers' | 'mixWithOthers'): Promise<void> =>
  setAudioMode({ interruptionMode }).catch(() => {
    // The sound plays without this mode, too.
  });

/**
 * The app's short sounds play beside other apps. By default, the phone would stop the music of other apps at the first
 * sound.
 */
export const leaveOthersPlaying = (): Promise<void> => setMode('mixWithOthers');
