import { startCallSound } from '@/platform/callSound';
import { pauseVoice } from '@/voice/voicePlayback';
import type { Lifetime } from './lifetime';

interface AudibleCall {
  readonly life: Lifetime;
  view(): { speaker: boolean };
  show(changes: { speaker: boolean }): void;
}

/**
 * Sets the phone's sound up for talking, until the call ends. Whether the loudspeaker is on is then for the phone to say:
 * it prefers a headset.
 */
export function startCallAudio({ life, view, show }: AudibleCall): void {
  // The other side would hear the voice message.
  pauseVoice();
  life.own(startCallSound(view().speaker, (speaker) => show({ speaker })));
}
