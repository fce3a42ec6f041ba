import { isRecord } from '../errors';
import type {
  BotDetail,
  BotDraft,
  BotFlow,
  BotListing,
  BotRoom,
  BotStatus,
  BotStep,
  BotStoreView,
  BotTrigger,
  HotRoom,
  InvitePeek,
  ListedRoom,
  OpenedRoom,
  Room,
  RoomList,
  RoomRole,
  RoomView,
  RoomWidget,
  Rsvp,
  Space,
  SpaceEvent,
  SpaceEventRow,
  SpaceHome,
  SpaceInvite,
  SpaceInvitePreview,
  SpaceList,
  SpaceMessage,
  SpaceMessageKind,
  SpacePerson,
  SpacePhoto,
  SpacePoll,
  SpaceReaction,
  SpaceRow,
  SpaceSummary,
  SpaceTemplate,
  SpaceVideo,
  SpaceVoice,
  VoiceRoomPerson,
} from '../records/spaces';
import {
  asAnything,
  asBody,
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  type Reader,
  record,
  text,
  textOrNull,
  variant,
} from './core';
import { watchProvider } from './watch';

// People and spaces ----------------------------------------------------------

const person = record<SpacePerson>({ id, name: line, username: asText, avatar: textOrNull, verified: asFlag });
const voicePerson = record<VoiceRoomPerson>({ id, name: line, avatar: textOrNull, mic: flag, cam: flag });

const cardFields = { name: line, initials: text, color: text, members_count: number };
const rowFields = { ...cardFields, id, code: text, role: or(asText, 'member') };

const space = record<Space>({
  ...rowFields,
  about: textOrNull,
  template: text,
  here_count: number,
  rules: list(asText),
  can_manage: flag,
});

/** The space that something belongs to, by its name only. */
const spaceRef = needed(record<{ id: number; name: string }>({ id, name: line }));

export const spaceList = record<SpaceList>({
  spaces: list(record<SpaceRow>({ ...rowFields, active: flag })),
  templates: list(
    record<SpaceTemplate>({
      key: needed(asText),
      label: line,
      hint: text,
      icon: asText,
      rooms: list(asText),
      roles: list(asText),
      protection: text,
    }),
  ),
});

const rsvp = orNull(oneOf<Rsvp>({ going: 1, maybe: 1, no: 1 }));

const eventFields = {
  id,
  title: line,
  starts_at: text,
  ends_at: textOrNull,
  place_name: textOrNull,
  going_count: number,
  maybe_count: number,
  my_rsvp: rsvp,
};

const eventRow = record<SpaceEventRow>(eventFields);

const format = or(asText, 'chat');

export const spaceHome = record<SpaceHome>({
  space: needed(space),
  roles: record<NonNullable<SpaceHome['roles']>>({ mod: asText, supporter: asText }),
  summary: orNull(record<SpaceSummary>({ days: number, messages: number, items: list(asText) })),
  now: list(eventRow),
  today: list(eventRow),
  hot: list(
    record<HotRoom>({ room_id: id, name: line, format, last: textOrNull, last_at: textOrNull, new_count: number }),
  ),
  rooms_count: number,
});

// Messages -------------------------------------------------------------------

const spaceMessage = record<Omit<SpaceMessage, 'pending'>>({
  id,
  room_id: number,
  parent_id: numberOrNull,
  kind: or(oneOf<SpaceMessageKind>({ text: 1, poll: 1, board: 1, voice: 1, clip: 1 }), 'text'),
  body: orNull(asBody),
  user: orNull(person),
  bot: orAbsent(asText),
  role: textOrNull,
  replies_count: number,
  votes_count: number,
  voted: flag,
  reactions: list(record<SpaceReaction>({ e: needed(asText), n: number, me: flag })),
  mine: flag,
  can_delete: flag,
  created_at: text,
  at: orAbsent(asText),
  poll: orAbsent(
    record<SpacePoll>({
      options: list(record<SpacePoll['options'][number]>({ label: line, votes: number })),
      my_vote: numberOrNull,
      total: number,
    }),
  ),
  voice: orAbsent(record<SpaceVoice>({ url: text, duration_ms: number, waveform: orNull(asList(asNumber)) })),
  media: orAbsent(record<SpacePhoto>({ thumb: text, feed: text, width: number, height: number, color: text })),
  video: orAbsent(record<SpaceVideo>({ url: text, duration_ms: number, width: numberOrNull, height: numberOrNull })),
});

export const messageAnswer = record<{ message: SpaceMessage }>({ message: needed(spaceMessage) });

// Rooms ----------------------------------------------------------------------

/** Keeps as it came what only a newer version knows: the next save sends it back. */
const orUnknown =
  <T extends { type: string }>(read: Reader<T>): Reader<T> =>
  (value) =>
    read(value) ?? (isRecord(value) && typeof value.type === 'string' ? (value as T) : undefined);

type Widget<Type extends RoomWidget['type']> = Extract<RoomWidget, { type: Type }>;

const widget = variant<RoomWidget>('type', {
  countdown: record<Widget<'countdown'>>({ type: () => 'countdown', title: line, at: text }),
  leaderboard: record<Widget<'leaderboard'>>({
    type: () => 'leaderboard',
    title: line,
    rows: list(record<Widget<'leaderboard'>['rows'][number]>({ name: line, score: number })),
  }),
  poll: record<Widget<'poll'>>({ type: () => 'poll', title: line, message_id: id }),
  rules: record<Widget<'rules'>>({ type: () => 'rules', title: line }),
  links: record<Widget<'links'>>({
    type: () => 'links',
    title: line,
    links: list(record<Widget<'links'>['links'][number]>({ label: line, url: needed(asText) })),
  }),
});

const roomRole = orNull(oneOf<RoomRole>({ mod: 1, supporter: 1 }));

const roomFields = {
  id,
  space_id: number,
  name: line,
  section: orAbsent(asText),
  format,
  color: text,
  pattern: or(asText, 'glow'),
  cover: orAbsent(asText),
  widgets: list(orUnknown(widget)),
  reactions: list(asText),
  role_only: roomRole,
  post_role: roomRole,
  messages_count: number,
  last_message_at: textOrNull,
};

export const roomAnswer = record<{ room: Room }>({ room: needed(record<Room>(roomFields)) });

export const roomList = record<RoomList>({
  can_manage: flag,
  rooms: list(
    record<ListedRoom>({
      ...roomFields,
      new_count: number,
      thumbs: asList(record<{ url: string; color: string }>({ url: text, color: text })),
      next: orAbsent(record<{ at: string; title: string }>({ at: text, title: line })),
      voice: orAbsent(record<NonNullable<ListedRoom['voice']>>({ count: number, people: list(voicePerson) })),
      watch: orAbsent(record<{ title: string }>({ title: line })),
    }),
  ),
});

export const roomView = record<RoomView>({
  room: needed(record<OpenedRoom>({ ...roomFields, can_post: flag, can_manage: flag })),
  space: spaceRef,
  here_count: number,
  parent: orNull(spaceMessage),
  messages: list(spaceMessage),
  polls: list(spaceMessage),
  has_more: flag,
  voice: orNull(record<NonNullable<RoomView['voice']>>({ call_id: id, count: number, people: list(voicePerson) })),
  watch: orNull(record<NonNullable<RoomView['watch']>>({ title: line, provider: watchProvider, viewers: number })),
});

// Events and invitations -----------------------------------------------------

export const eventAnswer = record<{ event: SpaceEvent }>({
  event: needed(
    record<SpaceEvent>({
      ...eventFields,
      place_detail: textOrNull,
      note: textOrNull,
      capacity: numberOrNull,
      going: list(person),
      host: orNull(person),
      space: spaceRef,
      can_manage: flag,
    }),
  ),
});

export const spaceInvite = record<SpaceInvite>({ code: needed(asText), url: needed(asText), expires_at: text });

type InsideLine = SpaceInvitePreview['inside'][number];

export const invitePreview = record<SpaceInvitePreview>({
  code: text,
  member: flag,
  space_id: numberOrNull,
  inviter: orNull(person),
  space: needed(
    record<SpaceInvitePreview['space']>({
      ...cardFields,
      about: textOrNull,
      here_count: number,
      rules: list(asText),
    }),
  ),
  friends: list(person),
  friends_more: number,
  inside: list(
    record<InsideLine>({
      kind: or(oneOf<InsideLine['kind']>({ room: 1, event: 1 }), 'room'),
      title: line,
      sub: text,
    }),
  ),
});

export const invitePeek = record<InvitePeek>({
  room: needed(record<InvitePeek['room']>({ name: line, format })),
  messages: list(spaceMessage),
});

// Bots -----------------------------------------------------------------------

const botStatus = or(oneOf<BotStatus>({ draft: 1, active: 1 }), 'draft');

export const botStore = record<BotStoreView>({
  space: spaceRef,
  can_manage: flag,
  developer: flag,
  featured: text,
  bots: list(
    record<BotListing>({
      type: needed(asText),
      name: line,
      about: text,
      icon: text,
      official: flag,
      commands: list(asText),
      installed: flag,
      bot_id: numberOrNull,
      spaces_count: number,
    }),
  ),
  custom: list(record<BotStoreView['custom'][number]>({ id, name: line, status: botStatus })),
});

type Trigger<Type extends BotTrigger['type']> = Extract<BotTrigger, { type: Type }>;
type Step<Type extends BotStep['type']> = Extract<BotStep, { type: Type }>;

const trigger = or(
  orUnknown(
    variant<BotTrigger>('type', {
      join: record<Trigger<'join'>>({ type: () => 'join' }),
      keyword: record<Trigger<'keyword'>>({ type: () => 'keyword', word: text }),
    }),
  ),
  { type: 'join' },
);

const knownStep = variant<BotStep>('type', {
  message: record<Step<'message'>>({ type: () => 'message', room_id: number, text }),
  role: record<Step<'role'>>({ type: () => 'role', role: () => 'supporter' }),
  wait: record<Step<'wait'>>({ type: () => 'wait', days: number }),
  if_silent: record<Step<'if_silent'>>({ type: () => 'if_silent', text }),
  dm: record<Step<'dm'>>({ type: () => 'dm', text }),
});

const flowFields = { name: line, trigger, steps: list(orUnknown(knownStep)) };
const flow = needed(record<BotFlow>({ ...flowFields, id, prompt: text, status: botStatus }));
const rooms = list(record<BotRoom>({ id, name: line }));

export const botAnswer = record<{ bot: BotFlow }>({ bot: flow });
export const botDraft = record<BotDraft>({ flow: needed(record<BotDraft['flow']>(flowFields)), rooms });
export const botDetail = record<BotDetail>({ bot: flow, rooms, logs: list(asAnything) });
export const botTest = record<{ lines: string[] }>({ lines: list(asText) });
