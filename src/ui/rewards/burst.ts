// The particles of a reward burst. The same seed always gives the same particles.

export type BurstKind = 'confetti' | 'hearts' | 'sparkle';
export type ParticleShape = 'square' | 'heart' | 'spark';

const MAX_PARTICLES = 40;
/** Least time between two confetti bursts. */
const CONFETTI_GAP_MS = 8000;
/** Particles move twelve times a second, in steps of whole grid cells (points). */
const STEP_MS = 1000 / 12;
const GRID = 2;
/** With reduced motion, a flash is shown instead of particles. */
export const FLASH_MS = 320;

export const DEFAULT_COUNT: Record<BurstKind, number> = { confetti: 36, hearts: 5, sparkle: 12 };

const PALETTE: Record<BurstKind, readonly string[]> = {
  confetti: ['#7c4dff', '#c026d3', '#22d3ee', '#fde68a', '#f472b6', '#ffffff'],
  hearts: ['#f43f5e', '#fb7185', '#f472b6'],
  sparkle: ['#fde68a', '#ffffff', '#22d3ee'],
};

/** Points, points a second, milliseconds. */
export interface Particle {
  vx: number;
  vy: number;
  /** Pulls down when positive. */
  g: number;
  x0: number;
  y0: number;
  size: number;
  color: string;
  delay: number;
  life: number;
  sway: number;
  shape: ParticleShape;
}

/** Mulberry32: numbers from 0 up to, but not including, 1. */
export function rng(seed: number): () => number {
  let state = seed | 0;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

export function clampCount(n: number): number {
  return Number.isFinite(n) ? Math.max(0, Math.min(MAX_PARTICLES, Math.round(n))) : 0;
}

export function makeParticles(kind: BurstKind, count: number, seed: number): Particle[] {
  const n = clampCount(count);
  const next = rng(seed);
  const palette = PALETTE[kind];
  // Keep the order of the fields: each one takes the next random number.
  return Array.from({ length: n }, (_, i): Particle => {
    const color = palette[Math.floor(next() * palette.length)]!;

    if (kind === 'hearts') {
      return {
        color,
        vx: (next() - 0.5) * 70,
        vy: -(70 + 60 * next()),
        x0: (next() - 0.5) * 18,
        y0: 0,
        size: next() < 0.4 ? 12 : 9,
        delay: 50 * i,
        life: 720 + Math.floor(220 * next()),
        sway: 4 + 4 * next(),
        g: -40,
        shape: 'heart',
      };
    }

    const confetti = kind === 'confetti';
    const direction = confetti
      ? -Math.PI / 2 + (next() - 0.5) * 0.9 * Math.PI
      : (2 * Math.PI * i) / Math.max(1, n) + 0.4 * next();
    const speed = confetti ? 380 + 420 * next() : 90 + 110 * next();
    const velocity = { vx: speed * Math.cos(direction), vy: speed * Math.sin(direction) };

    if (confetti) {
      return {
        color,
        ...velocity,
        x0: (next() - 0.5) * 24,
        y0: 0,
        size: next() < 0.3 ? 8 : 6,
        delay: Math.floor(120 * next()),
        life: 1300 + Math.floor(500 * next()),
        sway: 6 + 10 * next(),
        g: 900,
        shape: 'square',
      };
    }
    return {
      color,
      ...velocity,
      x0: 0,
      y0: 0,
      size: next() < 0.3 ? 10 : 8,
      delay: Math.floor(80 * next()),
      life: 520 + Math.floor(200 * next()),
      sway: 0,
      g: 0,
      shape: 'spark',
    };
  });
}

export function burstDuration(particles: readonly Particle[]): number {
  return particles.reduce((longest, p) => Math.max(longest, p.delay + p.life), 0);
}

function stepTime(t: number): number {
  'worklet';
  return Math.floor(t / STEP_MS) * STEP_MS;
}

function snap(v: number): number {
  'worklet';
  return Math.round(v / GRID) * GRID;
}

export interface ParticleFrame {
  /** Points from the burst's origin. */
  x: number;
  y: number;
  /** Opacity and scale. */
  o: number;
  s: number;
}

export function particleAt(p: Particle, t: number): ParticleFrame {
  'worklet';
  const local = stepTime(t - p.delay);
  if (local < 0 || local >= p.life) return { x: 0, y: 0, o: 0, s: 0 };

  const k = local / p.life;
  const sec = local / 1000;
  const drag = p.shape === 'square' ? 1 / (1 + 1.6 * sec) : 1;
  const x = p.x0 + p.vx * sec * drag + Math.sin(9 * sec + p.size) * p.sway * k;
  const y = p.y0 + p.vy * sec + 0.5 * p.g * sec ** 2;

  // Fades out in four steps.
  const o = k < 0.65 ? 1 : Math.max(0, 1 - Math.ceil(((k - 0.65) / 0.35) * 4) / 4);
  let s = 1;
  if (p.shape === 'spark' && k >= 0.5) s = 0.5;
  if (p.shape === 'heart' && k < 0.12) s = 0.6;
  return { x: snap(x), y: snap(y), o, s };
}

/** Confetti that follows another too soon becomes a sparkle. */
export function throttleKind(kind: BurstKind, now: number, last: number | null): BurstKind {
  if (kind !== 'confetti' || last === null || now - last >= CONFETTI_GAP_MS) return kind;
  return 'sparkle';
}

export function rarityBurst(rarity: string | null | undefined): { kind: BurstKind; count: number } {
  switch (rarity) {
    case 'legendary':
      return { kind: 'confetti', count: 40 };
    case 'epic':
      return { kind: 'confetti', count: 32 };
    case 'rare':
      return { kind: 'confetti', count: 22 };
    default:
      return { kind: 'sparkle', count: 14 };
  }
}

const RANKS = ['common', 'rare', 'epic', 'legendary'];
const rankOf = (rarity: string | null | undefined) => Math.max(0, RANKS.indexOf(rarity ?? ''));

/** The rarest badge not celebrated before. Returns none when this phone has no record yet. */
export function pickCelebration<T extends { key: string; rarity?: string | null }>(
  seen: readonly string[] | null,
  candidates: readonly T[],
): T | null {
  if (!seen) return null;
  let pick: T | null = null;
  for (const candidate of candidates) {
    if (seen.includes(candidate.key)) continue;
    if (!pick || rankOf(candidate.rarity) > rankOf(pick.rarity)) pick = candidate;
  }
  return pick;
}
