import { sanitizeShowcase, sortBadges } from '@/api/badgeRules';
import type { Badge, BadgeChoice, CatalogBadge, MyBadges } from '@/api/records/people';

const isSameList = (a: readonly string[], b: readonly string[]) =>
  a.length === b.length && a.every((key, index) => key === b[index]);

/** The showcase has an order, what is hidden has none. */
export const isSameChoice = (a: BadgeChoice, b: BadgeChoice): boolean =>
  isSameList(a.showcase, b.showcase) && isSameList([...a.hidden].sort(), [...b.hidden].sort());

export interface Collection {
  earned: Badge[];
  /** What the showcase really shows, in its order. */
  slots: Badge[];
  locked: CatalogBadge[];
}

/** The badges as the screen lists them, with what the user has chosen so far. */
export function collectionOf({ badges, catalog = [] }: MyBadges, choice: BadgeChoice, max: number): Collection {
  const byKey = new Map(badges.map((badge) => [badge.key, badge]));
  return {
    earned: sortBadges(badges),
    slots: sanitizeShowcase(choice.showcase, [...byKey.keys()], choice.hidden, max).map((key) => byKey.get(key)!),
    locked: catalog.filter(({ key }) => !byKey.has(key)),
  };
}

/** What the server is sent: without badges that are hidden or gone. */
export const cleanChoice = ({ showcase, hidden }: BadgeChoice, badges: readonly Badge[], max: number): BadgeChoice => ({
  showcase: sanitizeShowcase(
    showcase,
    badges.map(({ key }) => key),
    hidden,
    max,
  ),
  hidden,
});

/** Stands on a badge that nobody can earn just now, or not for long. */
export function lockedTag({ placeholder, kind, event_ends }: CatalogBadge): string | null {
  if (placeholder) return 'Yakında';
  return kind === 'event' && event_ends ? 'Etkinlik' : null;
}
