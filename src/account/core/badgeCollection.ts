import { useEffect } from 'react';
import { badgeTitle, RARITY_RANK, rarityOf } from '@/api/badgeRules';
import type { Badge } from '@/api/records/people';
import { getJSON, setJSON } from '@/api/storage';
import { celebrateNewBadges } from '@/ui/badges/badgeCelebration';

/** The screen shows itself before a badge is celebrated. */
const CELEBRATED_AFTER_MS = 450;

/** A badge that rises by a level counts as a new one. */
export const seenKey = ({ key, level, tier }: Badge): string => `${key}:${level ?? tier ?? 0}`;

/** The rarest first, and of the same rarity the latest. */
export const byRarity = (badges: readonly Badge[]): Badge[] =>
  [...badges].sort((a, b) => {
    const [since, other] = [a.since ?? '', b.since ?? ''];
    return RARITY_RANK[rarityOf(b)] - RARITY_RANK[rarityOf(a)] || (since < other ? 1 : since > other ? -1 : 0);
  });

const seenPlace = (userId: number) => `tp.badges.seen.${userId}`;

/** The badges that this person has seen on this phone; null before the first time. */
export function seenBadges(userId: number): readonly string[] | null {
  const stored = getJSON<unknown>(seenPlace(userId), null);
  return Array.isArray(stored) ? stored : null;
}

export function rememberSeen(userId: number, badges: readonly Badge[]): void {
  setJSON(seenPlace(userId), badges.map(seenKey));
}

/** Celebrates what has been won since the last look. */
export function useBadgeCelebration(badges: readonly Badge[] | undefined): void {
  useEffect(() => {
    if (!badges?.length) return;
    const candidates = badges.map((badge) => ({ key: seenKey(badge), rarity: rarityOf(badge), badge }));
    const timer = setTimeout(
      () => celebrateNewBadges(candidates, ({ badge }) => badgeTitle(badge)),
      CELEBRATED_AFTER_MS,
    );
    return () => clearTimeout(timer);
  }, [badges]);
}
