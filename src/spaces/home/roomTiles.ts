import { trUpper } from '@/api/formatters';
import type { ListedRoom, SpaceColorKey, SpaceHome } from '@/api/records/spaces';
import { colorKey, colorOf, isHex, mix } from '../core/spaceColors';
import { countdown, formatLabel, newLabel } from '../core/spaceRules';

/** How a room is drawn: across the width as a banner or a row, or two side by side. */
export type Tile =
  { kind: 'wide' | 'row'; room: ListedRoom } | { kind: 'pair'; room: ListedRoom; second: ListedRoom | null };

const timerOf = ({ widgets }: ListedRoom) => widgets.find((widget) => widget.type === 'countdown');

/** Lays out the rooms of one section. Only galleries and boards that follow one another share a line. */
export function tilesOf(rooms: readonly ListedRoom[]): Tile[] {
  const tiles: Tile[] = [];
  for (const room of rooms) {
    const { format, role_only } = room;
    const last = tiles.at(-1);
    if (format === 'gallery' || format === 'board') {
      if (last?.kind === 'pair' && !last.second) last.second = room;
      else tiles.push({ kind: 'pair', room, second: null });
    } else {
      const isWide = format !== 'voice' && !role_only && timerOf(room);
      tiles.push({ kind: isWide ? 'wide' : 'row', room });
    }
  }
  return tiles;
}

export interface TileColors {
  main: string;
  light: string;
  tint: string;
  from: string;
  to: string;
}

const SHADES: Record<SpaceColorKey, Pick<TileColors, 'from' | 'to' | 'tint'>> = {
  orange: { from: '#7c2d12', to: '#1c0f08', tint: '#1c1208' },
  violet: { from: '#4c1d95', to: '#120a1f', tint: '#13101e' },
  pink: { from: '#831843', to: '#1a0a12', tint: '#1a0f16' },
  blue: { from: '#1e3a8a', to: '#0a1020', tint: '#0b1a24' },
  green: { from: '#14532d', to: '#08140c', tint: '#0d1a12' },
};

/** Rooms that are open to one role only are amber. */
const KEPT = { main: '#fbbf24', light: '#fcd34d', tint: '#17140b' };

export function tileColors({ color, role_only }: Pick<ListedRoom, 'color' | 'role_only'>): TileColors {
  const { main, light } = colorOf(color);
  const shades = isHex(color)
    ? { from: mix(main, '#000000', 0.55), to: mix(main, '#000000', 0.9), tint: mix(main, '#000000', 0.88) }
    : SHADES[colorKey(color)];
  return { main, light, ...shades, ...(role_only && KEPT) };
}

/** "FİNALE 2G 14S", while the time runs. */
export function countdownLabel(room: ListedRoom, now?: number): string {
  const timer = timerOf(room);
  const left = countdown(timer?.at, now);
  return left ? trUpper(`${timer?.title ?? ''} ${left}`).trim() : '';
}

/** What screen readers say of a banner or a half tile. */
export const tileLabel = ({ name, format, new_count }: ListedRoom): string =>
  `${name}, ${formatLabel(format)}${new_count ? `, ${newLabel(new_count)} yeni` : ''}`;

/** What stands below the name in a row. */
export function rowSubtitle(room: ListedRoom, roles: SpaceHome['roles']): string {
  const { role_only, format, voice, watch, new_count } = room;
  if (role_only) {
    const role = role_only === 'mod' ? roles?.mod || 'Moderatör' : roles?.supporter || 'Destekçi';
    return `Yalnızca ${role} rolü`;
  }
  if (format === 'voice') {
    if (!voice?.count) return 'Sesli oda';
    const shared = voice.people.some(({ cam }) => cam);
    return `Seste ${voice.count} kişi${shared ? ' · ekran paylaşılıyor' : ''}`;
  }
  if (watch) return `Birlikte izleniyor · ${watch.title}`;
  return `${formatLabel(format)}${new_count ? ` · ${newLabel(new_count)} yeni` : ''}`;
}
