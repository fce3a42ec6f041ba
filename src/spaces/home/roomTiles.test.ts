import type { ListedRoom } from '@/api/records/spaces';
import { countdownLabel, rowSubtitle, tilesOf } from './roomTiles';

const NOW = Date.parse('2026-05-01T12:00:00Z');
const timer = (at: string, title = 'Finale') =>
  ({ widgets: [{ type: 'countdown', title, at }] }) as Partial<ListedRoom>;
const room = (format: ListedRoom['format'], more: Partial<ListedRoom> = {}): ListedRoom => ({
  ...{ id: 1, space_id: 1, name: format, format, color: 'violet', pattern: 'glow', widgets: [], reactions: [] },
  ...{ role_only: null, post_role: null, messages_count: 0, last_message_at: null, new_count: 0 },
  ...more,
});

const layout = (...rooms: ListedRoom[]) =>
  tilesOf(rooms).map((tile) => (tile.kind === 'pair' ? `${tile.room.name}+${tile.second?.name ?? ''}` : tile.kind));

test('only galleries and boards that follow one another share a line', () => {
  const [chat, gallery, board] = [room('chat'), room('gallery'), room('board')];
  expect(layout(gallery, board, gallery)).toEqual(['gallery+board', 'gallery+']);
  expect(layout(gallery, chat, board)).toEqual(['gallery+', 'row', 'board+']);
});

test('a countdown makes a banner, also when its time has come, but not of a room kept for a role', () => {
  const past = timer('2026-05-01T11:00:00Z');
  expect(layout(room('topics', past), room('chat', { ...past, role_only: 'mod' }), room('voice', past))).toEqual([
    'wide',
    'row',
    'row',
  ]);
  expect(countdownLabel(room('topics', past), NOW)).toBe('');
  expect(countdownLabel(room('chat', timer('2026-05-04T02:00:00Z')), NOW)).toBe('FİNALE 2G 14S');
  expect(countdownLabel(room('chat', timer('2026-05-04T02:00:00Z', '')), NOW)).toBe('2G 14S');
});

const someone = { id: 1, name: 'Umut', avatar: null, mic: true, cam: false };

test.each<[string, ListedRoom]>([
  ['Yalnızca Destekçi rolü', room('voice', { role_only: 'supporter', new_count: 3 })],
  ['Yalnızca Yönetici rolü', room('chat', { role_only: 'mod' })],
  ['Sesli oda', room('voice', { voice: { count: 0, people: [] } })],
  [
    'Seste 3 kişi · ekran paylaşılıyor',
    room('voice', { voice: { count: 3, people: [someone, { ...someone, cam: true }] } }),
  ],
  ['Birlikte izleniyor · Kısa film', room('chat', { watch: { title: 'Kısa film' }, new_count: 4 })],
  ['Konular · 99+ yeni', room('topics', { new_count: 150 })],
])('a row says "%s"', (subtitle, listed) => {
  expect(rowSubtitle(listed, { mod: 'Yönetici' })).toBe(subtitle);
});
