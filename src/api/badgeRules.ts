import { trCompare } from './formatters';
import type { Badge, BadgeChoice, BadgeRarity } from './records/people';

/** Most badges in a profile's showcase. */
export const SHOWCASE_MAX = 3;

export const RARITY_RANK: Record<BadgeRarity, number> = { common: 1, rare: 2, epic: 3, legendary: 4 };

export const RARITY_LABEL: Record<BadgeRarity, string> = {
  common: 'Sıradan',
  rare: 'Nadir',
  epic: 'Destansı',
  legendary: 'Efsanevi',
};

type Keys = readonly string[];

export function rarityOf(badge: Pick<Badge, 'rarity'>): BadgeRarity {
  return badge.rarity && Object.hasOwn(RARITY_RANK, badge.rarity) ? (badge.rarity as BadgeRarity) : 'common';
}

export function sortBadges(badges: readonly Badge[]): Badge[] {
  return [...badges].sort(
    (a, b) =>
      (b.priority ?? 0) - (a.priority ?? 0) ||
      RARITY_RANK[rarityOf(b)] - RARITY_RANK[rarityOf(a)] ||
      trCompare(a.label, b.label),
  );
}

export function sanitizeShowcase(keys: Keys, owned: Keys, hidden: Keys = [], max = SHOWCASE_MAX): string[] {
  const allowed = new Set(owned.filter((key) => !hidden.includes(key)));
  return [...new Set(keys)].filter((key) => allowed.has(key)).slice(0, max);
}

/** The badges that a profile shows: the chosen ones, else the first in the default order. */
export function showcaseOf(badges: readonly Badge[], chosen: Keys, hidden: Keys, max = SHOWCASE_MAX): Badge[] {
  const visible = badges.filter((badge) => !badge.hidden && !hidden.includes(badge.key));
  const byKey = new Map(visible.map((badge) => [badge.key, badge]));
  const keys = sanitizeShowcase(chosen, [...byKey.keys()], [], max);
  return keys.length ? keys.map((key) => byKey.get(key)!) : sortBadges(visible).slice(0, max);
}

export function toggleShowcase(keys: Keys, key: string, max = SHOWCASE_MAX): string[] {
  if (keys.includes(key)) return keys.filter((other) => other !== key);
  return keys.length >= max ? [...keys] : [...keys, key];
}

export function moveInShowcase(keys: Keys, index: number, delta: number): string[] {
  const moved = [...keys];
  const target = index + delta;
  if (index in keys && target in keys) [moved[index], moved[target]] = [keys[target]!, keys[index]!];
  return moved;
}

export function reorderShowcase(keys: Keys, from: number, to: number): string[] {
  const moved = [...keys];
  if (!(from in keys)) return moved;
  const [key] = moved.splice(from, 1);
  // Below zero, splice would count from the end.
  moved.splice(Math.max(0, to), 0, key!);
  return moved;
}

export function setHidden({ showcase, hidden }: BadgeChoice, key: string, hide: boolean): BadgeChoice {
  const others = hidden.filter((other) => other !== key);
  return hide
    ? {
        showcase: showcase.filter((other) => other !== key),
        hidden: hidden.includes(key) ? [...hidden] : [...hidden, key],
      }
    : { showcase: [...showcase], hidden: others };
}

export function badgeTitle(badge: Pick<Badge, 'key' | 'label' | 'level_label' | 'tier_label'>): string {
  // The years of a "veteran" stand in its label already, unless the server names a level.
  const level = badge.level_label || (badge.key === 'veteran' ? null : badge.tier_label);
  return level ? `${badge.label} · ${level}` : badge.label;
}
