/**
 * Spaces and what happens in them. Times are ISO 8601 texts, file paths are paths on the server. Elsewhere in
 * the app a room is addressed as the conversation whose key is minus the room's id.
 */

import type { FilePart } from '@/platform/fileParts';
import type { Open } from './business';
import type { UploadProgress } from './chat';
import type { WatchProvider } from './watch';

// People and spaces ----------------------------------------------------------

export interface SpacePerson {
  id: number;
  name: string;
  username?: string;
  avatar: string | null;
  verified?: boolean;
}

/** Somebody in a voice room. */
export interface VoiceRoomPerson {
  id: number;
  name: string;
  avatar: string | null;
  mic: boolean;
  cam: boolean;
}

export type SpaceColorKey = 'orange' | 'violet' | 'pink' | 'blue' | 'green';

/** A named colour set, or "#" and six hexadecimal digits. */
export type SpaceColorValue = Open<SpaceColorKey>;

export type SpaceRole = Open<'owner' | 'mod' | 'supporter' | 'member'>;

export interface Space {
  id: number;
  code: string;
  name: string;
  about: string | null;
  initials: string;
  color: SpaceColorValue;
  /** Key of the template it was made from. */
  template: string;
  members_count: number;
  /** Members present now. */
  here_count: number;
  rules: string[];
  /** The user's own role. */
  role: SpaceRole;
  can_manage: boolean;
}

export interface SpaceRow
  extends Pick<Space, 'id' | 'code' | 'name' | 'initials' | 'color' | 'members_count' | 'role'> {
  /** Something new is going on in it. */
  active: boolean;
}

export interface SpaceTemplate {
  key: string;
  label: string;
  hint: string;
  icon?: Open<'radio' | 'gamepad' | 'graduation' | 'home' | 'users'>;
  /** Names of the rooms and roles that come with it. */
  rooms: string[];
  roles: string[];
  /** What protects the space by itself, in words. */
  protection: string;
}

export interface SpaceList {
  spaces: SpaceRow[];
  templates: SpaceTemplate[];
}

/** What happened while the user was away. */
export interface SpaceSummary {
  days: number;
  messages: number;
  items: string[];
}

export interface HotRoom {
  room_id: number;
  name: string;
  format: Room['format'];
  /** A preview of the latest message. */
  last: string | null;
  last_at: string | null;
  new_count: number;
}

export interface SpaceHome {
  space: Space;
  /** What the space calls its moderators and supporters. */
  roles?: { mod?: string; supporter?: string };
  summary: SpaceSummary | null;
  /** Events that run now, and those later today. */
  now: SpaceEventRow[];
  today: SpaceEventRow[];
  hot: HotRoom[];
  rooms_count: number;
}

export interface SpaceChanges {
  name?: string;
  about?: string | null;
  color?: SpaceColorValue;
  rules?: string[];
}

// Rooms ----------------------------------------------------------------------

export type RoomFormat = 'chat' | 'topics' | 'gallery' | 'board' | 'voice';
export type RoomPattern = 'plain' | 'hex' | 'lines' | 'glow';

/** A role that a room can be kept for. */
export type RoomRole = 'mod' | 'supporter';

/** A card pinned at the top of a room. */
export type RoomWidget =
  | { type: 'countdown'; title: string; at: string }
  | { type: 'leaderboard'; title: string; rows: { name: string; score: number }[] }
  | { type: 'poll'; title: string; message_id: number }
  | { type: 'rules'; title: string }
  | { type: 'links'; title: string; links: { label: string; url: string }[] };

export interface Room {
  id: number;
  space_id: number;
  name: string;
  /** The heading it is listed under. */
  section?: string | null;
  format: Open<RoomFormat>;
  color: SpaceColorValue;
  pattern: Open<RoomPattern>;
  cover?: string | null;
  /** At most four, one of each type. */
  widgets: RoomWidget[];
  /** The room's own quick reactions, at most eight. */
  reactions: string[];
  /** Only this role may enter. */
  role_only: RoomRole | null;
  /** Only this role and those above it may post. */
  post_role: RoomRole | null;
  messages_count: number;
  last_message_at: string | null;
}

export interface ListedRoom extends Room {
  new_count: number;
  /** Up to three tiles of a gallery. An empty `url` leaves the colour. */
  thumbs?: { url: string; color: string }[];
  /** The next timed post of a board. */
  next?: { at: string; title: string } | null;
  voice?: { count: number; people: VoiceRoomPerson[] } | null;
  /** While something is watched together in the room. */
  watch?: { title: string } | null;
}

export interface RoomList {
  can_manage: boolean;
  /** In the server's order. */
  rooms: ListedRoom[];
}

export interface OpenedRoom extends Room {
  can_post: boolean;
  can_manage: boolean;
}

export interface RoomView {
  room: OpenedRoom;
  space: { id: number; name: string };
  here_count: number;
  /** The thread's first message, when a thread was asked for. */
  parent: SpaceMessage | null;
  /** Oldest first; a gallery's in the order asked for. */
  messages: SpaceMessage[];
  /** The polls that poll cards point to. */
  polls: SpaceMessage[];
  has_more: boolean;
  voice: { call_id: number; count: number; people: VoiceRoomPerson[] } | null;
  watch: { title: string; provider?: WatchProvider; viewers: number } | null;
}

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

// Messages -------------------------------------------------------------------

/** "clip" is a photo or video of a gallery. */
export type SpaceMessageKind = 'text' | 'poll' | 'board' | 'voice' | 'clip';

export interface SpaceReaction {
  /** The emoji. */
  e: string;
  n: number;
  /** The user is among them. */
  me: boolean;
}

export interface SpacePoll {
  options: { label: string; votes: number }[];
  /** Index of the user's option. */
  my_vote: number | null;
  total: number;
}

export interface SpaceVoice {
  url: string;
  duration_ms: number;
  /** Levels from 0 to 255. */
  waveform: number[] | null;
}

export interface SpacePhoto {
  thumb: string;
  /** The picture that the gallery shows. */
  feed: string;
  width: number;
  height: number;
  /** Fills the place while the picture loads. */
  color: string;
}

export interface SpaceVideo {
  url: string;
  duration_ms: number;
  width: number | null;
  height: number | null;
}

export interface SpaceMessage {
  id: number;
  room_id: number;
  parent_id: number | null;
  kind: SpaceMessageKind;
  body: string | null;
  user: SpacePerson | null;
  /** Name of the bot that wrote it. */
  bot?: string | null;
  role: SpaceRole | null;
  replies_count: number;
  /** Votes for a clip. */
  votes_count: number;
  voted: boolean;
  reactions: SpaceReaction[];
  mine: boolean;
  can_delete: boolean;
  created_at: string;
  /** The time that a board post announces. */
  at?: string | null;
  poll?: SpacePoll | null;
  voice?: SpaceVoice | null;
  media?: SpacePhoto | null;
  video?: SpaceVideo | null;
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

// Events and invitations -----------------------------------------------------

export type Rsvp = 'going' | 'maybe' | 'no';

export interface SpaceEventRow {
  id: number;
  title: string;
  starts_at: string;
  ends_at: string | null;
  place_name: string | null;
  going_count: number;
  maybe_count: number;
  my_rsvp: Rsvp | null;
}

export interface SpaceEvent extends SpaceEventRow {
  place_detail: string | null;
  note: string | null;
  capacity: number | null;
  /** A few of those who come. */
  going: SpacePerson[];
  host: SpacePerson | null;
  space: { id: number; name: string };
  can_manage: boolean;
}

export interface SpaceEventInput {
  title: string;
  starts_at: string;
  ends_at?: string | null;
  place_name?: string | null;
  place_detail?: string | null;
  note?: string | null;
  capacity?: number | null;
}

export interface SpaceInvite {
  code: string;
  /** The link to share. */
  url: string;
  expires_at: string;
}

export interface SpaceInvitePreview {
  code: string;
  /** The user is in the space already; only then is `space_id` given. */
  member: boolean;
  space_id: number | null;
  inviter: SpacePerson | null;
  space: Pick<Space, 'name' | 'about' | 'initials' | 'color' | 'members_count' | 'here_count' | 'rules'>;
  /** Members whom the user knows, and how many more there are. */
  friends: SpacePerson[];
  friends_more: number;
  inside: { kind: 'room' | 'event'; title: string; sub: string }[];
}

/** What a guest may read before joining. */
export interface InvitePeek {
  room: Pick<Room, 'name' | 'format'>;
  messages: SpaceMessage[];
}

// Bots -----------------------------------------------------------------------

export interface BotListing {
  type: string;
  name: string;
  about: string;
  icon: Open<'trophy' | 'radio' | 'shield' | 'music' | 'chart'>;
  official: boolean;
  /** Example command lines. */
  commands: string[];
  installed: boolean;
  /** The bot installed in this space. */
  bot_id: number | null;
  spaces_count: number;
}

export type BotStatus = 'draft' | 'active';

export interface BotStoreView {
  space: { id: number; name: string };
  can_manage: boolean;
  developer: boolean;
  /** Type of the bot to show first. */
  featured: string;
  bots: BotListing[];
  /** The space's own bots. */
  custom: { id: number; name: string; status: BotStatus }[];
}

export type BotTrigger = { type: 'join' } | { type: 'keyword'; word: string };

/** A text may hold "{isim}" for the member's name. */
export type BotStep =
  | { type: 'message'; room_id: number; text: string }
  | { type: 'role'; role: 'supporter' }
  | { type: 'wait'; days: number }
  | { type: 'if_silent'; text: string }
  | { type: 'dm'; text: string };

export interface BotFlowInput {
  name: string;
  /** What the user told the assistant; may be empty. */
  prompt: string;
  status: BotStatus;
  trigger: BotTrigger;
  steps: BotStep[];
}

export interface BotFlow extends BotFlowInput {
  id: number;
}

export interface BotRoom {
  id: number;
  name: string;
}

export interface BotDraft {
  flow: Pick<BotFlow, 'name' | 'trigger' | 'steps'>;
  rooms: BotRoom[];
}

export interface BotDetail {
  bot: BotFlow;
  rooms: BotRoom[];
  /** Nothing reads them yet. */
  logs: unknown[];
}

// The client -----------------------------------------------------------------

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
