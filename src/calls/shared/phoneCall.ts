import { followHeadset, leaveCall, routeCall } from '@/platform/audio';
import { MireloNative } from '@/platform/mireloNative';
import { pauseVoice } from '@/voice/voicePlayback';
import type { Lifetime } from './lifetime';

/**
 * Sets the phone's sound up for talking, until `life` ends, and tells whether the loudspeaker is on. Whoever plugs a
 * headset in wants to hear the call there.
 */
export function startCallAudio(life: Lifetime, isLoud: boolean, tell: (speaker: boolean) => void): void {
  // The other side would hear it.
  pauseVoice();
  life.own(leaveCall);
  const follow = (isPlugged: boolean) => {
    const speaker = isLoud && !isPlugged;
    routeCall(speaker);
    tell(speaker);
  };
  life.own(followHeadset(follow));
}

export const setSpeaker = routeCall;

export interface CallNotice {
  title: string;
  text: string;
  /** Opens the call. */
  link: string;
  camera: boolean;
}

/** Shows the phone's notice of a running call, which also keeps the app running, until `life` ends. */
export function startCallService(life: Lifetime, { title, text, link, camera }: CallNotice): void {
  MireloNative.startCallService(title, text, link, camera);
  life.own(() => MireloNative.stopCallService());
}
