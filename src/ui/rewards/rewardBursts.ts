import { Dimensions } from 'react-native';
import { create } from 'zustand';
import { reduceMotionNow } from '../reduceMotion';
import { type BurstKind, clampCount, DEFAULT_COUNT, throttleKind } from './burst';

export type { BurstKind } from './burst';

const MAX_BURSTS = 3;

export interface Burst {
  id: number;
  seed: number;
  /** The kind that is shown; confetti may have become a sparkle. */
  kind: BurstKind;
  /** Window coordinates of the origin. */
  x: number;
  y: number;
  count: number;
  /** Whether reduced motion was on at the start. */
  reduced: boolean;
  title?: string;
  subtitle?: string;
  /** Colour of the title and of the flash. */
  tint?: string;
}

export interface RewardRequest {
  kind: BurstKind;
  count?: number;
  /** Window coordinates. */
  x?: number;
  y?: number;
  title?: string;
  subtitle?: string;
  tint?: string;
}

/** The live bursts, oldest first. */
export const useBursts = create<{ list: readonly Burst[] }>()(() => ({ list: [] }));

let lastId = 0;
let lastConfetti: number | null = null;

export function reward({ kind: wanted, count, x, y, title, subtitle, tint }: RewardRequest): void {
  const now = Date.now();
  const kind = throttleKind(wanted, now, lastConfetti);
  if (kind === 'confetti') lastConfetti = now;
  const { width, height } = Dimensions.get('window');
  const id = ++lastId;
  const burst: Burst = {
    id,
    // With the id, two bursts in the same millisecond differ.
    seed: (now ^ Math.imul(id, 2654435761)) >>> 0,
    kind,
    x: x ?? width / 2,
    y: y ?? height * (kind === 'confetti' ? 0.62 : 0.5),
    count: clampCount(kind === wanted ? (count ?? DEFAULT_COUNT[kind]) : DEFAULT_COUNT[kind]),
    reduced: reduceMotionNow(),
    title,
    subtitle,
    tint,
  };
  useBursts.setState(({ list }) => ({ list: [...list, burst].slice(-MAX_BURSTS) }));
}

export function dismissBurst(id: number): void {
  useBursts.setState(({ list }) => ({ list: list.filter((burst) => burst.id !== id) }));
}
