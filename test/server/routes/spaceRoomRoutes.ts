import type { Room, RoomFormat, RoomSort, RoomWidget } from '@/api/records/spaces';
import { nextVote } from '@/demo/spaces/roomRules';
import { numberOf, text } from '../chatAccess.ts';
import { type Call, FileAnswer, type HttpCore, Refusal } from '../core.ts';
import { manages, type RoomPlace, reaches, type Spaces, type StoredSpaceMessage } from '../spaces.ts';
import { type LiveInRoom, listedRoom, roomMessages, roomView, visibleRooms } from '../spaceViews.ts';
import type { StoredFile } from '../world.ts';
import type { Signed } from './accountRoutes.ts';
import { guardManager, refused, SPACES } from './spacesRoutes.ts';

const WIDGETS_MAX = 4;
const REACTIONS_MAX = 8;
/** What the room designer may change. */
const CHANGEABLE: readonly (keyof Room)[] = [
  'name',
  'section',
  'format',
  'color',
  'pattern',
  'widgets',
  'reactions',
  'role_only',
  'post_role',
];

function checkChanges({ widgets = [], reactions = [] }: { widgets?: RoomWidget[]; reactions?: string[] }): void {
  const types = new Set(widgets.map(({ type }) => type));
  if (widgets.length > WIDGETS_MAX || types.size < widgets.length)
    throw refused('En çok 4 parça, her türden bir tane sabitlenebilir.');
  if (reactions.length > REACTIONS_MAX) throw refused('En çok 8 tepki eklenebilir.');
}

export function addSpaceRoomRoutes(core: HttpCore, spaces: Spaces, signed: Signed, live: LiveInRoom): void {
  const { world } = spaces;
  /** Below one room, for those who may enter it. */
  const inRoom = (method: string, path: string, handler: (place: RoomPlace, call: Call) => unknown) =>
    core.route(
      method,
      `${SPACES}/rooms/{}${path}`,
      signed((call, account) => handler(spaces.roomPlaceOf(account, Number(call.params[0])), call)),
    );
  const show = (place: RoomPlace, { id }: StoredSpaceMessage) => ({
    message: roomMessages(spaces, place).find((message) => message.id === id),
  });
  const keep = async (files: Call['files'], field: string): Promise<StoredFile | null> => {
    const file = files.find((one) => one.field === field)?.file;
    if (!file) return null;
    const stored = { id: world.nextId(), bytes: await file.bytes(), mime: file.type, name: file.name };
    world.files.set(stored.id, stored);
    return stored;
  };

  // Rooms ----------------------------------------------------------------------

  core.route(
    'GET',
    `${SPACES}/{}/rooms`,
    signed(({ params }, account) => {
      const place = spaces.placeOf(account, Number(params[0]));
      const rooms = visibleRooms(spaces, place).map((room) => listedRoom(spaces, place, room, live));
      return { can_manage: manages(place.member), rooms };
    }),
  );
  core.route(
    'POST',
    `${SPACES}/{}/rooms`,
    signed(({ params, body }, account) => {
      const place = spaces.placeOf(account, Number(params[0]));
      guardManager(place);
      const name = text(body.name).trim().slice(0, 40);
      if (name.length < 2) throw refused('Odanın adı en az 2 harf olmalı.');
      const format = (text(body.format) || 'chat') as RoomFormat;
      const room = spaces.addRoom(place.space, name, format, text(body.section) || null);
      if (body.color) room.color = text(body.color);
      return { room };
    }),
  );
  inRoom('GET', '', (place, { query }) => {
    const parent = numberOf(query.get('parent'));
    const after = numberOf(query.get('after'));
    return roomView(spaces, place, { parent, after, sort: query.get('sort') as RoomSort | null }, live);
  });
  inRoom('PATCH', '', (place, { body }) => {
    guardManager(place);
    checkChanges(body);
    for (const field of CHANGEABLE) if (field in body) Object.assign(place.room, { [field]: body[field] });
    return { room: place.room };
  });
  inRoom('DELETE', '', (place) => {
    guardManager(place);
    spaces.rooms.delete(place.room.id);
    spaces.messages = spaces.messages.filter(({ roomId }) => roomId !== place.room.id);
  });
  inRoom('POST', '/cover', async (place, { files }) => {
    guardManager(place);
    const photo = await keep(files, 'photo');
    if (!photo) throw refused('Fotoğraf gerekli.');
    place.room.cover = `${SPACES}/rooms/${place.room.id}/cover?v=${photo.id}`;
    return { room: place.room };
  });
  inRoom('GET', '/cover', ({ room }, { query }) => {
    const photo = room.cover && world.files.get(Number(query.get('v')));
    if (!photo || !room.cover?.endsWith(`=${photo.id}`)) throw new Refusal(404, 'Fotoğraf bulunamadı.', 'not_found');
    return new FileAnswer(photo.bytes, photo.mime);
  });
  inRoom('DELETE', '/cover', (place) => {
    guardManager(place);
    place.room.cover = null;
  });
  inRoom('POST', '/read', ({ member, room }, { body }) => {
    member.read.set(room.id, Math.max(member.read.get(room.id) ?? 0, Number(body.last_id) || 0));
  });

  // Messages -------------------------------------------------------------------

  /** A message as it was written, or a file with what belongs to it. */
  const contentOf = async ({ body, files }: Call): Promise<Partial<StoredSpaceMessage>> => {
    const words = text(body.body).trim() || null;
    const length = { durationMs: Number(body.duration_ms) || 0 };
    const audio = await keep(files, 'audio');
    if (audio) {
      const levels = body['waveform[]'];
      return { ...length, kind: 'voice', file: audio, waveform: Array.isArray(levels) ? levels.map(Number) : null };
    }
    const file = (await keep(files, 'photo')) ?? (await keep(files, 'video'));
    if (file) {
      const [width, height] = [Number(body.width), Number(body.height)];
      return { ...length, kind: 'clip', body: words, file, size: width && height ? { width, height } : null };
    }
    if (!words) throw refused('Boş mesaj gönderilemez.');
    if (body.kind === 'board') return { kind: 'board', body: words, at: text(body.at) || null };
    if (body.kind !== 'poll') return { body: words };
    const labels = Array.isArray(body.options) ? body.options.map((option) => text(option).trim()).filter(Boolean) : [];
    if (labels.length < 2) throw refused('En az iki seçenek yazın.');
    return { kind: 'poll', body: words, poll: { labels, votes: new Map() } };
  };
  inRoom('POST', '/messages', async (place, call) => {
    const { account, member, room } = place;
    if (!reaches(member, room.post_role))
      throw new Refusal(403, 'Bu odaya yalnızca yetkili roller yazabilir.', 'forbidden');
    const content = await contentOf(call);
    const parentId = Number(call.body.parent_id) || null;
    if (parentId && !spaces.messagesOf(room).some(({ id }) => id === parentId))
      throw new Refusal(404, 'Bu konu silinmiş.', 'not_found');
    const message = spaces.add(room, { ...content, userId: account.id, parentId });
    const answer = show(place, message);
    if (message.kind === 'text') spaces.heard(place, message.body ?? '');
    return answer;
  });

  const atMessage = (
    method: string,
    path: string,
    handler: (place: RoomPlace, message: StoredSpaceMessage, call: Call) => unknown,
  ) =>
    core.route(
      method,
      `${SPACES}/messages/{}${path}`,
      signed((call, account) => {
        const { place, message } = spaces.messageOf(account, Number(call.params[0]));
        return handler(place, message, call);
      }),
    );
  atMessage('GET', '/file', (_place, { file }) => {
    if (!file) throw new Refusal(404, 'Dosya bulunamadı.', 'not_found');
    return new FileAnswer(file.bytes, file.mime);
  });
  atMessage('DELETE', '', ({ account, member, room }, message) => {
    if (message.userId !== account.id && !manages(member))
      throw new Refusal(403, 'Bu mesajı silemezsiniz.', 'forbidden');
    spaces.messages = spaces.messages.filter(({ id, parentId }) => id !== message.id && parentId !== message.id);
    room.messages_count = spaces.messagesOf(room).length;
  });
  atMessage('POST', '/vote', (place, message, { body }) => {
    const me = place.account.id;
    const option = typeof body.option === 'number' ? body.option : null;
    if (!message.poll) {
      if (!message.votes.delete(me)) message.votes.add(me);
      return show(place, message);
    }
    const { labels, votes } = message.poll;
    if (option !== null && !labels[option]) throw refused('Böyle bir seçenek yok.');
    const next = option === null ? null : nextVote(votes.get(me) ?? null, option);
    if (next === null) votes.delete(me);
    else votes.set(me, next);
    return show(place, message);
  });
  atMessage('POST', '/react', (place, message, { body }) => {
    const emoji = text(body.emoji);
    if (!emoji) throw refused('Bir tepki seçin.');
    const users = message.reactions.get(emoji) ?? new Set();
    if (!users.delete(place.account.id)) users.add(place.account.id);
    if (users.size) message.reactions.set(emoji, users);
    else message.reactions.delete(emoji);
    return show(place, message);
  });
  atMessage('POST', '/report', () => {});
}
