import { chooseSpeaker, startCallSound } from '@/platform/callSound';
import { pauseVoice } from '@/voice/voicePlayback';
import type { Lifetime } from './lifetime';

interface HeardCall {
  readonly life: Lifetime;
  view(): { speaker: boolean };
  show(changes: { speaker: boolean }): void;
}

/**
 * Sets the phone's sound up for talking, until the call ends. The view then follows the phone, where a headset goes before
 * the loudspeaker.
 */
export function startCallAudio({ life, view, show }: HeardCall): void {
  // The other side would hear it.
  pauseVoice();
  life.own(startCallSound(view().speaker, (speaker) => show({ speaker })));
}

export const setSpeaker = chooseSpeaker;
