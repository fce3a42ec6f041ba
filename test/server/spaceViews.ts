import type {
  BotStoreView,
  HotRoom,
  ListedRoom,
  Room,
  RoomQuery,
  RoomView,
  Space,
  SpaceEvent,
  SpaceEventRow,
  SpaceHome,
  SpaceInvitePreview,
  SpaceMessage,
  SpacePerson,
  SpaceRow,
  SpaceSummary,
} from '@/api/records/spaces';
import { botListings, FEATURED_BOT } from '@/demo/spaces/botCatalog';
import { pinnedPolls, shownMessages } from '@/demo/spaces/roomRules';
import { SPACE_TEMPLATES } from '@/demo/spaces/spaceTemplates';
import {
  manages,
  type RoomPlace,
  reaches,
  type SpacePlace,
  type Spaces,
  type StoredEvent,
  type StoredSpace,
  type StoredSpaceMessage,
} from './spaces.ts';
import { directBetween, iso } from './views.ts';
import type { Account, World } from './world.ts';

const HERE_MS = 90_000;
const DAY_MS = 86_400_000;
/** An event without an end is over after this long. */
const EVENT_MS = 3 * 3600_000;
/** The most messages of one answer. */
const PAGE = 100;

const spacePerson = ({ id, name, username, avatar }: Account): SpacePerson => ({
  id,
  name,
  username,
  avatar,
  verified: false,
});

// Messages ---------------------------------------------------------------------

function spaceMessageView(world: World, { account, space, member }: SpacePlace, one: StoredSpaceMessage) {
  const { poll, file, size, durationMs } = one;
  const mine = one.userId === account.id;
  const url = file ? `/community/spaces/messages/${one.id}/file` : '';
  const votes = poll?.labels.map((_, option) => [...poll.votes.values()].filter((vote) => vote === option).length);
  const view: SpaceMessage = {
    id: one.id,
    room_id: one.roomId,
    parent_id: one.parentId,
    kind: one.kind,
    body: one.body,
    user: one.userId === null ? null : spacePerson(world.account(one.userId)),
    role: (one.userId !== null && space.members.get(one.userId)?.role) || null,
    replies_count: 0,
    votes_count: one.votes.size,
    voted: one.votes.has(account.id),
    reactions: [...one.reactions].map(([e, users]) => ({ e, n: users.size, me: users.has(account.id) })),
    mine,
    can_delete: mine || manages(member),
    created_at: iso(one.createdAt),
    ...(one.bot && { bot: one.bot }),
    ...(one.at && { at: one.at }),
    ...(poll && {
      poll: {
        options: poll.labels.map((label, option) => ({ label, votes: votes![option]! })),
        my_vote: poll.votes.get(account.id) ?? null,
        total: poll.votes.size,
      },
    }),
  };
  if (one.kind === 'voice') view.voice = { url, duration_ms: durationMs, waveform: one.waveform };
  else if (file?.mime.startsWith('video/'))
    view.video = { url, duration_ms: durationMs, width: size?.width ?? null, height: size?.height ?? null };
  else if (file) view.media = { thumb: url, feed: url, width: 1080, height: 1350, color: '#7c3aed' };
  return view;
}

/** All messages of a room as one member sees them, with their replies counted. */
export function roomMessages(spaces: Spaces, place: RoomPlace): SpaceMessage[] {
  const stored = spaces.messagesOf(place.room);
  const replies = new Map<number | null, number>();
  for (const { parentId } of stored) replies.set(parentId, (replies.get(parentId) ?? 0) + 1);
  return stored.map((one) => ({
    ...spaceMessageView(spaces.world, place, one),
    replies_count: replies.get(one.id) ?? 0,
  }));
}

// Rooms --------------------------------------------------------------------------

const isHere = (spaces: Spaces, seenAt: number) => spaces.world.tick() - seenAt < HERE_MS;
const hereIn = (spaces: Spaces, { members }: StoredSpace) =>
  [...members.values()].filter(({ seenAt }) => isHere(spaces, seenAt)).length;

/** What runs in a room beside its messages. */
export type LiveInRoom = (room: Room) => Pick<RoomView, 'voice' | 'watch'>;

export function roomView(spaces: Spaces, place: RoomPlace, query: RoomQuery, live: LiveInRoom): RoomView {
  const { space, member, room } = place;
  const all = roomMessages(spaces, place);
  const { parent, messages } = shownMessages(all, room, query);
  const isGallery = room.format === 'gallery' && !parent;
  return {
    room: { ...room, can_post: reaches(member, room.post_role), can_manage: manages(member) },
    space: { id: space.id, name: space.name },
    here_count: hereIn(spaces, space),
    parent,
    messages: isGallery ? messages : messages.slice(-PAGE),
    polls: pinnedPolls(all, room),
    has_more: !isGallery && messages.length > PAGE,
    ...live(room),
  };
}

export const visibleRooms = (spaces: Spaces, { space, member }: SpacePlace): Room[] =>
  spaces.roomsOf(space).filter(({ role_only }) => reaches(member, role_only));

export function listedRoom(spaces: Spaces, place: SpacePlace, room: Room, live: LiveInRoom): ListedRoom {
  const { voice, watch } = live(room);
  const messages = roomMessages(spaces, { ...place, room });
  const next = messages
    .flatMap(({ at, body }) => (at && Date.parse(at) > spaces.world.tick() ? [{ at, title: body ?? '' }] : []))
    .sort((a, b) => Date.parse(a.at) - Date.parse(b.at))[0];
  return {
    ...room,
    new_count: spaces.unread(place, room),
    ...(room.format === 'gallery' && {
      thumbs: messages.slice(-3).map(({ media }) => ({ url: media?.thumb ?? '', color: media?.color ?? '#1e3a8a' })),
    }),
    ...(room.format === 'board' && next && { next }),
    ...(voice && { voice: { count: voice.count, people: voice.people } }),
    ...(watch && { watch: { title: watch.title } }),
  };
}

// Spaces -------------------------------------------------------------------------

const initialsOf = (name: string) =>
  name
    .split(/\s+/)
    .slice(0, 2)
    .map((word) => word.charAt(0).toLocaleUpperCase('tr'))
    .join('');

function spaceView(spaces: Spaces, { space, member }: SpacePlace): Space {
  const { id, code, name, about, color, template, rules, members } = space;
  return {
    ...{ id, code, name, about, color, template, rules },
    initials: initialsOf(name),
    members_count: members.size,
    here_count: hereIn(spaces, space),
    role: member.role,
    can_manage: manages(member),
  };
}

export function spaceRow(spaces: Spaces, place: SpacePlace): SpaceRow {
  const { id, code, name, initials, color, members_count, role } = spaceView(spaces, place);
  const active = visibleRooms(spaces, place).some((room) => spaces.unread(place, room) > 0);
  return { id, code, name, initials, color, members_count, role, active };
}

const lineOf = (spaces: Spaces, { userId, bot, body, kind }: StoredSpaceMessage) => {
  const who = userId === null ? bot : spaces.world.account(userId).name.split(' ')[0];
  return `${who}: ${body || (kind === 'voice' ? 'Sesli mesaj' : 'Fotoğraf')}`;
};

function hotRooms(spaces: Spaces, place: SpacePlace): HotRoom[] {
  return visibleRooms(spaces, place)
    .flatMap((room) => {
      const last = spaces.messagesOf(room).at(-1);
      const { id, name, format, last_message_at } = room;
      if (!last) return [];
      const news = { last: lineOf(spaces, last), last_at: last_message_at, new_count: spaces.unread(place, room) };
      return [{ room_id: id, name, format, ...news }];
    })
    .sort((a, b) => b.new_count - a.new_count || Date.parse(b.last_at ?? '') - Date.parse(a.last_at ?? ''))
    .slice(0, 3);
}

function summaryOf(spaces: Spaces, place: SpacePlace): SpaceSummary | null {
  const { account, member } = place;
  const news = visibleRooms(spaces, place).flatMap((room) => {
    const fresh = spaces
      .messagesOf(room)
      .filter((one) => one.createdAt > member.summaryAt && one.userId !== account.id);
    return fresh.length ? [{ name: room.name, count: fresh.length }] : [];
  });
  if (!news.length) return null;
  return {
    days: Math.max(1, Math.round((spaces.world.tick() - member.summaryAt) / DAY_MS)),
    messages: news.reduce((sum, { count }) => sum + count, 0),
    items: news.slice(0, 3).map(({ name, count }) => `${name}: ${count} yeni mesaj`),
  };
}

export function homeView(spaces: Spaces, place: SpacePlace): SpaceHome {
  const now = spaces.world.tick();
  const events = [...spaces.events.values()]
    .filter(({ spaceId }) => spaceId === place.space.id)
    .sort((a, b) => Date.parse(a.starts_at) - Date.parse(b.starts_at));
  const endOf = ({ starts_at, ends_at }: StoredEvent) =>
    ends_at ? Date.parse(ends_at) : Date.parse(starts_at) + EVENT_MS;
  const [mod, supporter] = SPACE_TEMPLATES.find(({ key }) => key === place.space.template)!.roles;
  return {
    space: spaceView(spaces, place),
    roles: { mod, supporter },
    summary: summaryOf(spaces, place),
    now: events
      .filter((event) => Date.parse(event.starts_at) <= now && endOf(event) > now)
      .map((event) => eventRow(event, place.account)),
    today: events
      .filter(({ starts_at }) => Date.parse(starts_at) > now && dayOf(Date.parse(starts_at)) === dayOf(now))
      .map((event) => eventRow(event, place.account)),
    hot: hotRooms(spaces, place),
    rooms_count: visibleRooms(spaces, place).length,
  };
}

const dayOf = (ms: number) => new Date(ms).toLocaleDateString('tr', { timeZone: 'Europe/Istanbul' });

export function invitationView(spaces: Spaces, account: Account, code: string): SpaceInvitePreview {
  const { space, by } = spaces.invitedTo(account, code);
  const { world } = spaces;
  const member = space.members.get(account.id);
  const known = [...space.members.keys()].filter(
    (id) => id !== account.id && id !== by && directBetween(world, account.id, id),
  );
  const busy = spaces.roomsOf(space).filter((room) => !room.role_only && room.messages_count > 0);
  const events = [...spaces.events.values()].filter(
    (event) => event.spaceId === space.id && Date.parse(event.starts_at) > world.tick(),
  );
  return {
    code,
    member: Boolean(member),
    space_id: member ? space.id : null,
    inviter: spacePerson(world.account(by)),
    space: {
      ...{ name: space.name, about: space.about, color: space.color, rules: space.rules },
      initials: initialsOf(space.name),
      members_count: space.members.size,
      here_count: hereIn(spaces, space),
    },
    friends: known.slice(0, 3).map((id) => spacePerson(world.account(id))),
    friends_more: Math.max(0, known.length - 3),
    inside: [
      ...busy.slice(0, 2).map((room) => ({
        kind: 'room' as const,
        title: room.name,
        sub: `${room.messages_count} mesaj`,
      })),
      ...events.slice(0, 1).map((event) => ({
        kind: 'event' as const,
        title: event.title,
        sub: `${eventRow(event, account).going_count} kişi`,
      })),
    ],
  };
}

// Events and bots ----------------------------------------------------------------

const answering = ({ answers }: StoredEvent, wanted: string) =>
  [...answers].flatMap(([id, answer]) => (answer === wanted ? [id] : []));

function eventRow(event: StoredEvent, account: Account): SpaceEventRow {
  const { id, title, starts_at, ends_at, place_name } = event;
  return {
    ...{ id, title, starts_at, ends_at, place_name },
    going_count: answering(event, 'going').length,
    maybe_count: answering(event, 'maybe').length,
    my_rsvp: event.answers.get(account.id) ?? null,
  };
}

export function eventView(spaces: Spaces, { account, space, member }: SpacePlace, event: StoredEvent): SpaceEvent {
  const { place_detail, note, capacity } = event;
  const person = (id: number) => spacePerson(spaces.world.account(id));
  return {
    ...eventRow(event, account),
    ...{ place_detail, note, capacity },
    going: answering(event, 'going').slice(0, 5).map(person),
    host: person(event.hostId),
    space: { id: space.id, name: space.name },
    can_manage: manages(member),
  };
}

export function botStoreView(spaces: Spaces, { space, member }: SpacePlace): BotStoreView {
  const everywhere = [...spaces.all.values()];
  return {
    space: { id: space.id, name: space.name },
    can_manage: manages(member),
    developer: false,
    featured: FEATURED_BOT,
    bots: botListings().map((listing) => {
      const installation = [...space.bots].find(([, type]) => type === listing.type);
      return {
        ...listing,
        installed: Boolean(installation),
        bot_id: installation?.[0] ?? null,
        spaces_count: everywhere.filter(({ bots }) => [...bots.values()].includes(listing.type)).length,
      };
    }),
    custom: space.custom.map(({ id, name, status }) => ({ id, name, status })),
  };
}
