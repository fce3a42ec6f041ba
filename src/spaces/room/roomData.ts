import { getApi } from '@/api/apiFactory';
import type { RoomSort, RoomView, SpaceMessage } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { SK } from '../core/spaceRules';
import { knownUpTo, refreshed, withNews, withoutMessage } from './roomAnswer';

/** A room, or the thread below one of its messages. */
export interface RoomPlace {
  roomId: number;
  /** The thread's first message. */
  root: number | null;
  /** A gallery's order. */
  sort?: RoomSort;
}

export const keyOf = ({ roomId, root, sort = 'top' }: RoomPlace) => SK.room(roomId, root, sort);

export const heldRoom = (place: RoomPlace) => queryClient.getQueryData<RoomView>(keyOf(place));

/** Changes the room's answer, if there is one. */
export const changeRoom = (place: RoomPlace, change: (view: RoomView) => RoomView): void =>
  void queryClient.setQueryData<RoomView>(keyOf(place), (view) => view && change(view));

/** Changes every answer that may show the same message: the room's, its threads' and a gallery's orders. */
export const changeViews = (roomId: number, change: (view: RoomView) => RoomView): void =>
  void queryClient.setQueriesData<RoomView>({ queryKey: SK.roomViews(roomId) }, (view) => view && change(view));

/** Fetches every view of the room again: the room, its threads, and a gallery's orders. */
export const refetchRoom = (roomId: number): void =>
  void queryClient.invalidateQueries({ queryKey: SK.roomViews(roomId) });

/** Asks the server. Without its first message, a deleted thread must not show what else is in the room. */
async function ask({ roomId, root, sort }: RoomPlace, after: number | null = null): Promise<RoomView> {
  const answer = await getApi().spaces.room(roomId, { parent: root, after: after || null, sort });
  if (!root || answer.parent) return answer;
  return { ...answer, messages: answer.messages.filter(({ parent_id }) => parent_id === root) };
}

export async function fetchRoom(place: RoomPlace): Promise<RoomView> {
  const before = heldRoom(place);
  const answer = await ask(place);
  return refreshed(answer, before, heldRoom(place));
}

/** Asks for what has come since the newest known message. */
export async function fetchNews(place: RoomPlace): Promise<void> {
  const before = heldRoom(place);
  if (!before) return;
  const after = knownUpTo(before);
  const news = await ask(place, after);
  const { roomId, root } = place;
  // Somebody has deleted the thread.
  if (root !== null && !news.parent) return changeViews(roomId, (view) => withoutMessage(view, root));
  // The room was empty, or there is more than one answer holds: some is missing between the old and the new.
  const isWhole = after === 0 || news.has_more;
  changeRoom(place, (now) => (isWhole ? refreshed(news, before, now) : withNews(now, news, before)));
}

/** The newest message on the phone, or 0. */
export const newestHeld = (place: RoomPlace): number => heldRoom(place)?.messages.at(-1)?.id ?? 0;

export const fetchSince = async (place: RoomPlace, after: number) => (await ask(place, after)).messages;

/** The message as the server has it now, if the room still shows it. */
export async function fetchMessage(place: RoomPlace, id: number): Promise<SpaceMessage | undefined> {
  const { parent, messages, polls } = await ask(place);
  return [...messages, ...polls, ...(parent ? [parent] : [])].find((message) => message.id === id);
}
