import type {
  HotRoom,
  Room,
  Space,
  SpaceEvent,
  SpaceEventRow,
  SpaceHome,
  SpaceInvitePreview,
  SpaceMessage,
  SpacePerson,
} from '@/api/records/spaces';
import { usernameOf } from '../accounts/demoAccounts';
import { demoState } from '../demoState';
import { MOCK_ME_ID } from '../people/demoPeople';
import { PERSONAL, TRAVELLER } from '../personas';
import { newPoll, newRoom } from './roomRules';

// People ---------------------------------------------------------------------

const person = (id: number, name: string, username: string): SpacePerson => ({
  id,
  name,
  username,
  avatar: null,
  verified: false,
});

export const STREAMER = person(41, 'Aras Tuna', 'aras.tuna');
const KAAN = person(TRAVELLER.id, TRAVELLER.name, TRAVELLER.handle);
const SELIN = person(43, 'Selin Aydın', 'selin.aydin');
const BORA = person(44, 'Bora Kılıç', 'bora.kilic');
const IPEK = person(45, 'İpek Yurt', 'ipek.yurt');

export function spaceMe(): SpacePerson {
  const account = demoState.personal;
  return account
    ? person(MOCK_ME_ID, account.name, usernameOf(account))
    : person(MOCK_ME_ID, PERSONAL.name, PERSONAL.username);
}

// The space ------------------------------------------------------------------

const PLACE = { name: 'Nar Kahve', district: 'Kaleiçi' } as const;

export const demoSpace = (): Space => ({
  id: 1,
  code: 'gecevardiyasi',
  name: 'Gece Vardiyası',
  initials: 'GV',
  about: 'Aras’ın izleyicileri burada: gece yayınları, oyun geceleri, yayın sonrası sohbet.',
  color: 'violet',
  template: 'streamer',
  members_count: 12_480,
  here_count: 1032,
  rules: ['Saygılı ol', "Spoiler'ı etiketle", 'Reklam yok'],
  role: 'member',
  can_manage: false,
});

/** Gives a time that lies so many minutes from now, as the server writes it. */
export type InMinutes = (minutes: number) => string;

export const demoEvent = (at: InMinutes): SpaceEvent => ({
  id: 31,
  title: 'Oyun gecesini birlikte izliyoruz',
  starts_at: at(6 * 60),
  ends_at: at(9 * 60),
  place_name: PLACE.name,
  place_detail: `${PLACE.district}, Antalya · büyük ekran var`,
  note: 'Kasada Gece Vardiyası dersen %10 indirim var. Erken gelen ön masalara geçer.',
  capacity: 20,
  going_count: 14,
  maybe_count: 6,
  my_rsvp: 'going',
  host: STREAMER,
  going: [KAAN, SELIN, IPEK, BORA],
  space: { id: 1, name: demoSpace().name },
  can_manage: false,
});

const liveNow = (at: InMinutes): SpaceEventRow => ({
  id: 30,
  title: 'Aras yayında',
  starts_at: at(-40),
  ends_at: at(80),
  place_name: null,
  going_count: 3214,
  maybe_count: 0,
  my_rsvp: null,
});

const hotRooms = (at: InMinutes): HotRoom[] => [
  {
    room_id: 11,
    name: 'Oyun gecesi',
    format: 'chat',
    last: 'Selin: “Gece Ekibi bu hafta kupayı alır, not edin”',
    last_at: at(-4),
    new_count: 86,
  },
  {
    room_id: 12,
    name: 'Klip yarışması',
    format: 'gallery',
    last: '9 klip gönderildi',
    last_at: at(-20),
    new_count: 31,
  },
  {
    room_id: 15,
    name: 'Oyun önerileri',
    format: 'topics',
    last: 'Bora: indie korku oyunu arıyor',
    last_at: at(-60),
    new_count: 5,
  },
];

export function demoHome(at: InMinutes, { id, title, starts_at, ends_at }: SpaceEvent): SpaceHome {
  const meeting = { id, title, starts_at, ends_at, place_name: `${PLACE.name}, ${PLACE.district}` };
  return {
    space: demoSpace(),
    summary: {
      days: 2,
      messages: 312,
      items: [
        'Cuma oyun gecesi ekipleri belli oldu, 12 kişi yazıldı. Sen de listedesin.',
        'Aras klip yarışmasını başlattı, son gün pazar.',
        'Kurallara “spoiler etiketi” eklendi.',
      ],
    },
    now: [liveNow(at)],
    today: [{ ...meeting, going_count: 14, maybe_count: 6, my_rsvp: null }],
    hot: hotRooms(at),
    rooms_count: 12,
    roles: { mod: 'Moderatör', supporter: 'Destekçi' },
  };
}

export function demoInvitation(code: string): SpaceInvitePreview {
  const { name, about, initials, color, members_count, here_count, rules } = demoSpace();
  return {
    code,
    member: false,
    space_id: null,
    inviter: KAAN,
    space: { name, about, initials, color, members_count, here_count, rules },
    friends: [SELIN, IPEK, BORA],
    friends_more: 2,
    inside: [
      { kind: 'room', title: 'Aras şu an yayında', sub: '3.214 izleyici' },
      { kind: 'room', title: 'Oyun gecesi ekipleri', sub: '86 mesaj, bugün' },
      { kind: 'event', title: `Cumartesi buluşma, ${PLACE.district}`, sub: '14 kişi' },
    ],
  };
}

// Rooms ----------------------------------------------------------------------

export function demoRooms(at: InMinutes): Room[] {
  const room = (
    id: number,
    name: string,
    section: string,
    format: Room['format'],
    color: Room['color'],
    more: Partial<Room> = {},
  ) => ({
    ...newRoom({ id, space_id: 1, name, section, format, color, last_message_at: at(-30) }),
    ...more,
  });
  return [
    room(11, 'Oyun gecesi', 'Yayın', 'chat', 'orange', {
      pattern: 'hex',
      widgets: [
        { type: 'countdown', title: 'Oyun gecesine', at: at(62 * 60) },
        {
          type: 'leaderboard',
          title: 'Haftanın puanları',
          rows: [
            { name: 'Gece Ekibi', score: 24 },
            { name: 'Kartallar', score: 21 },
          ],
        },
        { type: 'poll', title: 'Anket', message_id: 1 },
      ],
      reactions: ['🎮', '🏆'],
      messages_count: 48,
    }),
    room(12, 'Klipler', 'Yayın', 'gallery', 'pink', {
      widgets: [{ type: 'countdown', title: 'Haftanın klibi yarışması', at: at(78 * 60) }],
    }),
    room(13, 'Yayın takvimi', 'Yayın', 'board', 'blue', { post_role: 'mod' }),
    room(14, 'Yayın sonrası', 'Sohbet', 'voice', 'green'),
    room(15, 'Oyun önerileri', 'Sohbet', 'topics', 'violet'),
    room(16, 'Destekçi köşesi', 'Sohbet', 'chat', 'violet', { role_only: 'supporter' }),
    room(10, 'Duyurular', 'Yayın', 'chat', 'orange', { post_role: 'mod', last_message_at: at(-10 * 60) }),
  ];
}

// Messages -------------------------------------------------------------------

/** Makes a message with the next id. */
export type NewMessage = (
  roomId: number,
  user: SpacePerson,
  body: string | null,
  minutesAgo: number,
  more?: Partial<SpaceMessage>,
) => SpaceMessage;

const photo = { thumb: '', feed: '', width: 1080, height: 1350 };
export const emptyPhoto = (color: string) => ({ ...photo, color });

const TEAMS = `Ekipler belli oldu. Aşağıda; değişiklik isteyen cuma 18:00’e kadar yazsın.
Kartallar · Kaan, İpek, Umut
Gece Ekibi · Selin, Sen, Bora`;

/** The poll of the first room, which is no part of the conversation. */
export const demoPoll = (message: NewMessage): SpaceMessage => {
  const poll = newPoll(['Bulmaca gecesi', 'Ortak strateji']);
  poll.options[0]!.votes = 128;
  poll.options[1]!.votes = 84;
  return { ...message(11, STREAMER, 'Cuma hangi oyun?', 300, { kind: 'poll', poll: { ...poll, total: 212 } }), id: 1 };
};

export function demoMessages(message: NewMessage, at: InMinutes): SpaceMessage[] {
  const clip = (user: SpacePerson, body: string, minutes: number, votes_count: number, color: string) =>
    message(12, user, body, minutes, { kind: 'clip', votes_count, media: emptyPhoto(color) });
  return [
    message(11, STREAMER, TEAMS, 38, {
      reactions: [
        { e: '🔥', n: 34, me: true },
        { e: '👏', n: 12, me: false },
      ],
      replies_count: 12,
    }),
    message(11, KAAN, 'Kartallar hazır, bu sefer ilk bulmacayı ben çözüyorum', 35),
    message(11, SELIN, 'Gece Ekibi bu hafta kupayı alır, not edin', 34, { reactions: [{ e: '😂', n: 8, me: false }] }),
    clip(KAAN, 'Son saniye kurtarış', 120, 184, '#7c3aed'),
    { ...clip(SELIN, 'Dörtlü seri', 200, 152, '#db2777'), voted: true },
    clip(BORA, 'Yayında kopma anı', 260, 61, '#0ea5e9'),
    clip(IPEK, 'Harita sırrı', 300, 40, '#16a34a'),
    message(13, STREAMER, 'bu akşam yayın', 90, { kind: 'board', at: at(4 * 60) }),
    message(15, BORA, 'İndie korku önerisi olan?', 60, { replies_count: 5 }),
  ];
}
