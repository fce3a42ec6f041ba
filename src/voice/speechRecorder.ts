import { useFocusEffect } from 'expo-router';
import { useEffect, useLayoutEffect, useState } from 'react';
import { AppState } from 'react-native';
import { errorMessage } from '@/api/errors';
import type { RecordedAudio } from '@/platform/audio';
import type { FilePart } from '@/platform/fileParts';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { dropRecording, Microphone, SHORTEST_MS } from './microphone';

const MAX_S = 25;

export interface SpeechRecorderOptions<Answer> {
  /** Sends the recording, which is deleted afterwards. */
  upload(file: FilePart): Promise<Answer>;
  onResult(answer: Answer): void;
  /** The longest recording, in seconds. */
  maxS?: number;
  /** Title of the notice when sending fails. */
  errorTitle: string;
  /** Tells how to record, after a recording that was too short. */
  shortHint: string;
  /** What could not be sent waits for another try. The screen then offers `discard`, too. */
  keepsUnsent?: boolean;
}

interface Recorded {
  /** "thinking" while the server makes something of what was said. */
  phase: 'idle' | 'listening' | 'thinking';
  /** When the last recording began and ended, by the phone's clock. */
  startedAt: number;
  endedAt: number;
  /** Something came between, or sending has failed. What was said until then waits to be sent. */
  isHeld: boolean;
}

const NOTHING: Recorded = { phase: 'idle', startedAt: 0, endedAt: 0, isHeld: false };

/** Speech for the server: recorded, sent and forgotten. */
class Speech<Answer> {
  private readonly microphone = new Microphone();
  private recorded = NOTHING;
  private limit: ReturnType<typeof setTimeout> | undefined;
  private held: Promise<RecordedAudio | null> | null = null;
  private isOpen = true;

  constructor(
    private readonly draw: (recorded: Recorded) => void,
    public options: SpeechRecorderOptions<Answer>,
  ) {}

  start = async (): Promise<void> => {
    if (this.recorded.phase !== 'idle' || !(await this.microphone.open())) return;
    const startedAt = Date.now();
    this.show({ phase: 'listening', startedAt, endedAt: startedAt, isHeld: false });
    haptic.medium();
    const longest = (this.options.maxS ?? MAX_S) * 1000;
    this.limit = setTimeout(() => this.end(startedAt + longest), longest);
  };

  stop = (): Promise<void> => this.end(Date.now());

  private async end(now: number): Promise<void> {
    const { phase, startedAt, isHeld } = this.recorded;
    if (phase !== 'listening') return;
    clearTimeout(this.limit);
    const endedAt = isHeld ? this.recorded.endedAt : now;
    // At once, so that a second tap on the button stops nothing.
    this.show({ phase: 'thinking', startedAt, endedAt, isHeld: false });
    const closing = this.held ?? this.microphone.close();
    this.held = null;
    const file = await closing.catch(() => null);
    if ((isHeld ? endedAt : Date.now()) - startedAt < SHORTEST_MS) toast.info('Çok kısa', this.options.shortHint);
    else if (!(await this.send(closing)) && file && this.isOpen && this.options.keepsUnsent) {
      this.held = closing;
      this.show({ phase, startedAt, endedAt, isHeld: true });
      return;
    }
    void dropRecording(file?.uri);
    this.show({ phase: 'idle', startedAt, endedAt, isHeld: false });
  }

  private async send(recording: Promise<RecordedAudio | null>): Promise<boolean> {
    const { upload, errorTitle } = this.options;
    try {
      const file = await recording;
      if (!file) throw new Error('Kaydedilen dosya okunamadı.');
      const answer = await upload({ uri: file.uri, name: 'ses.m4a', type: 'audio/mp4' });
      if (this.isOpen) {
        haptic.success();
        this.options.onResult(answer);
      }
      return true;
    } catch (error) {
      haptic.error();
      toast.error(errorTitle, errorMessage(error));
      return false;
    }
  }

  /** Ends a recording and forgets it. What is being sent goes on. */
  discard = async (): Promise<void> => {
    clearTimeout(this.limit);
    const { held } = this;
    this.held = null;
    if (this.recorded.phase !== 'thinking') this.show(NOTHING);
    await this.microphone.discard();
    const file = await held?.catch(() => null);
    await dropRecording(file?.uri);
  };

  /** Stops listening, because a call or another app has come between. What was said can still be sent. */
  private hold = (): void => {
    const { phase, startedAt, isHeld } = this.recorded;
    if (phase !== 'listening' || isHeld) return;
    clearTimeout(this.limit);
    this.held = this.microphone.close();
    // Told when it is to be sent.
    this.held.catch(() => {});
    this.show({ phase, startedAt, endedAt: Date.now(), isHeld: true });
  };

  /** Nobody is recorded by a screen that they no longer see. */
  whileInSight = () => {
    const changes = AppState.addEventListener('change', (state) => {
      if (state === 'background') this.hold();
    });
    return () => {
      changes.remove();
      if (this.recorded.phase === 'listening') this.hold();
      else void this.microphone.discard();
    };
  };

  whileOpen = () => {
    this.isOpen = true;
    return () => {
      this.isOpen = false;
      void this.discard();
    };
  };

  private show(recorded: Recorded): void {
    this.recorded = recorded;
    this.draw(recorded);
  }
}

/** Records speech and hands over what the server has made of it. */
export function useSpeechRecorder<Answer>(options: SpeechRecorderOptions<Answer>) {
  const [recorded, draw] = useState(NOTHING);
  const [speech] = useState(() => new Speech(draw, options));
  useLayoutEffect(() => {
    speech.options = options;
  });
  useEffect(speech.whileOpen, [speech]);
  useFocusEffect(speech.whileInSight);
  const { start, stop, discard } = speech;
  return { ...recorded, start, stop, discard };
}
