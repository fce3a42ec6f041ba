import { kv } from '@/api/storage';
import { seg } from '@/ui/easing';

export { markSplashDone, useOpening } from '@/services/opening';

// Times are milliseconds on the clock of one sequence. A pair is a start and a duration.

/** The logo's reveal in the start-up animation. */
export const SPLASH = {
  implode: [40, 170],
  /** How long each bar flies. All of them land at `hit`. */
  flight: [470, 430, 500],
  hit: 620,
  sweep: { each: 300, stagger: 46 },
} as const;

/** The loading screen beneath the logo. */
export const BOOT = {
  lift: [700, 380],
  letters: { start: 760, each: 230, stagger: 38 },
  panel: [880, 260],
  /** Two instants: where the progress begins and where it is complete. */
  fill: [980, 2520],
  ready: 2520,
  exit: [2820, 300],
  total: 3120,
  reduced: { total: 900, exit: [640, 260] },
} as const;

/** The intro film. */
export const FILM = {
  sweep: [120, 640],
  s1: { kasan: 250, artik: 430, dusunuyor: 720, out: [1460, 300] },
  s2: { words: [1700, 1880, 2060], cards: [1980, 2200, 2420], out: [3260, 300] },
  s3: { punch: 3480, out: [4040, 240] },
  s4: { hit: 4660, flight: [460, 420, 480], letters: 4760, tagline: 5000 },
  exit: [5220, 300],
  total: 5520,
  /** How long the still picture stands that replaces the film when the system asks for less motion. */
  reducedHold: 2600,
} as const;

/** The progress hesitates and spurts: part of the time, part of the bar. */
const FILL_KEYS: readonly (readonly [time: number, progress: number])[] = [
  [0, 0],
  [0.14, 0.17],
  [0.26, 0.22],
  [0.45, 0.51],
  [0.55, 0.56],
  [0.74, 0.84],
  [0.86, 0.91],
  [1, 1],
];

/** The loading progress, from 0 to 1, at an instant of the start-up animation. */
export function bootProgress(t: number): number {
  'worklet';
  const [from, to] = BOOT.fill;
  const x = seg(t, from, to - from);
  if (x === 0 || x === 1) return x;
  for (let i = 1; i < FILL_KEYS.length; i += 1) {
    const [x0, y0] = FILL_KEYS[i - 1]!;
    const [x1, y1] = FILL_KEYS[i]!;
    if (x > x1) continue;
    const k = (x - x0) / (x1 - x0);
    return y0 + (y1 - y0) * k * k * (3 - 2 * k);
  }
  return 1;
}

export const BOOT_STATUS: readonly (readonly [from: number, line: string])[] = [
  [0, 'Dünya kuruluyor…'],
  [0.18, 'Sohbetler eşitleniyor…'],
  [0.4, 'Arkadaşların çağrılıyor…'],
  [0.6, 'Rozetler parlatılıyor…'],
  [0.82, 'Kio uyanıyor…'],
  [1, 'Hazır!'],
];

/** What the loading screen says at a progress. */
export const bootStatus = (progress: number): string =>
  (BOOT_STATUS.findLast(([from]) => progress >= from) ?? BOOT_STATUS[0]!)[1];

export const BOOT_TIPS: readonly string[] = [
  'Profil fotoğrafına basılı tut: büyük görürsün.',
  'Birlikte İzle ile arkadaşlarınla aynı anda film izle.',
  'Grup sohbetinde sesli odaya tek dokunuşla katıl.',
  'Rozetlerini profil vitrininde sergileyebilirsin.',
  'Kio’ya “bugün ne kadar sattık?” diye sor.',
  'Mesaja basılı tut: tepki ver, yanıtla, sabitle.',
  'Sıraya video ekle: biri bitince diğeri başlar.',
  'Topluluk’ta gönderine konum ve şarkı ekleyebilirsin.',
];

/** How a sequence plays: not at all, as a still picture, or in full. */
export type PlayMode = 'skip' | 'static' | 'full';

interface SplashSituation {
  /** It has been shown since the app was started. */
  played: boolean;
  appState: string | null | undefined;
  reduced: boolean;
}

export function splashMode({ played, appState, reduced }: SplashSituation): PlayMode {
  if (played || appState === 'background') return 'skip';
  return reduced ? 'static' : 'full';
}

export function filmMode({ seen, reduced }: { seen: boolean; reduced: boolean }): PlayMode {
  if (seen) return 'skip';
  return reduced ? 'static' : 'full';
}

const FILM_KEY = 'intro.film.v1';

export const filmSeen = (): boolean => kv.getString(FILM_KEY) === '1';

export const markFilmSeen = (): void => kv.set(FILM_KEY, '1');
