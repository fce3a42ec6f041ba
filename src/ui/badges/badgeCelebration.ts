import { rarityOf } from '@/api/badgeRules';
import type { BadgeRarity } from '@/api/records/people';
import { getJSON, setJSON } from '@/api/storage';
import { playChatSound } from '../chatSounds';
import { fx } from '../effectsSetting';
import { pickCelebration, rarityBurst } from '../rewards/burst';
import { reward } from '../rewards/rewardBursts';

const HISTORY_KEY = 'fx.badges.celebrated.v1';
const HISTORY_MAX = 300;

const TINTS: Record<BadgeRarity, string> = {
  legendary: '#fde68a',
  epic: '#e879f9',
  rare: '#22d3ee',
  common: '#ffffff',
};

export interface CelebrationCandidate {
  /** The badge's key, or the key, ":" and its level. */
  key: string;
  rarity?: string | null;
}

/** The badges celebrated on this phone; null before the first record. */
function history(): string[] | null {
  const stored = getJSON<unknown>(HISTORY_KEY, null);
  return Array.isArray(stored) ? stored : null;
}

function record(keys: readonly string[]): void {
  setJSON(HISTORY_KEY, [...new Set([...(history() ?? []), ...keys])].slice(-HISTORY_MAX));
}

/** Celebrates one badge, and records it if it has a key. */
export function celebrateBadge(subtitle: string, badge?: { key?: string | null; rarity?: string | null }): void {
  if (badge?.key) record([badge.key]);
  const rarity = rarityOf(badge ?? {});
  reward({ ...rarityBurst(rarity), title: 'YENİ ROZET!', subtitle, tint: TINTS[rarity] });
  playChatSound('reward');
  fx.reward();
}

/** Celebrates the rarest badge that is new on this phone, and records all of them. */
export function celebrateNewBadges<T extends CelebrationCandidate>(
  candidates: readonly T[],
  label: (candidate: T) => string,
): T | null {
  if (!candidates.length) return null;
  const seen = history();
  const keys = candidates.map((candidate) => candidate.key);
  // Push notices record the key without a level, which covers all levels.
  const noticed = keys.filter((key) => seen?.includes(key.split(':', 1)[0]!));
  const pick = pickCelebration(seen && [...seen, ...noticed], candidates);
  record(keys);
  if (pick) celebrateBadge(label(pick), { rarity: pick.rarity });
  return pick;
}
