/**
 * Spaces and what happens in them. Times are ISO 8601 texts, file paths are paths on the server. Elsewhere in
 * the app a room is addressed as the conversation whose key is minus the room's id.
 */

import type { FilePart } from '@/platform/fileParts';
import { isRecord } from '../errors';
import type { UploadProgress } from './chat';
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
  type Open,
  oneOf,
  open,
  or,
  orAbsent,
  orNull,
  type Read,
  type Reader,
  record,
  text,
  textOrNull,
  variant,
} from './core';
import { watchProvider } from './watch';

// People and spaces ----------------------------------------------------------

const person = record({ id, name: line, username: asText, avatar: textOrNull, verified: asFlag });
export type SpacePerson = Read<typeof person>;

/** Somebody in a voice room. */
const voicePerson = record({ id, name: line, avatar: textOrNull, mic: flag, cam: flag });

export type SpaceColorKey = 'orange' | 'violet' | 'pink' | 'blue' | 'green';

/** A named colour set, or "#" and six hexadecimal digits. */
export type SpaceColorValue = Open<SpaceColorKey>;

export type SpaceRole = Open<'owner' | 'mod' | 'supporter' | 'member'>;

const cardFields = { name: line, initials: text, color: or(open<SpaceColorValue>(), ''), members_count: number };

const rowFields = {
  ...cardFields,
  id,
  code: text,
  /** The user's own role. */
  role: or(open<SpaceRole>(), 'member'),
};

const space = record({
  ...rowFields,
  about: textOrNull,
  /** Key of the template it was made from. */
  template: text,
  /** Members present now. */
  here_count: number,
  rules: list(asText),
  can_manage: flag,
});
export type Space = Read<typeof space>;

/** The space that something belongs to, by its name only. */
const spaceRef = needed(record({ id, name: line }));

const spaceTemplate = record({
  key: needed(asText),
  label: line,
  hint: text,
  icon: open<'radio' | 'gamepad' | 'graduation' | 'home' | 'users'>(),
  /** Names of the rooms and roles that come with it. */
  rooms: list(asText),
  roles: list(asText),
  /** What protects the space by itself, in words. */
  protection: text,
});
export type SpaceTemplate = Read<typeof spaceTemplate>;

const spaceRow = record({
  ...rowFields,
  /** Something new is going on in it. */
  active: flag,
});
export type SpaceRow = Read<typeof spaceRow>;

export const spaceList = record({ spaces: list(spaceRow), templates: list(spaceTemplate) });
export type SpaceList = Read<typeof spaceList>;

const rsvpChoice = oneOf('going', 'maybe', 'no');
export type Rsvp = Read<typeof rsvpChoice>;

const rsvp = orNull(rsvpChoice);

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

const eventRow = record(eventFields);
export type SpaceEventRow = Read<typeof eventRow>;

const format = or(open<RoomFormat>(), 'chat');

const hotRoom = record({
  room_id: id,
  name: line,
  format,
  /** A preview of the latest message. */
  last: textOrNull,
  last_at: textOrNull,
  new_count: number,
});
export type HotRoom = Read<typeof hotRoom>;

/** What happened while the user was away. */
const spaceSummary = record({ days: number, messages: number, items: list(asText) });
export type SpaceSummary = Read<typeof spaceSummary>;

export const spaceHome = record({
  space: needed(space),
  /** What the space calls its moderators and supporters. */
  roles: record({ mod: asText, supporter: asText }),
  summary: orNull(spaceSummary),
  /** Events that run now, and those later today. */
  now: list(eventRow),
  today: list(eventRow),
  hot: list(hotRoom),
  rooms_count: number,
});
export type SpaceHome = Read<typeof spaceHome>;

export type SpaceChanges = Partial<Pick<Space, 'name' | 'about' | 'color' | 'rules'>>;

// Messages -------------------------------------------------------------------

const spaceVideo = record({ url: text, duration_ms: number, width: numberOrNull, height: numberOrNull });
export type SpaceVideo = Read<typeof spaceVideo>;

const spacePhoto = record({
  thumb: text,
  /** The picture that the gallery shows. */
  feed: text,
  width: number,
  height: number,
  /** Fills the place while the picture loads. */
  color: text,
});

const spaceVoice = record({
  url: text,
  duration_ms: number,
  /** Levels from 0 to 255. */
  waveform: orNull(asList(asNumber)),
});

const spacePoll = record({
  options: list(record({ label: line, votes: number })),
  /** Index of the user's option. */
  my_vote: numberOrNull,
  total: number,
});
export type SpacePoll = Read<typeof spacePoll>;

const spaceReaction = record({
  /** The emoji. */
  e: needed(asText),
  n: number,
  /** The user is among them. */
  me: flag,
});
export type SpaceReaction = Read<typeof spaceReaction>;

/** "clip" is a photo or video of a gallery. */
const messageKind = oneOf('text', 'poll', 'board', 'voice', 'clip');
export type SpaceMessageKind = Read<typeof messageKind>;

const spaceMessage = record({
  id,
  room_id: number,
  parent_id: numberOrNull,
  kind: or(messageKind, 'text'),
  body: orNull(asBody),
  user: orNull(person),
  /** Name of the bot that wrote it. */
  bot: orAbsent(asText),
  role: orNull(open<SpaceRole>()),
  replies_count: number,
  /** Votes for a clip. */
  votes_count: number,
  voted: flag,
  reactions: list(spaceReaction),
  mine: flag,
  can_delete: flag,
  created_at: text,
  /** The time that a board post announces. */
  at: orAbsent(asText),
  poll: orAbsent(spacePoll),
  voice: orAbsent(spaceVoice),
  media: orAbsent(spacePhoto),
  video: orAbsent(spaceVideo),
});

export interface SpaceMessage extends Read<typeof spaceMessage> {
  /** Only on the phone, while it is being sent; its id is then below zero. */
  pending?: boolean;
}

export interface SpaceMessageInput {
  body: string;
  /** Absent for a text. */
  kind?: 'poll' | 'board';
  /** Of a poll. */
  options?: string[];
  /** Of a board post. */
  at?: string;
  parent_id?: number;
}

export interface SpaceVoiceInput {
  uri: string;
  duration_ms: number;
  waveform?: number[] | null;
  parent_id?: number | null;
}

export interface SpaceVideoInput extends FilePart {
  duration_ms: number;
  width?: number | null;
  height?: number | null;
}

export const messageAnswer = record({ message: needed(spaceMessage) });

// Rooms ----------------------------------------------------------------------

/** Keeps as it came what only a newer version knows: the next save sends it back. */
const orUnknown =
  <T extends { type: string }>(read: Reader<T>): Reader<T> =>
  (value) =>
    read(value) ?? (isRecord(value) && typeof value.type === 'string' ? (value as T) : undefined);

/** A card pinned at the top of a room. */
const widget = variant('type', {
  countdown: record({ type: () => 'countdown' as const, title: line, at: text }),
  leaderboard: record({
    type: () => 'leaderboard' as const,
    title: line,
    rows: list(record({ name: line, score: number })),
  }),
  poll: record({ type: () => 'poll' as const, title: line, message_id: id }),
  rules: record({ type: () => 'rules' as const, title: line }),
  links: record({
    type: () => 'links' as const,
    title: line,
    links: list(record({ label: line, url: needed(asText) })),
  }),
});
export type RoomWidget = Read<typeof widget>;

/** A role that a room can be kept for. */
const roomRoleName = oneOf('mod', 'supporter');
export type RoomRole = Read<typeof roomRoleName>;

const roomRole = orNull(roomRoleName);

const roomFields = {
  id,
  space_id: number,
  name: line,
  /** The heading it is listed under. */
  section: orAbsent(asText),
  format,
  color: or(open<SpaceColorValue>(), ''),
  pattern: or(open<RoomPattern>(), 'glow'),
  cover: orAbsent(asText),
  /** At most four, one of each type. */
  widgets: list(orUnknown(widget)),
  /** The room's own quick reactions, at most eight. */
  reactions: list(asText),
  /** Only this role may enter. */
  role_only: roomRole,
  /** Only this role and those above it may post. */
  post_role: roomRole,
  messages_count: number,
  last_message_at: textOrNull,
};

export type RoomFormat = 'chat' | 'topics' | 'gallery' | 'board' | 'voice';

export type RoomPattern = 'plain' | 'hex' | 'lines' | 'glow';

const room = record(roomFields);
export type Room = Read<typeof room>;

export const roomAnswer = record({ room: needed(room) });

const listedRoom = record({
  ...roomFields,
  new_count: number,
  /** Up to three tiles of a gallery. An empty `url` leaves the colour. */
  thumbs: asList(record({ url: text, color: text })),
  /** The next timed post of a board. */
  next: orAbsent(record({ at: text, title: line })),
  voice: orAbsent(record({ count: number, people: list(voicePerson) })),
  /** While something is watched together in the room. */
  watch: orAbsent(record({ title: line })),
});
export type ListedRoom = Read<typeof listedRoom>;

export const roomList = record({
  can_manage: flag,
  /** In the server's order. */
  rooms: list(listedRoom),
});
export type RoomList = Read<typeof roomList>;

const openedRoom = record({ ...roomFields, can_post: flag, can_manage: flag });
export type OpenedRoom = Read<typeof openedRoom>;

export const roomView = record({
  room: needed(openedRoom),
  space: spaceRef,
  here_count: number,
  /** The thread's first message, when a thread was asked for. */
  parent: orNull(spaceMessage),
  /** Oldest first; a gallery's in the order asked for. */
  messages: list(spaceMessage),
  /** The polls that poll cards point to. */
  polls: list(spaceMessage),
  has_more: flag,
  voice: orNull(record({ call_id: id, count: number, people: list(voicePerson) })),
  watch: orNull(record({ title: line, provider: watchProvider, viewers: number })),
});
export type RoomView = Read<typeof roomView>;

export type RoomSort = 'top' | 'new' | 'mine';

export interface RoomQuery {
  /** Gives the thread that begins with this message. */
  parent?: number | null;
  /** Gives only messages newer than this one. */
  after?: number | null;
  /** For galleries. */
  sort?: RoomSort | null;
}

export interface RoomInput {
  name: string;
  format?: RoomFormat;
  section?: string;
  color?: SpaceColorValue;
}

export type RoomChanges = Partial<
  Pick<Room, 'name' | 'section' | 'format' | 'color' | 'pattern' | 'widgets' | 'reactions' | 'role_only' | 'post_role'>
>;

// Events and invitations -----------------------------------------------------

const spaceEvent = record({
  ...eventFields,
  place_detail: textOrNull,
  note: textOrNull,
  capacity: numberOrNull,
  /** A few of those who come. */
  going: list(person),
  host: orNull(person),
  space: spaceRef,
  can_manage: flag,
});
export type SpaceEvent = Read<typeof spaceEvent>;

export const eventAnswer = record({ event: needed(spaceEvent) });

export interface SpaceEventInput {
  title: string;
  starts_at: string;
  ends_at?: string | null;
  place_name?: string | null;
  place_detail?: string | null;
  note?: string | null;
  capacity?: number | null;
}

export const spaceInvite = record({
  code: needed(asText),
  /** The link to share. */
  url: needed(asText),
  expires_at: text,
});
export type SpaceInvite = Read<typeof spaceInvite>;

export const invitePreview = record({
  code: text,
  /** The user is in the space already; only then is `space_id` given. */
  member: flag,
  space_id: numberOrNull,
  inviter: orNull(person),
  space: needed(
    record({
      ...cardFields,
      about: textOrNull,
      /** Members present now. */
      here_count: number,
      rules: list(asText),
    }),
  ),
  /** Members whom the user knows, and how many more there are. */
  friends: list(person),
  friends_more: number,
  inside: list(
    record({
      kind: or(oneOf('room', 'event'), 'room'),
      title: line,
      sub: text,
    }),
  ),
});
export type SpaceInvitePreview = Read<typeof invitePreview>;

/** What a guest may read before joining. */
export const invitePeek = record({
  room: needed(record({ name: line, format })),
  messages: list(spaceMessage),
});
export type InvitePeek = Read<typeof invitePeek>;

// Bots -----------------------------------------------------------------------

const botStatus = or(oneOf('draft', 'active'), 'draft');
export type BotStatus = Read<typeof botStatus>;

const botListing = record({
  type: needed(asText),
  name: line,
  about: text,
  icon: or(open<'trophy' | 'radio' | 'shield' | 'music' | 'chart'>(), ''),
  official: flag,
  /** Example command lines. */
  commands: list(asText),
  installed: flag,
  /** The bot installed in this space. */
  bot_id: numberOrNull,
  spaces_count: number,
});
export type BotListing = Read<typeof botListing>;

export const botStore = record({
  space: spaceRef,
  can_manage: flag,
  developer: flag,
  /** Type of the bot to show first. */
  featured: text,
  bots: list(botListing),
  /** The space's own bots. */
  custom: list(record({ id, name: line, status: botStatus })),
});
export type BotStoreView = Read<typeof botStore>;

const knownTrigger = variant('type', {
  join: record({ type: () => 'join' as const }),
  keyword: record({ type: () => 'keyword' as const, word: text }),
});
export type BotTrigger = Read<typeof knownTrigger>;

const trigger = or(orUnknown(knownTrigger), { type: 'join' });

/** A text may hold "{isim}" for the member's name. */
const knownStep = variant('type', {
  message: record({ type: () => 'message' as const, room_id: number, text }),
  role: record({ type: () => 'role' as const, role: () => 'supporter' as const }),
  wait: record({ type: () => 'wait' as const, days: number }),
  if_silent: record({ type: () => 'if_silent' as const, text }),
  dm: record({ type: () => 'dm' as const, text }),
});
export type BotStep = Read<typeof knownStep>;

const flowFields = { name: line, trigger, steps: list(orUnknown(knownStep)) };

const botFlow = record({
  ...flowFields,
  id,
  /** What the user told the assistant; may be empty. */
  prompt: text,
  status: botStatus,
});
export type BotFlow = Read<typeof botFlow>;

export type BotFlowInput = Omit<BotFlow, 'id'>;

const flow = needed(botFlow);

const botRoom = record({ id, name: line });
export type BotRoom = Read<typeof botRoom>;

const rooms = list(botRoom);

export const botAnswer = record({ bot: flow });

export const botDraft = record({ flow: needed(record(flowFields)), rooms });
export type BotDraft = Read<typeof botDraft>;

export const botDetail = record({
  bot: flow,
  rooms,
  /** Nothing reads them yet. */
  logs: list(asAnything),
});
export type BotDetail = Read<typeof botDetail>;

export const botTest = record({ lines: list(asText) });

// The client ------------------------------------------------------------------

export interface SpacesApi {
  list(): Promise<SpaceList>;
  /** `template` is a template's key. */
  create(name: string, template: string, about?: string): Promise<SpaceHome>;
  home(spaceId: number): Promise<SpaceHome>;
  update(spaceId: number, changes: SpaceChanges): Promise<SpaceHome>;
  summarySeen(spaceId: number): Promise<void>;
  leave(spaceId: number): Promise<void>;
  ban(spaceId: number, userId: number): Promise<void>;
  setRole(spaceId: number, userId: number, role: SpaceRole): Promise<void>;

  rooms(spaceId: number): Promise<RoomList>;
  createRoom(spaceId: number, input: RoomInput): Promise<{ room: Room }>;
  room(roomId: number, query?: RoomQuery): Promise<RoomView>;
  updateRoom(roomId: number, changes: RoomChanges): Promise<{ room: Room }>;
  deleteRoom(roomId: number): Promise<void>;

  post(roomId: number, input: SpaceMessageInput): Promise<{ message: SpaceMessage }>;
  postPhoto(roomId: number, file: FilePart, caption?: string): Promise<{ message: SpaceMessage }>;
  postVoice(roomId: number, voice: SpaceVoiceInput): Promise<{ message: SpaceMessage }>;
  postVideo(
    roomId: number,
    video: SpaceVideoInput,
    caption?: string,
    onProgress?: UploadProgress,
  ): Promise<{ message: SpaceMessage }>;
  setCover(roomId: number, file: FilePart): Promise<{ room: Room }>;
  /** Nobody reads the answer. */
  removeCover(roomId: number): Promise<unknown>;

  bots(spaceId: number): Promise<BotStoreView>;
  installBot(spaceId: number, type: string): Promise<BotStoreView>;
  removeBot(botId: number): Promise<void>;
  /** Lets the assistant build a flow from a sentence. */
  draftBot(spaceId: number, text: string): Promise<BotDraft>;
  saveBot(spaceId: number, flow: BotFlowInput): Promise<{ bot: BotFlow }>;
  updateBot(botId: number, flow: BotFlowInput): Promise<{ bot: BotFlow }>;
  /** A dry run, told one line a step. */
  testBot(spaceId: number, flow: BotFlowInput): Promise<{ lines: string[] }>;
  bot(botId: number): Promise<BotDetail>;

  read(roomId: number, lastMessageId: number): Promise<void>;
  deleteMessage(messageId: number): Promise<void>;
  /** `option` is a poll option's index; without one the vote is a clip's, or a poll vote is taken back. */
  vote(messageId: number, option?: number | null): Promise<{ message: SpaceMessage }>;
  /** Puts the user's reaction on, or takes it off. */
  react(messageId: number, emoji: string): Promise<{ message: SpaceMessage }>;
  report(messageId: number, reason: string, note?: string): Promise<void>;

  invite(spaceId: number): Promise<SpaceInvite>;
  invitePreview(code: string): Promise<SpaceInvitePreview>;
  invitePeek(code: string): Promise<InvitePeek>;
  join(code: string): Promise<SpaceHome>;

  createEvent(spaceId: number, input: SpaceEventInput): Promise<{ event: SpaceEvent }>;
  event(eventId: number): Promise<{ event: SpaceEvent }>;
  rsvp(eventId: number, status: Rsvp): Promise<{ event: SpaceEvent }>;
}
