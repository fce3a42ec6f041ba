import { parseDate, SHORT_MONTHS } from '@/api/formatters';
import type { SpaceMessage } from '@/api/records/spaces';
import type { RoomTheme } from '../core/roomTheme';
import { firstLetter, personTint } from '../core/spaceKit';
import { hm } from '../core/spaceRules';

const SHORT_WEEKDAYS = ['Paz', 'Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt'];

/** The time of a board post: "10 Mar Sal · 21:00". */
export function boardTime(at: string): string {
  const date = parseDate(at);
  if (!date) return '';
  return `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]} ${SHORT_WEEKDAYS[date.getDay()]} · ${hm(date)}`;
}

/** What a message says, or what it shows where it has no words. */
export const wordsOf = ({ body, kind, video }: SpaceMessage): string =>
  body || (kind === 'voice' ? 'Sesli mesaj' : video ? 'Video' : kind === 'clip' ? 'Fotoğraf' : 'Yeni mesaj');

/** Names in the order of the people's tints. */
const NAME_COLORS = ['#fbbf24', '#fdba74', '#86efac', '#fcd34d', '#c4b5fd'] as const;

const ROLE_TAGS: Record<string, string> = { owner: 'KURUCU', mod: 'MOD' };

/** How the writer of a message is shown. */
export function authorOf({ user, bot, role }: SpaceMessage, theme: RoomTheme) {
  const isOwner = role === 'owner';
  const id = user?.id ?? 0;
  const tint = personTint(id);
  return {
    name: bot || user?.name || 'Mirelo',
    nameColor: bot ? theme.light : isOwner ? theme.main : NAME_COLORS[Math.abs(id) % NAME_COLORS.length]!,
    initial: user ? firstLetter(user.name) : 'M',
    fill: isOwner ? '#2a1a12' : tint.fill,
    letter: isOwner ? theme.light : tint.letter,
    tag: ROLE_TAGS[role ?? ''],
  };
}
