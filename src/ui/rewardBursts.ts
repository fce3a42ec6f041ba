/**
 * Accepts a reward request and does nothing with it; the hook hands out that same function
 * unchanged.
 */
export type BurstKind = 'confetti' | 'hearts' | 'sparkle';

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

export function reward(_request: RewardRequest): void {}

export function useReward(): typeof reward {
  return reward;
}
