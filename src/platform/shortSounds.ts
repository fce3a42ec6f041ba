import { type AudioSource, createAudioPlayer } from 'expo-audio';
import { isRecording, leaveOthersPlaying } from './audio';

export interface ShortSound {
  restart(): void;
  release(): void;
}

/** A player of its own for one of the app's short sounds. Throws when the phone cannot make one. */
export function createShortSound(asset: number | string, volume: number): ShortSound {
  const ready = leaveOthersPlaying();
  const player = createAudioPlayer(asset as AudioSource, { keepAudioSessionActive: true });
  return {
    restart() {
      // The microphone would record the sound.
      if (isRecording()) return;
      player.volume = volume;
      ready
        .then(() => player.seekTo(0))
        .then(() => player.play())
        // Nobody needs an error for a missing sound.
        .catch(() => {});
    },
    // On the phone, a player that was only removed plays on: the ringing would reach into the call.
    release: () => player.release(),
  };
}
