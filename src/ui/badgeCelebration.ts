export interface CelebrationCandidate {
  key: string;
  rarity?: string | null;
}

export function celebrateBadge(_subtitle: string, _badge?: { key?: string; rarity?: string | null }): void {}

export function celebrateNewBadges<T extends CelebrationCandidate>(
  _candidates: readonly T[],
  _label: (candidate: T) => string,
): T | null {
  return null;
}
