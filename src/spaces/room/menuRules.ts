/*
 * Works out from a message and the user's rights in the room which actions its menu offers,
 * without calling the server.
 */
import type { OpenedRoom, SpaceMessage } from '@/api/records/spaces';

const FIXED_REACTIONS = ['👍', '❤️', '😂', '🔥', '👏', '😮'] as const;
/**
 * The six fixed emojis come first, so at most two more of the room's own still fit.
 */
const REACTIONS_MAX = 8;

export interface MenuRights extends Pick<OpenedRoom, 'reactions' | 'can_manage'> {
  inThread: boolean;
}

/** What the menu of a message offers. */
export function menuItems(message: SpaceMessage, { reactions, can_manage, inThread }: MenuRights) {
  const { kind, parent_id, user, role, mine, can_delete } = message;
  return {
    reactions: [...new Set([...FIXED_REACTIONS, ...reactions])].slice(0, REACTIONS_MAX),
    thread: !inThread && parent_id === null && kind !== 'clip',
    remove: can_delete,
    ban: can_manage && user !== null && !mine && role !== 'owner' && role !== 'mod',
    report: !mine,
  };
}
