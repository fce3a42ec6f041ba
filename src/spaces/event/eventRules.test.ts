import type { SpaceEvent } from '@/api/records/spaces';
import { dateTile, directionsUrl, eventText, fillOf, goingLine } from './eventRules';

const people = (...names: string[]) => names.map((name, id) => ({ id, name, avatar: null }));

test.each([
  [people('Kaan Demirel', 'Selin Aydın', 'İpek', 'Bora'), 14, 'Kaan, Selin ve 12 kişi'],
  [people('Kaan Demirel'), 1, 'Kaan'],
  [people('Kaan Demirel'), 3, 'Kaan ve 2 kişi'],
  // The counts may lag behind the sample.
  [people('Kaan', 'Selin'), 1, 'Kaan, Selin'],
])('of those who come, two are named', (going, going_count, line) => {
  expect(goingLine({ going, going_count })).toBe(line);
});

test('a full event is never more than full, and one without a limit is not filled', () => {
  expect([7, 14, 20].map((going_count) => fillOf({ going_count, capacity: 14 }))).toEqual([0.5, 1, 1]);
  expect(fillOf({ going_count: 5, capacity: null })).toBe(0);
  expect(fillOf({ going_count: 5, capacity: 0 })).toBe(0);
});

test('an event is shared with what is known of it', () => {
  const event = {
    title: 'Buluşma',
    starts_at: new Date(2026, 4, 2, 19).toISOString(),
    ends_at: null,
    place_name: 'Kahve & Kitap',
    place_detail: 'Kat 2',
    space: { id: 1, name: 'Gece Vardiyası' },
  } as SpaceEvent;
  const now = new Date(2026, 4, 1, 12);
  expect(eventText(event, now)).toBe('Buluşma · Yarın · 19:00 · Kahve & Kitap · Gece Vardiyası (Mirelo)');
  expect(eventText({ ...event, place_name: null }, now)).toBe('Buluşma · Yarın · 19:00 · Gece Vardiyası (Mirelo)');
  expect(dateTile(event.starts_at)).toEqual({ month: 'MAY', day: '2' });
  expect(new URL(directionsUrl(event)).searchParams.get('query')).toBe('Kahve & Kitap, Kat 2');
});
