import type { SpaceColorKey } from '@/api/records/spaces';

interface SpaceColor {
  main: string;
  light: string;
  soft: string;
  label: string;
}

/** The named colour sets, in the order in which the designer offers them. */
export const SPACE_COLORS: Record<SpaceColorKey, SpaceColor> = {
  orange: { main: '#f97316', light: '#fdba74', soft: 'rgba(249,115,22,0.16)', label: 'Turuncu' },
  violet: { main: '#8b5cf6', light: '#c4b5fd', soft: 'rgba(139,92,246,0.16)', label: 'Mor' },
  pink: { main: '#ec4899', light: '#f9a8d4', soft: 'rgba(236,72,153,0.16)', label: 'Pembe' },
  blue: { main: '#3b82f6', light: '#93c5fd', soft: 'rgba(59,130,246,0.16)', label: 'Mavi' },
  green: { main: '#22c55e', light: '#86efac', soft: 'rgba(34,197,94,0.16)', label: 'Yeşil' },
};

/** A custom colour: "#" and six hexadecimal digits. */
export const isHex = (value: unknown): value is string => typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value);

/** The key of a named colour set; violet for everything else. */
export const colorKey = (color: unknown): SpaceColorKey =>
  Object.hasOwn(SPACE_COLORS, String(color)) ? (color as SpaceColorKey) : 'violet';

function channels(hex: string): number[] {
  const all = Number.parseInt(hex.slice(1), 16);
  return [all >> 16, (all >> 8) & 255, all & 255];
}

/** Writes a custom colour with an opacity from 0 to 1. */
export const rgba = (hex: string, alpha: number): string => `rgba(${channels(hex).join(',')},${alpha})`;

/** A blend of two colours: all `a` at 0, all `b` at 1. */
export function mix(a: string, b: string, t: number): string {
  const other = channels(b);
  const blended = channels(a).map((channel, i) => Math.round(channel * (1 - t) + other[i]! * t));
  return `#${blended.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

/** How light a colour looks, from 0 to 1, as the accessibility guidelines reckon it. */
export function luminance(hex: string): number {
  const [r, g, b] = channels(hex).map((channel) => {
    const c = channel / 255;
    return c <= 0.03928 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * r! + 0.7152 * g! + 0.0722 * b!;
}

/** The colour set of a room. A custom colour gets one of its own, even when it equals a named one. */
export function colorOf(color: unknown): SpaceColor {
  if (!isHex(color)) return SPACE_COLORS[colorKey(color)];
  const main = color.toLowerCase();
  return { main, light: mix(main, '#ffffff', 0.45), soft: rgba(main, 0.16), label: 'Özel renk' };
}
