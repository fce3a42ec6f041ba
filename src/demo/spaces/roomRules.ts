import type { Room, RoomQuery, RoomView, SpaceMessage, SpacePoll } from '@/api/records/spaces';

/** What a room shows of all messages: its own threads, or the replies below one message. */
export function shownMessages(
  all: readonly SpaceMessage[],
  { id, format }: Pick<Room, 'id' | 'format'>,
  { parent, after, sort }: RoomQuery,
): Pick<RoomView, 'parent' | 'messages'> {
  const root = (parent && all.find((message) => message.id === parent)) || null;
  let messages = root
    ? all.filter(({ parent_id }) => parent_id === root.id)
    : all.filter(({ room_id, parent_id }) => room_id === id && parent_id === null);
  if (format === 'gallery' && !root) {
    if (sort === 'mine') messages = messages.filter(({ mine }) => mine);
    messages = [...messages].sort((a, b) => (sort === 'new' ? b.id - a.id : b.votes_count - a.votes_count));
  }
  return { parent: root, messages: messages.filter((message) => message.id > (after ?? 0)) };
}

/** The polls that the room's cards point to. */
export function pinnedPolls(all: readonly SpaceMessage[], { widgets }: Pick<Room, 'widgets'>): SpaceMessage[] {
  const pinned = widgets.flatMap((widget) => (widget.type === 'poll' ? [widget.message_id] : []));
  return all.filter(({ id }) => pinned.includes(id));
}

export const newPoll = (options: readonly string[]): SpacePoll => ({
  options: options.map((label) => ({ label, votes: 0 })),
  my_vote: null,
  total: 0,
});

/** The vote for an option that has it already takes it back. */
export const nextVote = (mine: number | null, option: number): number | null => (mine === option ? null : option);

/** A room as it is when somebody has just made it. */
export const newRoom = (
  room: Pick<Room, 'id' | 'space_id' | 'name' | 'section' | 'format' | 'color' | 'last_message_at'>,
): Room => ({
  ...room,
  pattern: 'plain',
  widgets: [],
  reactions: [],
  role_only: null,
  post_role: null,
  messages_count: 0,
});
