import { hasPluggedHeadset, leaveCall, routeCall } from '@/platform/audio';
import { MireloNative } from '@/platform/mireloNative';
import { pauseVoice } from '@/voice/voicePlayback';
import type { Lifetime } from './lifetime';

/**
 * Sets the phone's sound up for talking, until `life` ends. Gives whether the loudspeaker is on: a headset keeps the call
 * to itself until its user wants otherwise.
 */
export function startCallAudio(life: Lifetime, wantsSpeaker: boolean): boolean {
  // The other side would hear it.
  pauseVoice();
  const speaker = wantsSpeaker && !hasPluggedHeadset();
  routeCall(speaker);
  life.own(leaveCall);
  return speaker;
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
