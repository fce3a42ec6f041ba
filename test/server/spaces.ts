/*
 * Keeps the community spaces of the test back end in memory: members and their roles, rooms,
 * messages, invitations and bots. A request first becomes a place through `placeOf`, `roomPlaceOf`
 * or `messageOf`, which throw a Refusal when the person may not be there; the other methods take
 * that place as proof. Joining a space and writing in a room can start bots, and these post
 * through the same `add` as people do. Unread counts compare message ids, so ids must rise in
 * posting order.
 */
import type {
  BotFlow,
  BotTrigger,
  Room,
  RoomFormat,
  RoomRole,
  Rsvp,
  SpaceEvent,
  SpaceMessageKind,
  SpaceRole,
} from '@/api/records/spaces';
import { botListings } from '@/demo/spaces/botCatalog';
import { newRoom } from '@/demo/spaces/roomRules';
import { SPACE_TEMPLATES } from '@/demo/spaces/spaceTemplates';
import { Refusal } from './core.ts';
import type { Account, StoredFile, World } from './world.ts';

/**
 * What one account is in one space; the account's id is the key in `members`. Places carry this
 * very object and no copy, so a change made through a place lasts.
 */
export interface SpaceMember {
  role: SpaceRole;
  /** When they last looked at anything in the space. */
  seenAt: number;
  /** Up to when they know what happened. */
  summaryAt: number;
  /** The last message that they have seen, by room. */
  read: Map<number, number>;
}

export interface StoredSpace {
  id: number;
  code: string;
  name: string;
  about: string | null;
  color: string;
  template: string;
  rules: string[];
  /**
   * Being in this map is what gives access; `placeOf` does not look at `banned`. Sending someone
   * away therefore takes both: out of here and into `banned`, which stops the way back by
   * invitation.
   */
  members: Map<number, SpaceMember>;
  banned: Set<number>;
  /** Types of the bots from the store, by installation. */
  bots: Map<number, string>;
  /** Own bots, newest first. */
  custom: BotFlow[];
}

/**
 * One shape for every kind of message. Fields that a kind does not use keep the empty values that
 * `add` gives them.
 */
export interface StoredSpaceMessage {
  id: number;
  roomId: number;
  /**
   * Null for a message that stands in the room itself, else the id of the one it replies to.
   */
  parentId: number | null;
  kind: SpaceMessageKind;
  body: string | null;
  /**
   * Null when a bot wrote it.
   */
  userId: number | null;
  /** Name of the bot that wrote it. */
  bot: string | null;
  createdAt: number;
  /**
   * Account ids by emoji. A set, so nobody counts twice for the same one.
   */
  reactions: Map<string, Set<number>>;
  /** Who voted for the clip. */
  votes: Set<number>;
  /** Each voter's option. */
  poll: { labels: string[]; votes: Map<number, number> } | null;
  at: string | null;
  file: StoredFile | null;
  durationMs: number;
  waveform: number[] | null;
  size: { width: number; height: number } | null;
}

/**
 * Counts are not among the stored fields. `answers` has one entry per account, so a new answer
 * replaces the earlier one and frees its place.
 */
export type StoredEvent = Pick<
  SpaceEvent,
  'id' | 'title' | 'starts_at' | 'ends_at' | 'place_name' | 'place_detail' | 'note' | 'capacity'
> & { spaceId: number; hostId: number; answers: Map<number, Rsvp> };

/** A member in their space. */
export interface SpacePlace {
  account: Account;
  space: StoredSpace;
  member: SpaceMember;
}

/**
 * Comes from `roomPlaceOf`, so whoever holds one may enter the room. Whether they may also write
 * or manage is not yet settled by it.
 */
export interface RoomPlace extends SpacePlace {
  room: Room;
}

/**
 * Only the order of the numbers matters. An unknown role ranks as 0, like a plain member.
 */
const RANK: Record<string, number> = { member: 0, supporter: 1, mod: 2, owner: 3 };
const rankOf = (role: string) => RANK[role] ?? 0;

/** A role has the rights of those below it. */
export const reaches = ({ role }: SpaceMember, needed: RoomRole | null): boolean =>
  needed === null || rankOf(role) >= rankOf(needed);
export const manages = (member: SpaceMember): boolean => reaches(member, 'mod');

/** The formats of template rooms that are no plain conversation. */
const FORMATS: Record<string, RoomFormat> = {
  Klipler: 'gallery',
  Fotoğraflar: 'gallery',
  'Yayın takvimi': 'board',
  Etkinlikler: 'board',
  'Yayın sonrası': 'voice',
  'Sesli oda': 'voice',
  'Çalışma odası': 'voice',
  Yardımlaşma: 'topics',
  'Ders notları': 'topics',
};

/**
 * 30 days in milliseconds.
 */
const INVITE_MS = 30 * 86_400_000;

/** Every space with its rooms and messages, and who may do what in them. */
export class Spaces {
  readonly all = new Map<number, StoredSpace>();
  /**
   * Rooms of all spaces together. A Map keeps the order of insertion, so `roomsOf` lists them as
   * they were made.
   */
  readonly rooms = new Map<number, Room>();
  /** In posting order, threads and replies together. */
  messages: StoredSpaceMessage[] = [];
  readonly events = new Map<number, StoredEvent>();
  /**
   * By code. An expired one stays in the map; `invitedTo` checks the time.
   */
  readonly invites = new Map<string, { spaceId: number; by: number; expiresAt: number }>();
  readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  /**
   * An unknown template key falls back to the first template.
   */
  create(owner: Account, name: string, templateKey: string, about: string | null = null): StoredSpace {
    const template = SPACE_TEMPLATES.find(({ key }) => key === templateKey) ?? SPACE_TEMPLATES[0]!;
    const space: StoredSpace = {
      id: this.world.nextId(),
      code: newCode(),
      name,
      about,
      color: 'violet',
      template: template.key,
      rules: ['Saygılı ol', 'Reklam yok'],
      members: new Map(),
      banned: new Set(),
      bots: new Map(),
      custom: [],
    };
    this.all.set(space.id, space);
    for (const { type, installed } of botListings()) if (installed) space.bots.set(this.world.nextId(), type);
    // `join` makes everyone a 'member', so the owner's role is set on the record it returns. The
    // space has no rooms yet and the owner gets no read marks; `unread` takes a missing mark as 0.
    this.join(space, owner).role = 'owner';
    for (const room of template.rooms) {
      const { id } = this.addRoom(space, room, FORMATS[room] ?? 'chat');
      // Announcements are for everyone to read but for mods and the owner to write.
      if (room === 'Duyurular') this.rooms.get(id)!.post_role = 'mod';
    }
    return space;
  }

  /**
   * Members get no read mark for a room added later, so everything others post in it counts as new
   * for them.
   */
  addRoom(space: StoredSpace, name: string, format: RoomFormat, section: string | null = null): Room {
    const made = { id: this.world.nextId(), space_id: space.id, name, section, format, color: 'violet' };
    const room = newRoom({ ...made, last_message_at: null });
    this.rooms.set(room.id, room);
    return room;
  }

  roomsOf(space: StoredSpace): Room[] {
    return [...this.rooms.values()].filter(({ space_id }) => space_id === space.id);
  }

  /**
   * Joining twice changes nothing: the known record comes back with its role and marks, and no bot
   * greets again.
   */
  join(space: StoredSpace, account: Account): SpaceMember {
    const known = space.members.get(account.id);
    if (known) return known;
    const now = this.world.tick();
    // The newest message of all spaces, or 0 when there is none. As a mark in each room it makes
    // the past count as read: with 57 as the newest id, only ids from 58 on are new.
    const last = this.messages.at(-1)?.id ?? 0;
    const member: SpaceMember = {
      role: 'member',
      seenAt: 0,
      summaryAt: now,
      read: new Map(this.roomsOf(space).map(({ id }) => [id, last])),
    };
    // Has to come before the bots run, since `runBots` looks the member up here. The marks are
    // already taken, so a greeting counts as unread.
    space.members.set(account.id, member);
    this.runBots(space, account, ({ type }) => type === 'join');
    return member;
  }

  /**
   * Each call makes another code; earlier ones keep working until their own time is up.
   */
  invite({ account, space }: SpacePlace): { code: string; expiresAt: number } {
    const code = newCode();
    const expiresAt = this.world.tick() + INVITE_MS;
    this.invites.set(code, { spaceId: space.id, by: account.id, expiresAt });
    return { code, expiresAt };
  }

  /** The space behind an invitation that still holds, for anybody who was not sent away. */
  invitedTo(account: Account, code: string): { space: StoredSpace; by: number } {
    const invitation = this.invites.get(code);
    const space = invitation && this.all.get(invitation.spaceId);
    // Unknown, expired and banned get the same answer, so the refusal does not tell which it was.
    if (!space || invitation.expiresAt < this.world.tick() || space.banned.has(account.id))
      throw new Refusal(404, 'Bu davet artık geçerli değil.', 'not_found');
    return { space, by: invitation.by };
  }

  // Who asks, and where --------------------------------------------------------

  /** Nobody but its members learns that a space exists. */
  placeOf(account: Account, spaceId: number): SpacePlace {
    const space = this.all.get(spaceId);
    const member = space?.members.get(account.id);
    if (!space || !member) throw new Refusal(404, 'Topluluk bulunamadı.', 'not_found');
    // Asking for a place counts as having looked at the space, so this is not a pure lookup.
    member.seenAt = this.world.tick();
    return { account, space, member };
  }

  roomPlaceOf(account: Account, roomId: number): RoomPlace {
    const room = this.rooms.get(roomId);
    // Membership is checked before `placeOf` is called; otherwise an outsider would get the
    // refusal about the space instead of the one about the room.
    const place = room && this.all.get(room.space_id)?.members.has(account.id) && this.placeOf(account, room.space_id);
    // A missing room, a foreign space and too low a role all look the same from outside.
    if (!place || !reaches(place.member, room.role_only)) throw new Refusal(404, 'Oda bulunamadı.', 'not_found');
    return { ...place, room };
  }

  /**
   * Having the id of a message is not enough: its room must be open to the account too.
   */
  messageOf(account: Account, id: number): { place: RoomPlace; message: StoredSpaceMessage } {
    const message = this.messages.find((one) => one.id === id);
    if (!message) throw new Refusal(404, 'Mesaj bulunamadı.', 'not_found');
    return { place: this.roomPlaceOf(account, message.roomId), message };
  }

  // Messages -------------------------------------------------------------------

  messagesOf(room: Room): StoredSpaceMessage[] {
    return this.messages.filter(({ roomId }) => roomId === room.id);
  }

  /**
   * `input` is spread last and wins over every default. Adding does not start bots; `heard` does
   * that, so a bot's message cannot set off another bot.
   */
  add(room: Room, input: Partial<StoredSpaceMessage>): StoredSpaceMessage {
    const message: StoredSpaceMessage = {
      id: this.world.nextId(),
      roomId: room.id,
      parentId: null,
      kind: 'text',
      body: null,
      userId: null,
      bot: null,
      createdAt: this.world.tick(),
      reactions: new Map(),
      votes: new Set(),
      poll: null,
      at: null,
      file: null,
      durationMs: 0,
      waveform: null,
      size: null,
      ...input,
    };
    // Must go to the end: `join` takes the last entry for the newest.
    this.messages.push(message);
    // Counts replies and bot messages as well.
    room.messages_count += 1;
    room.last_message_at = new Date(message.createdAt).toISOString();
    return message;
  }

  /**
   * One's own messages are never new, but a bot's are, having no user. With the mark at 10, an own
   * message 11 and a bot's 12 give 1.
   */
  unread({ account, member }: SpacePlace, room: Room): number {
    const seen = member.read.get(room.id) ?? 0;
    return this.messagesOf(room).filter(({ id, userId }) => id > seen && userId !== account.id).length;
  }

  // Bots -----------------------------------------------------------------------

  /** The space's own bots. What lies behind a wait of days does not come in a test. */
  runBots(space: StoredSpace, account: Account, concerns: (trigger: BotTrigger) => boolean): void {
    const member = space.members.get(account.id)!;
    for (const { name, steps } of space.custom.filter((bot) => bot.status === 'active' && concerns(bot.trigger))) {
      for (const step of steps) {
        // Ends this bot's steps only; the next bot still gets its turn.
        if (step.type === 'wait') break;
        // A bot only raises a role: a step to 'supporter' lifts a member but leaves a mod alone.
        if (step.type === 'role' && !reaches(member, step.role)) member.role = step.role;
        const room = step.type === 'message' && this.rooms.get(step.room_id);
        // A step that points to a missing room or to one of another space is passed over.
        if (room && room.space_id === space.id)
          this.add(room, { bot: name, body: step.text.replaceAll('{isim}', account.name.split(' ')[0]!) });
      }
    }
  }

  /** Lets bots answer to what somebody has written. */
  heard({ account, space, room }: RoomPlace, text: string): void {
    // Turkish rules turn 'I' into 'ı' and 'İ' into 'i', so the text and the keyword must both be
    // lowered this way. The keyword may also sit inside a longer word.
    const words = text.toLocaleLowerCase('tr');
    this.runBots(
      space,
      account,
      (trigger) => trigger.type === 'keyword' && words.includes(trigger.word.toLocaleLowerCase('tr')),
    );
    // The first word is the command and the rest its argument. Only the first listed bot that is
    // installed here and has an example starting with that word answers, repeating the argument
    // or, without one, a fixed sentence.
    const [command = '', ...rest] = text.split(' ');
    const bot = botListings().find(
      ({ type, commands }) =>
        [...space.bots.values()].includes(type) &&
        commands.some((example) => example.split(' ')[0] === command.toLowerCase()),
    );
    if (bot) this.add(room, { bot: bot.name, body: rest.join(' ') || 'Henüz kayıt yok.' });
  }
}

/** Eight letters and digits, as invitation links carry them. */
const newCode = () => crypto.randomUUID().replaceAll('-', '').slice(0, 8);
