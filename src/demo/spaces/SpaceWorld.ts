import { trLower } from '@/api/formatters';
import type { BotFlow, BotListing, Room, SpaceEvent, SpaceMessage } from '@/api/records/spaces';
import { copied, isoTime, notFound, pause } from '../answering';
import { MOCK_ME_ID } from '../people/demoPeople';
import { botListings } from './botCatalog';
import { demoEvent, demoMessages, demoPoll, demoRooms, type NewMessage, STREAMER, spaceMe } from './spaceSeeds';

let lastId = 900;

/** Numbers messages, rooms and events alike, so that no two of this run ever share an id. */
export function takeId(): number {
  lastId += 1;
  return lastId;
}

/** One space with all that is in it, as the demo's user sees it. */
export class SpaceWorld {
  rooms: Room[];
  /** The polls that only the rooms' cards show. */
  polls: SpaceMessage[];
  /** In posting order, threads and replies together. */
  messages: SpaceMessage[];
  event: SpaceEvent;
  bots: BotListing[] = botListings();
  /** The space's own bots, newest first. */
  custom: BotFlow[] = [];

  constructor(readonly now: () => number) {
    this.rooms = demoRooms(this.inMinutes);
    this.polls = [demoPoll(this.newMessage)];
    this.messages = demoMessages(this.newMessage, this.inMinutes);
    this.event = demoEvent(this.inMinutes);
  }

  readonly inMinutes = (minutes: number): string => isoTime(this.now() + minutes * 60_000);

  readonly newMessage: NewMessage = (room_id, user, body, minutesAgo, more = {}) => ({
    id: takeId(),
    room_id,
    parent_id: null,
    kind: 'text',
    body,
    user,
    role: user.id === STREAMER.id ? 'owner' : 'member',
    replies_count: 0,
    votes_count: 0,
    voted: false,
    reactions: [],
    mine: user.id === MOCK_ME_ID,
    can_delete: user.id === MOCK_ME_ID,
    created_at: this.inMinutes(-minutesAgo),
    ...more,
  });

  roomOf(id: number): Room {
    const room = this.rooms.find((one) => one.id === id);
    if (!room) throw notFound('Oda bulunamadı.');
    return room;
  }

  /** Lets the space's own bots answer to a word in what was written. What lies behind a wait does not come. */
  heard(text: string): void {
    const words = trLower(text);
    for (const { name, status, trigger, steps } of this.custom) {
      if (status !== 'active' || trigger.type !== 'keyword' || !words.includes(trLower(trigger.word))) continue;
      for (const step of steps) {
        if (step.type === 'wait') break;
        if (step.type !== 'message') continue;
        const body = step.text.replaceAll('{isim}', spaceMe().name.split(' ')[0]!);
        const byBot = { user: null, bot: name, role: null };
        this.messages.push({ ...this.newMessage(step.room_id, STREAMER, body, 0), ...byBot });
      }
    }
  }

  /** Works after the wait, and answers a copy. */
  async answer<T>(delay: number, build: () => T): Promise<T> {
    if (delay) await pause(delay);
    return copied(build());
  }
}
