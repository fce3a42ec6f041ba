import type { Reaction } from '@/api/records/chat';

/** The reactions after the user has tapped an emoji: theirs is added, or taken back. */
export function toggleReaction(reactions: readonly Reaction[], emoji: string): Reaction[] {
  const known = reactions.find(({ e }) => e === emoji);
  if (!known) return [...reactions, { e: emoji, n: 1, me: true }];
  const changed = { ...known, n: known.n + (known.me ? -1 : 1), me: !known.me };
  return reactions.map((one) => (one === known ? changed : one)).filter(({ n }) => n > 0);
}

export const hasReacted = (reactions: readonly Reaction[], emoji: string): boolean =>
  reactions.some(({ e, me }) => e === emoji && me);
