/*
 * Plays a short sound through one reused audio element, rewound at each restart.
 */
import { Image } from 'react-native';
import type { ShortSound } from './shortSounds';

export type { ShortSound } from './shortSounds';

export function createShortSound(asset: number | string, volume: number): ShortSound {
  // Bundled assets may be numbers, which must be resolved to an address before the element can
  // load them.
  const address = typeof asset === 'string' ? asset : Image.resolveAssetSource?.(asset)?.uri;
  const element = new Audio(address ?? String(asset));
  return {
    restart() {
      element.volume = volume;
      element.currentTime = 0;
      // Before the first tap the browser refuses every sound.
      element.play()?.catch(() => {});
    },
    release: () => element.pause(),
  };
}
