import { ring, ringBack } from '@/platform/callSound';
import { createShortSound } from '@/platform/shortSounds';
import type { Lifetime } from './lifetime';

const VOLUME = 0.6;

function repeat(life: Lifetime, file: number | string, everyMs: number): void {
  try {
    const sound = createShortSound(file, VOLUME);
    const play = () => {
      sound.restart();
      life.after(everyMs, play);
    };
    play();
    life.own(() => sound.release());
  } catch {
    // Without the tone the screen still says that it rings.
  }
}

/** What the caller hears while it rings at the other side. */
export function playRingback(life: Lifetime): void {
  const end = ringBack();
  if (end) life.own(end);
  else repeat(life, require('@/ui/sfx/ringback.wav'), 4000);
}

/** Rings here, for an installed app whose native part cannot. */
export function playRingtone(life: Lifetime, seconds: number): void {
  const ringing = life.part();
  ringing.after(seconds * 1000, () => ringing.end());
  const end = ring(seconds);
  if (end) ringing.own(end);
  else repeat(ringing, require('@/ui/sfx/ring.wav'), 3000);
}
