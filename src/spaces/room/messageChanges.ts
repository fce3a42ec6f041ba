import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { SpaceMessage } from '@/api/records/spaces';
import { choose } from '@/services/lastChoice';
import { orFound } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { withChanged } from './roomAnswer';
import { changeViews, fetchMessage, type RoomPlace } from './roomData';

interface Turn<Wish> {
  place: RoomPlace;
  message: SpaceMessage;
  /** What is chosen: each message has one vote, and a reaction with each emoji. */
  name: string;
  wish: Wish;
  send(): Promise<{ message: SpaceMessage }>;
  /** How the message stands. */
  read(now: SpaceMessage): Wish;
  done?(): void;
  failure: string;
}

/**
 * The server turns a vote or reaction that is there into none. When its answer is not what was wished, another phone had
 * given it already, or a browser has repeated the request by itself: then it is sent once more.
 */
function turn<Wish>({ place, message, name, wish, send, read, done, failure }: Turn<Wish>): Promise<void> {
  const { id, pending } = message;
  if (pending) return Promise.resolve();
  return choose<Wish, SpaceMessage | null, SpaceMessage>(`space-message:${id}:${name}`, {
    value: wish,
    // The counts are the server's: until it has answered, all stays as it is.
    before: null,
    meanwhile: null,
    show: (now) => now && changeViews(place.roomId, (view) => withChanged(view, now)),
    async send() {
      const { message: now } = await orFound(send(), async () => {
        const found = await fetchMessage(place, id);
        return found !== undefined && read(found) === wish && { message: found };
      });
      return read(now) === wish ? now : (await send()).message;
    },
    done,
    failed: (error) => toast.error(failure, errorMessage(error)),
    line: `space-message:${id}`,
  });
}

export function react(place: RoomPlace, message: SpaceMessage, emoji: string, done?: () => void): Promise<void> {
  const read = ({ reactions }: SpaceMessage) => reactions.some(({ e, me }) => e === emoji && me);
  return turn({
    ...{ place, message, read, done, name: emoji, wish: !read(message) },
    send: () => getApi().spaces.react(message.id, emoji),
    failure: 'Tepki verilemedi',
  });
}

/** A clip is voted for as it is, a poll's message by option. */
export function vote(place: RoomPlace, message: SpaceMessage, option: number | null): Promise<void> {
  const read = ({ voted, poll }: SpaceMessage) => (option === null ? voted : (poll?.my_vote ?? null));
  const was = read(message);
  return turn({
    ...{ place, message, read, name: 'vote', wish: option === null ? !was : was === option ? null : option },
    send: () => getApi().spaces.vote(message.id, option),
    failure: 'Oy verilemedi',
  });
}
