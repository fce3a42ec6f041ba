import { inOneLine } from '@/api/formatters';
import type { ListedRoom, SpaceHome } from '@/api/records/spaces';
import { ago, firstName, num } from '../core/spaceRules';

const MANY = 999;

/** What happened while the user was away, counted. */
export const summaryCount = ({ days, messages }: NonNullable<SpaceHome['summary']>): string =>
  `${days} gün · ${messages >= MANY ? '999+' : num(messages)} mesaj`;

/** The room that a message from the front page goes to. */
export const writeTarget = (rooms: readonly ListedRoom[] = []): ListedRoom | undefined =>
  rooms.find(({ format, post_role }) => (format === 'chat' || format === 'topics') && !post_role);

/** The place of an event with what follows it; the latter alone when there is no place. */
export const afterPlace = (place: string | null, text: string): string => (place ? `${place} · ${text}` : text);

export const lastWords = (last: string | null, at: string | null, now?: number): string =>
  inOneLine(last, ago(at, now));

interface Friends {
  friends: readonly { name: string }[];
  friends_more: number;
}

export function friendsLine({ friends, friends_more }: Friends): string {
  const names = friends.map(({ name }) => firstName(name)).join(', ');
  return friends_more ? `${names} ve tanıdığın ${friends_more} kişi daha burada` : `${names} burada`;
}

/** The dot before what goes on in a space: events, then the first other entry, then the rest. */
export function insideColor(kind: 'room' | 'event', index: number): string {
  if (kind === 'event') return '#c4b5fd';
  return index === 0 ? '#ef4444' : '#86efac';
}
