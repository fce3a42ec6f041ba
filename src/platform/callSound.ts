import { DeviceEventEmitter, NativeModules, PermissionsAndroid } from 'react-native';
import manager from 'react-native-incall-manager';
import { hasWirelessHeadset, inTurn, switchCallMode } from './audio';
import { isDisplayWanted } from './keepAwake';
import { androidLevel } from './permissions';

const HEADSETS = ['BLUETOOTH', 'WIRED_HEADSET'];
/** Within this time the phone stops what played before. Milliseconds. */
const TAKING_MS = 2000;

/** The ringtone's buzz and the pause after it, in milliseconds, and both together in seconds. */
const BUZZ_MS = [900, 700];
const BUZZ_S = 1.6;

/** An installed app may be older than this code. Its calls are heard where its players are. */
const hasManager = Boolean(NativeModules.InCallManager);

let isInCall = false;
/** The outputs that are there, as one text. */
let outputs = '';
let takenAt = 0;

/**
 * Since Android 12 a call needs a permission to be heard in a wireless headset. Nobody without one is asked, nor whoever
 * answers a call: on a locked phone the question would wait unseen, and the caller with it.
 */
export async function askForHeadset(): Promise<void> {
  if (!hasManager || androidLevel() < 31 || !hasWirelessHeadset()) return;
  await PermissionsAndroid.request('android.permission.BLUETOOTH_CONNECT').catch(() => {
    // Without the permission the call is heard from the phone itself.
  });
}

const manage = (step: () => unknown): void =>
  void inTurn(step).catch(() => {
    // A call works without its sound being set up, too.
  });

/**
 * The manager keeps the display on as long as a call lasts. When it is over, it lets the display turn off during a film,
 * and on a tablet never.
 */
async function mendDisplay(): Promise<void> {
  // Without the name of an output it only answers, once it has done what it was told before.
  await manager.chooseAudioRoute('');
  manager.setKeepScreenOn(isDisplayWanted());
}

interface Outputs {
  availableAudioDeviceList: string;
  selectedAudioDevice: string;
}

/**
 * Sets the phone up for a call: the volume keys are the call's, nobody hears an echo, and the display is dark at the ear.
 * The call is heard in a headset, or else from the loudspeaker if `speaker` says so. `onSpeaker` is told whether it is
 * the loudspeaker, and each time that this changes. Gives back what ends all that.
 */
export function startCallSound(speaker: boolean, onSpeaker: (isOn: boolean) => void): () => void {
  isInCall = true;
  if (!hasManager) {
    chooseSpeaker(speaker);
    return () => {
      isInCall = false;
      manage(() => switchCallMode(false));
    };
  }
  outputs = '';
  const changes = DeviceEventEmitter.addListener('onAudioDeviceChanged', (now: Outputs) => {
    const { availableAudioDeviceList: there, selectedAudioDevice: output } = now;
    // Whoever plugs a headset in wants to hear the call there, also after a tap on the loudspeaker.
    const isPluggedIn = outputs !== '' && HEADSETS.some((name) => there.includes(name) && !outputs.includes(name));
    outputs = there;
    onSpeaker(output === 'SPEAKER_PHONE');
    if (isPluggedIn) chooseSpeaker(false);
  });
  manage(async () => {
    await switchCallMode(true);
    takenAt = Date.now();
    manager.start({ media: speaker ? 'video' : 'audio' });
    await mendDisplay();
  });
  return () => {
    isInCall = false;
    changes.remove();
    manage(async () => {
      manager.stop();
      await switchCallMode(false);
      await mendDisplay();
    });
  };
}

/** Takes the call out of the headset or from the ear to the loudspeaker, or back. */
export function chooseSpeaker(isOn: boolean): void {
  if (!isInCall) return;
  if (!hasManager) {
    manage(() => switchCallMode(true, !isOn));
  } else if (!isOn && HEADSETS.some((name) => outputs.includes(name))) {
    // Left to itself, the manager takes a headset. Called by name, a wireless one would get a single try, which fails
    // at
    // times when it has only just been switched on.
    manage(() => NativeModules.InCallManager.setForceSpeakerphoneOn(0));
  } else {
    manage(() => manager.chooseAudioRoute(isOn ? 'SPEAKER_PHONE' : 'EARPIECE'));
  }
}

/** Whether a call has just begun to sound or ring, for which the phone stops what plays, such as a film. */
export const hasTakenSound = (): boolean => Date.now() - takenAt < TAKING_MS;

/**
 * Plays what a caller hears until the other side answers, and gives back what ends it. Null where the phone has no such
 * tone.
 */
export function ringBack(): (() => void) | null {
  if (!hasManager) return null;
  manage(() => manager.startRingback('_DTMF_'));
  return () => manage(() => manager.stopRingback());
}

/**
 * The same for the ringtone that the user has chosen for the phone, with its buzzing. During a call it would end the
 * call's sound.
 */
export function ring(seconds: number): (() => void) | null {
  if (!hasManager || isInCall) return null;
  manage(() => {
    takenAt = Date.now();
    // A phone on silent does not buzz. On others the pattern is played once, so it lasts as long as the ring.
    const buzzes = Array<number[]>(Math.ceil(seconds / BUZZ_S)).fill(BUZZ_MS);
    manager.startRingtone('_DEFAULT_', [0, ...buzzes.flat()], 'playback', seconds);
  });
  return () => manage(() => manager.stopRingtone());
}
