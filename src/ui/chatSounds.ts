import { impact, notice, selectionTick } from '@/platform/haptics';
import { createShortSound, type ShortSound } from '@/platform/shortSounds';
import { fx, fxEnabled } from './effectsSetting';

const FILES = {
  send: require('./sfx/send.wav'),
  receive: require('./sfx/receive.wav'),
  reward: require('./sfx/reward.wav'),
  error: require('./sfx/error.wav'),
  tap: require('./sfx/tap.wav'),
  welcome: require('./sfx/welcome.wav'),
};

export type SoundName = keyof typeof FILES;

const VOLUME = 0.25;
/** Least time in ms between two plays of the same sound. */
const GAPS: Partial<Record<SoundName, number>> = { receive: 1200, tap: 60 };

interface Cue {
  haptic?: () => void;
  sound?: SoundName;
}

const CUES = {
  send: { haptic: fx.pop, sound: 'send' },
  receive: { haptic: fx.pop, sound: 'receive' },
  reward: { sound: 'reward' },
  error: { haptic: fx.bump, sound: 'error' },
  welcome: { sound: 'welcome' },
  tap: { haptic: fx.select, sound: 'tap' },
  // Recording and playback always give touch feedback, whatever the setting.
  record_start: { haptic: () => impact('medium') },
  record_stop: { haptic: () => notice('success') },
  record_cancel: { haptic: () => impact('light') },
  voice_play: { haptic: () => impact('light') },
  voice_finish: { haptic: selectionTick },
} satisfies Record<string, Cue>;

export type ChatSoundEvent = keyof typeof CUES;

const players = new Map<SoundName, ShortSound>();
const lastPlayed = new Map<SoundName, number>();
/** If one player cannot be created, all sounds stay off until the next start. */
let unavailable = false;

function playerOf(name: SoundName): ShortSound | null {
  if (unavailable) return null;
  let player = players.get(name);
  if (!player) {
    try {
      player = createShortSound(FILES[name], VOLUME);
    } catch {
      unavailable = true;
      return null;
    }
    players.set(name, player);
  }
  return player;
}

function playSound(name: SoundName): void {
  if (!fxEnabled()) return;
  const now = Date.now();
  if (now - (lastPlayed.get(name) ?? 0) < (GAPS[name] ?? 0)) return;
  lastPlayed.set(name, now);
  playerOf(name)?.restart();
}

/** The touch feedback and the sound of one moment in the app. */
export function playChatSound(event: ChatSoundEvent): void {
  const cue: Cue | undefined = CUES[event];
  cue?.haptic?.();
  if (cue?.sound) playSound(cue.sound);
}

/** Creates the players in advance, so that the first sound plays at once. */
export function preloadSfx(names: readonly SoundName[] = ['send', 'receive', 'reward', 'tap']): void {
  if (fxEnabled()) names.forEach(playerOf);
}
