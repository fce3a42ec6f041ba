import { type AudioSource, createAudioPlayer } from 'expo-audio';

export interface ShortSound {
  restart(): void;
}

/** A player of its own for one of the app's short sounds. Throws when the phone cannot make one. */
export function createShortSound(asset: number | string, volume: number): ShortSound {
  const player = createAudioPlayer(asset as AudioSource, { keepAudioSessionActive: true });
  player.volume = volume;
  return {
    restart() {
      player
        .seekTo(0)
        .then(() => player.play())
        // A sound that does not play is not worth a word.
        .catch(() => {});
    },
  };
}
