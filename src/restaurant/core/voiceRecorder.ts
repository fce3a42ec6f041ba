import { useFocusEffect } from 'expo-router';
import { useEffect, useLayoutEffect, useState } from 'react';
import { errorMessage } from '@/api/errors';
import { sessionGuard } from '@/api/sessionGuard';
import type { RecordedAudio } from '@/platform/audio';
import type { FilePart } from '@/platform/fileParts';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { dropRecording, Microphone, SHORTEST_MS } from '@/voice/microphone';

const MAX_S = 25;

export interface VoiceRecorderOptions<Answer> {
  /** Sends the recording, which is deleted afterwards. */
  upload(file: FilePart): Promise<Answer>;
  onResult(answer: Answer): void;
  /** The longest recording, in seconds. */
  maxS?: number;
  /** Title of the notice when sending fails. */
  errorTitle: string;
  /** Tells how to record, after a recording that was too short. */
  shortHint: string;
}

interface Recorded {
  /** "thinking" while the server makes something of what was said. */
  phase: 'idle' | 'listening' | 'thinking';
  /** When the last recording began and ended, by the phone's clock. */
  startedAt: number;
  endedAt: number;
}

const NOTHING: Recorded = { phase: 'idle', startedAt: 0, endedAt: 0 };

/** Speech for the server: recorded, sent and forgotten. */
class Speech<Answer> {
  private readonly microphone = new Microphone();
  private recorded = NOTHING;
  private limit: ReturnType<typeof setTimeout> | undefined;
  private isOpen = true;

  constructor(
    private readonly draw: (recorded: Recorded) => void,
    public options: VoiceRecorderOptions<Answer>,
  ) {}

  start = async (): Promise<void> => {
    if (this.recorded.phase !== 'idle' || !(await this.microphone.open())) return;
    const startedAt = Date.now();
    this.show({ phase: 'listening', startedAt, endedAt: startedAt });
    haptic.medium();
    const longest = (this.options.maxS ?? MAX_S) * 1000;
    this.limit = setTimeout(() => this.end(startedAt + longest), longest);
  };

  stop = (): Promise<void> => this.end(Date.now());

  private async end(endedAt: number): Promise<void> {
    const { phase, startedAt } = this.recorded;
    if (phase !== 'listening') return;
    clearTimeout(this.limit);
    // At once, so that a second tap on the button stops nothing.
    this.show({ phase: 'thinking', startedAt, endedAt });
    const closing = this.microphone.close();
    const file = await closing.catch(() => null);
    if (Date.now() - startedAt < SHORTEST_MS) toast.info('Çok kısa', this.options.shortHint);
    else await this.send(closing);
    void dropRecording(file?.uri);
    this.show({ phase: 'idle', startedAt, endedAt });
  }

  private async send(recording: Promise<RecordedAudio | null>): Promise<void> {
    const { upload, errorTitle } = this.options;
    const isCurrent = sessionGuard();
    try {
      const file = await recording;
      if (!file) throw new Error('Kaydedilen dosya okunamadı.');
      const answer = await upload({ uri: file.uri, name: 'ses.m4a', type: 'audio/mp4' });
      if (!this.isOpen || !isCurrent()) return;
      haptic.success();
      this.options.onResult(answer);
    } catch (error) {
      if (!isCurrent()) return;
      haptic.error();
      toast.error(errorTitle, errorMessage(error));
    }
  }

  /** Ends a recording and forgets it. What is being sent goes on. */
  discard = async (): Promise<void> => {
    clearTimeout(this.limit);
    await this.microphone.discard();
    if (this.recorded.phase !== 'thinking') this.show(NOTHING);
  };

  /** Nobody is recorded by a screen that they no longer see. */
  whileInSight = () => () => {
    void (this.recorded.phase === 'listening' ? this.discard() : this.microphone.discard());
  };

  whileOpen = () => {
    this.isOpen = true;
    return () => {
      this.isOpen = false;
    };
  };

  private show(recorded: Recorded): void {
    this.recorded = recorded;
    this.draw(recorded);
  }
}

/** Records speech and hands over what the server has made of it. */
export function useVoiceRecorder<Answer>(options: VoiceRecorderOptions<Answer>) {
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
