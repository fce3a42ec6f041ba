import { inOneLine, parseDate } from '@/api/formatters';
import type { SpaceEvent } from '@/api/records/spaces';
import { eventWhen, firstName } from '../core/spaceRules';

const MONTHS = ['OCA', 'ŞUB', 'MAR', 'NİS', 'MAY', 'HAZ', 'TEM', 'AĞU', 'EYL', 'EKİ', 'KAS', 'ARA'];
const NAMED = 2;

/** What stands on the leaf of a calendar. */
export function dateTile(startsAt: string): { month: string; day: string } {
  const date = parseDate(startsAt);
  return date ? { month: MONTHS[date.getMonth()]!, day: String(date.getDate()) } : { month: '', day: '' };
}

/** How much of the room is taken, from 0 to 1. */
export const fillOf = ({ going_count, capacity }: Pick<SpaceEvent, 'going_count' | 'capacity'>): number =>
  capacity ? Math.min(1, going_count / capacity) : 0;

/** "Kaan, Selin ve 12 kişi". */
export function goingLine({ going, going_count }: Pick<SpaceEvent, 'going' | 'going_count'>): string {
  const named = going.slice(0, NAMED).map(({ name }) => firstName(name));
  const others = Math.max(0, going_count - named.length);
  return `${named.join(', ')}${others ? ` ve ${others} kişi` : ''}`;
}

/** The event as a text for other apps. */
export function eventText({ title, starts_at, ends_at, place_name, space }: SpaceEvent, now?: Date): string {
  const parts = [title, eventWhen(starts_at, ends_at, now), place_name, space.name];
  return `${inOneLine(...parts)} (Mirelo)`;
}

/** Where a map looks for the place. */
export function directionsUrl({ place_name, place_detail }: Pick<SpaceEvent, 'place_name' | 'place_detail'>): string {
  const place = [place_name, place_detail].filter(Boolean).join(', ');
  return `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(place)}`;
}
