import type { ConversationKind, Message } from '@/api/records/chat';
import { isLocal } from './mergeMessages';
import type { ThreadState } from './threadState';

/** Milliseconds that a deleted message takes to fade out. */
export const REMOVE_MS = 220;
/** The most messages deleted in one go. */
const DELETE_MAX = 100;

/**
 * How a thread catches up: not at all ("skip"), by loading its newest page ("load"), or by fetching what came after the
 * message with the given id.
 */
export function catchUpPlan(
  thread: Pick<ThreadState, 'status' | 'hasAfter' | 'knownUpto'> | undefined,
  isBusy: boolean,
): 'skip' | 'load' | number {
  if (isBusy) return 'skip';
  if (thread?.status !== 'ready') return 'load';
  if (thread.hasAfter) return 'skip';
  return thread.knownUpto || 'load';
}

const isConfirmed = (message: Message): boolean => message.id > 0 && !isLocal(message);

export const isSelectable = (message: Message): boolean => isConfirmed(message) && !message.removing;

export interface DeleteChoice {
  /** Messages that the server does not hold: they simply go. */
  localOnly: Message[];
  /** They may be deleted for everyone. */
  everyone: boolean;
  /** They may be deleted for the user alone. */
  me: boolean;
  ids: number[];
  tooMany: boolean;
}

export function deleteChoice(messages: readonly Message[]): DeleteChoice {
  const confirmed = messages.filter(isConfirmed);
  return {
    localOnly: messages.filter(({ id, pending }) => id < 0 || pending === 'failed'),
    everyone:
      confirmed.length > 0 &&
      confirmed.every(({ can_delete, deleted, type }) => can_delete && !deleted && type !== 'system'),
    me: confirmed.length > 0,
    ids: confirmed.slice(0, DELETE_MAX).map(({ id }) => id),
    tooMany: confirmed.length > DELETE_MAX,
  };
}

export const deleteTitle = (count: number): string =>
  count <= 1 ? 'Mesaj silinsin mi?' : `${count} mesaj silinsin mi?`;

export const canClearForBoth = (kind: ConversationKind): boolean => kind === 'direct' || kind === 'direct_x';

export const everyoneHint = (kind: ConversationKind, name?: string | null): string =>
  canClearForBoth(kind) && name ? `${name} için de silinir.` : 'Sohbetteki herkes için silinir.';

/** The same list when it has none of the ids. */
export function withoutIds(messages: Message[], ids: readonly number[]): Message[] {
  if (!ids.length) return messages;
  const gone = new Set(ids);
  const kept = messages.filter(({ id }) => !gone.has(id));
  return kept.length === messages.length ? messages : kept;
}
