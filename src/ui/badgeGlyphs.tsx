import type { Badge } from '@/api/records/people';

export { BADGE_COLORS, badgeColors, RARITY_TINT, type RarityTint } from './badgePalette';
export { useBadgeSheet } from './badgeSheetStore';

export function BadgeGlyph(_props: { badge: Badge; size: number }): React.ReactNode {
  return null;
}

export function BadgeIcon(_props: { badge: Badge; size?: number; interactive?: boolean }): React.ReactNode {
  return null;
}

export function BadgeRow(_props: {
  badges: readonly Badge[] | null | undefined;
  size?: number;
  max?: number;
  interactive?: boolean;
}): React.ReactNode {
  return null;
}

export function VerifiedSeal(_props: { size?: number }): React.ReactNode {
  return null;
}
