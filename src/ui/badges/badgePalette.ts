/*
 * Turns a badge's colour name and its rarity into the colours it is drawn with. Names arrive as
 * free text and go through a function with a fallback, while rarities are a closed type and are
 * looked up straight in a complete table.
 */
import type { BadgeRarity } from '@/api/records/people';

/** Light, middle and dark. */
export type Stops = readonly [string, string, string];

/** The gradients that a badge record chooses by name. */
export const BADGE_COLORS = {
  amber: ['#fde68a', '#f59e0b', '#b45309'],
  sky: ['#bae6fd', '#38bdf8', '#0369a1'],
  violet: ['#ddd6fe', '#8b5cf6', '#5b21b6'],
  indigo: ['#c7d2fe', '#6366f1', '#3730a3'],
  emerald: ['#a7f3d0', '#10b981', '#047857'],
  rose: ['#fecdd3', '#f43f5e', '#be123c'],
  zinc: ['#e4e4e7', '#a1a1aa', '#52525b'],
  fuchsia: ['#f5d0fe', '#d946ef', '#a21caf'],
  teal: ['#99f6e4', '#14b8a6', '#0f766e'],
  orange: ['#fed7aa', '#f97316', '#c2410c'],
} as const satisfies Record<string, Stops>;

/**
 * Object.hasOwn keeps inherited keys out: 'constructor' would otherwise yield a function in place
 * of three colours. Null, undefined and an unknown name such as 'gold' all give violet.
 */
export function badgeColors(name: string | null | undefined): Stops {
  return name && Object.hasOwn(BADGE_COLORS, name)
    ? BADGE_COLORS[name as keyof typeof BADGE_COLORS]
    : BADGE_COLORS.violet;
}

export interface RarityTint {
  fg: string;
  glow: string;
  ring: Stops;
}

/**
 * The Record type makes a rarity without a tint a compile error, so lookups here need no fallback.
 */
export const RARITY_TINT: Record<BadgeRarity, RarityTint> = {
  common: { fg: '#a1a1aa', glow: 'transparent', ring: ['#3f3f46', '#52525b', '#3f3f46'] },
  rare: { fg: '#38bdf8', glow: 'rgba(56,189,248,0.45)', ring: ['#7dd3fc', '#0ea5e9', '#7dd3fc'] },
  epic: { fg: '#c084fc', glow: 'rgba(192,132,252,0.55)', ring: ['#e9d5ff', '#a855f7', '#e9d5ff'] },
  legendary: { fg: '#fbbf24', glow: 'rgba(251,191,36,0.6)', ring: ['#fde68a', '#f472b6', '#818cf8'] },
};
