import { leaveCall, routeCall } from '@/platform/audio';
import { MireloNative } from '@/platform/mireloNative';
import { pauseVoice } from '@/voice/voicePlayback';
import type { Lifetime } from './lifetime';

/** Sets the phone's sound up for talking, until `life` ends. */
export function startCallAudio(life: Lifetime, speaker: boolean): void {
  // The other side would hear it.
  pauseVoice();
  routeCall(speaker);
  life.own(leaveCall);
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
