import { getApi } from '@/api/apiFactory';
import type { SpaceMessage } from '@/api/records/spaces';
import { whenSignedOut } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import { useChange } from '@/services/useChange';
import { withChanged } from './roomAnswer';
import { changeViews, fetchMessage, type RoomPlace } from './roomData';

// The server turns a vote or reaction that is there into none. When an answer was lost, a look at the message tells
// whether a second request would take back the first.

interface Turn {
  place: RoomPlace;
  message: SpaceMessage;
  /** What was tapped, and how it stood then. */
  choice: string;
  send(): Promise<{ message: SpaceMessage }>;
  isDone(now: SpaceMessage): boolean;
}

const turnOnce = ({ place, message, choice, send, isDone }: Turn): Promise<SpaceMessage> =>
  sendOnce({
    key: `${message.id}:${choice}`,
    async send() {
      const { message: now } = await send();
      // A browser repeats a request by itself when its connection breaks, which takes the first back.
      return isDone(now) ? now : (await send()).message;
    },
    find: async () => {
      const now = await fetchMessage(place, message.id);
      return now && isDone(now) ? now : null;
    },
  });

const isMine = ({ reactions }: SpaceMessage, emoji: string): boolean =>
  reactions.some(({ e, me }) => e === emoji && me);

export function react(place: RoomPlace, message: SpaceMessage, emoji: string): Promise<SpaceMessage> {
  const was = isMine(message, emoji);
  return turnOnce({
    place,
    message,
    choice: `${emoji}${was}`,
    send: () => getApi().spaces.react(message.id, emoji),
    isDone: (now) => isMine(now, emoji) !== was,
  });
}

/** A clip is voted for as it is, a poll's message by option. */
const isVoted = ({ voted, poll }: SpaceMessage, option: number | null): boolean =>
  option === null ? voted : poll?.my_vote === option;

export function vote(place: RoomPlace, message: SpaceMessage, option: number | null): Promise<SpaceMessage> {
  const was = isVoted(message, option);
  return turnOnce({
    place,
    message,
    choice: `${option}/${was}`,
    send: () => getApi().spaces.vote(message.id, option),
    isDone: (now) => isVoted(now, option) !== was,
  });
}

/** What is on its way. The second tap of a double tap would take it back. */
const underWay = new Set<string>();
whenSignedOut(() => underWay.clear());

interface Tap<Choice> {
  message: SpaceMessage;
  choice: Choice;
}

/** Votes, or reactions, one after the other: the last tap holds. */
function useTaps<Choice extends string | number | null>(
  place: RoomPlace,
  send: (place: RoomPlace, message: SpaceMessage, choice: Choice) => Promise<SpaceMessage>,
  failure: string,
  after?: () => void,
) {
  const nameOf = ({ message, choice }: Tap<Choice>) => `${message.id}:${choice}`;
  const { run } = useChange({
    order: 'space-messages',
    send: (tap: Tap<Choice>) => send(place, tap.message, tap.choice).finally(() => underWay.delete(nameOf(tap))),
    done: (message) => {
      changeViews(place.roomId, (view) => withChanged(view, message));
      after?.();
    },
    failure,
  });
  return (message: SpaceMessage, choice: Choice) => {
    const tap = { message, choice };
    if (message.pending || underWay.has(nameOf(tap))) return;
    underWay.add(nameOf(tap));
    run(tap);
  };
}

export const useVotes = (place: RoomPlace) => useTaps<number | null>(place, vote, 'Oy verilemedi');

export const useReactions = (place: RoomPlace, after?: () => void) =>
  useTaps<string>(place, react, 'Tepki verilemedi', after);
